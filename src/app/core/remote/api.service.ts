import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoaderService } from '../feedback/loader.service';
import { ToastService } from '../feedback/toast.service';
import { StateService } from '../state/state.service';
import { changesOf } from '../state/topics';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';
import { anything, ApiReply, judge, mapData, Refused, Unanswered } from '../models/api-reply';
import { AuthenticationService } from '../page/authentication.service';
import { Environment } from '../base/environment';

export const SESSION_EXPIRED_MESSAGE = 'Login session has expired. Please log in again.';

const TIME_LIMIT = 60_000;

type Members = Record<string, unknown>;

type StorageQuery = [
  action: string,
  refreshTime?: number | typeof StorageKeys.INFINITY_TIME_REFRESH,
  params?: object,
  force?: boolean,
];

/**
 * The only code that talks to the server. A data service extends it and is a list of one-line operations.
 * A request resolves with the answer's envelope, or with nothing when the session has ended. A failed one rejects with
 * `Unanswered`, which holds the text for the user.
 */
export abstract class ApiService {
  protected readonly navigation = inject(NavController);
  protected readonly storage = inject(StorageService);
  protected readonly authentication = inject(AuthenticationService);
  protected readonly state = inject(StateService);
  protected readonly loader = inject(LoaderService);
  protected readonly toast = inject(ToastService);
  /** Counts the changes and invalidations of this service's cached lists. */
  private changes = 0;

  /** A read that is answered with a plain `false` has found nothing; only for a change is that a refusal. */
  async hapiGet<T = unknown>(action: string, params: object = {}): Promise<ApiReply<T> | undefined> {
    const reply = await this.post<T | false>(`/data/get/${action}/`, { ...params, token: this.storage.getToken() });
    return reply && { ...reply, data: reply.data === false ? undefined : reply.data };
  }

  hapiSet<T = unknown>(action: string, payload?: unknown, extra?: Members): Promise<ApiReply<T> | undefined> {
    return this.sendChange(() => this.hapiQuery(action, payload, extra));
  }

  /** For a `set` action that only reads. */
  hapiQuery<T = unknown>(action: string, payload?: unknown, extra: Members = {}): Promise<ApiReply<T> | undefined> {
    return this.post(`/data/set/${action}/`, { token: this.storage.getToken(), ...extra, [action]: payload || {} });
  }

  hapiDelete<T = unknown>(action: string, id: unknown, extra: Members = {}): Promise<ApiReply<T> | undefined> {
    const body = { token: this.storage.getToken(), delete_id: id, ...extra };
    return this.sendChange(() => this.post(`/data/delete/${action}/`, body));
  }

  post<T>(path: string, body: object): Promise<ApiReply<T> | undefined> {
    const request: RequestInit = {
      method: 'POST',
      headers: this.getRequestOptions(path),
      body: JSON.stringify(body),
      // A server that never answers must not keep the busy layer up for ever.
      signal: AbortSignal.timeout(TIME_LIMIT),
    };
    return this.send(this.getUrl(path), request);
  }

  /**
   * Files are sent as form data: the browser sets the content type with its boundary. A large one needs longer than any
   * time limit, so it is for the user to give up.
   */
  async upload<T>(
    action: string,
    form: Record<string, string | Blob>,
    filename = 'file',
  ): Promise<ApiReply<T> | undefined> {
    const body = new FormData();
    body.append('token', this.storage.getToken() ?? '');
    for (const [name, value] of Object.entries(form)) {
      if (value instanceof Blob) body.append(name, value, filename);
      // Ids may come as numbers.
      else body.append(name, String(value));
    }
    const url = this.getUrl(`/data/set/${action}/`);
    const send = async (signal: AbortSignal) => {
      try {
        return await this.send<T>(url, { method: 'POST', body, signal });
      } catch (error) {
        if (!(error instanceof Unanswered) || error.isSessionOver) throw error;
        // Stored: some uploads are answered with a page or with nothing.
        if (error.status === 200) return { result: true } as const;
        // Not taken: too large, say. After any other status, or none, it may have arrived.
        if (error.status >= 400 && error.status < 500) return { error: true };
        throw error;
      }
    };
    // One that the user has given up may have arrived too.
    return this.loader.whileWanted((signal) => this.sendChange(() => send(signal)));
  }

  /** Takes an absolute URL outside our server. */
  async get<T>(address: string): Promise<T> {
    const response = await fetch(address, { signal: AbortSignal.timeout(5000) });
    if (!response.ok) throw new Error(`${address} answered ${response.status}`);
    return response.json() as Promise<T>;
  }

  getUrl(path: string): string {
    return encodeURI(Environment.API_URL + path);
  }

  getRequestOptions(path: string): Record<string, string> {
    const isJson = Environment.API_URL.includes('newui') && path === '/data/get/payment_online/';
    return { 'Content-Type': isJson ? 'application/json' : 'application/x-www-form-urlencoded' };
  }

  /** The named member of an answer. Only for the few answers that are not read by their own `message`: see `data`. */
  stripData<T>(reply: ApiReply | null | undefined, member: string | undefined, fallback: T = [] as T): T {
    const result = reply?.result;
    return (member && result && result !== true && (result[member] as T)) || fallback;
  }

  /**
   * A cached reference list that may be a few minutes old. The cache key is the action name alone, so parameters must
   * not change the answer. A refusal is shown in a toast, and gives null.
   */
  async getStorageData<T>(...query: StorageQuery): Promise<T | null> {
    const verdict = judge(await this.getStored<T>(...query), anything);
    if (verdict.is === 'refused') this.toast.failure(new Refused(verdict.error));
    return verdict.is === 'done' ? verdict.data : null;
  }

  /** The same as an answer: `dataOf`, `rowsOf` and `run` read its refusal, for a list that shows its own failure. */
  getStored<T>(...[action, refreshTime, params, force]: StorageQuery): Promise<ApiReply<T> | undefined> {
    return this.stored(() => this.hapiGet<T>(action, params), action, refreshTime, force);
  }

  /** The same for what is read in another way. */
  protected async stored<T>(
    read: () => Promise<ApiReply<T> | undefined>,
    action: string,
    refreshTime: StorageQuery[1] = 0,
    force?: boolean,
  ): Promise<ApiReply<T> | undefined> {
    const token = this.storage.getToken();
    const copy = await this.storage.get<T>(action);
    if (copy && !force) {
      const stamp = (await this.storage.getLatestUpdateTime(action)) ?? 0;
      const isFresh =
        refreshTime === StorageKeys.INFINITY_TIME_REFRESH ? stamp !== 0 : stamp + Number(refreshTime) > Date.now();
      if (isFresh) return { result: true, data: copy };
    }
    // Sent without its token, it would be refused, and the refusal would lead away from the page after the sign-out.
    if (this.isEnded(token)) return undefined;
    const changes = this.countChanges();
    const reply = await read();
    const verdict = judge(reply, anything);
    // An answer requested before a change may lack it: leave the cache stale.
    if (verdict.is === 'done' && changes === this.countChanges()) {
      void this.storage.set(action, verdict.data);
      void this.storage.setLatestUpdateTime(action, Date.now());
    }
    return reply;
  }

  /** A new card or bank account changes the cached clients, from wherever it is added. */
  private countChanges(): number {
    return this.changes + changesOf(['method']);
  }

  refreshStorageTime(key: string): Promise<void> {
    this.changes++;
    return this.storage.setLatestUpdateTime(key, 0);
  }

  /** Updates a cached list instead of reloading it; its timestamp is unchanged. */
  protected async patchStorageData<T>(key: string, change: (list: T[]) => T[]): Promise<void> {
    this.changes++;
    const list = await this.storage.get<T[]>(key);
    if (Array.isArray(list)) await this.storage.set(key, change(list));
  }

  /** A read whose member (named after the action, or else by `message`) is turned into a record of the app. */
  protected async hapiRead<T, U>(
    action: string,
    params: object,
    build: (member: T) => U,
  ): Promise<ApiReply<U> | undefined> {
    const reply = await this.hapiGet(action, params);
    if (!reply) return undefined;
    const member = this.stripData(reply, action, this.stripData<T>(reply, reply.message));
    return mapData({ ...reply, data: member }, build);
  }

  /** Without an answer nobody knows what was changed, so all that was loaded before is stale. */
  private async sendChange<T>(request: () => Promise<T>): Promise<T> {
    try {
      return await request();
    } catch (error) {
      this.state.unanswered();
      throw error;
    }
  }

  private async send<T>(url: string, request: RequestInit): Promise<ApiReply<T> | undefined> {
    const token = this.storage.getToken();
    let status = 0;
    let answer: unknown;
    try {
      const response = await fetch(url, request);
      status = response.status;
      // Taken whole, then parsed: Chrome's `json()` reads piece by piece on the main thread, which takes thousands of
      // clients thrice as long. Safari would be a little faster with it.
      if (response.ok) answer = JSON.parse(await (await response.blob()).text());
    } catch {
      // Without a response the status stays 0; one that is not JSON says neither yes nor no.
    }
    // Ignore late responses of an ended session: they must not sign the next user out.
    if (this.isEnded(token)) return undefined;
    if (isEnvelope<T>(answer)) return this.responseHandler(answer);
    return this.errorHandler(status);
  }

  private isEnded(token: string | null): boolean {
    return !!token && token !== this.storage.getToken();
  }

  private responseHandler<T>(reply: ApiReply<T>): ApiReply<T> | undefined {
    if (reply.error && reply.error_code === 403) {
      this.endSession();
      return undefined;
    }
    const { message, result } = reply;
    return { ...reply, data: message && result && result !== true ? (result[message] as T) : undefined };
  }

  private errorHandler(status: number): never {
    if (status === 401) this.endSession();
    throw new Unanswered(status);
  }

  private endSession(): void {
    if (this.authentication.isLoggingOut()) return;
    this.authentication.beginLogout();
    const token = this.storage.getToken();
    this.toast.danger(SESSION_EXPIRED_MESSAGE);
    void this.navigation.navigateRoot('/authentication-login').then(() => {
      // Another response may have signed out already, and a user may have signed in again since.
      if (token !== this.storage.getToken()) return;
      this.loader.holdUntilSignedOut();
      return this.authentication.handleLogout();
    });
  }
}

/** PHP writes an empty answer as `[]` or null, and that is none. */
const isEnvelope = <T>(answer: unknown): answer is ApiReply<T> =>
  !!answer && typeof answer === 'object' && !Array.isArray(answer) && Object.keys(answer).length > 0;
