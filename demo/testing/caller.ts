import { User } from '#core/models/account/user';
import { PASSWORD } from '../sample/sign-ins';
import type { Demo } from '../start';

type Members = Record<string, unknown>;

export interface Reply {
  readonly status: number;
  /** The whole envelope. */
  readonly envelope: Members & { readonly result?: Members };
  /** The member that `message` names. */
  readonly member: unknown;
}

/** Talks to a demo service as the app does, with the token of whoever has signed in. */
export class Caller {
  constructor(
    private readonly demo: Pick<Demo, 'url'>,
    readonly device = 'device-1',
    public token: string | null = null,
  ) {}

  async login(members: Members): Promise<Members> {
    const { envelope } = await this.send(User.LOGIN_REQUEST, { device_token: this.device, ...members });
    const result = envelope.result ?? {};
    if (typeof result['token'] === 'string') this.token = result['token'];
    return result;
  }

  async signIn(email: string, members: Members = {}): Promise<this> {
    const result = await this.login({ email, password: PASSWORD, ...members });
    if (!result['token']) throw new Error(`${email} did not get in: ${JSON.stringify(result)}`);
    return this;
  }

  get = (action: string, members: Members = {}) => this.send(`/data/get/${action}/`, { ...members, token: this.token });
  set = (action: string, payload: unknown = {}) =>
    this.send(`/data/set/${action}/`, { token: this.token, [action]: payload });
  delete = (action: string, id: unknown) => this.send(`/data/delete/${action}/`, { token: this.token, delete_id: id });

  upload(action: string, members: Record<string, string | File>): Promise<Reply> {
    const form = new FormData();
    for (const [name, value] of Object.entries({ token: this.token ?? '', ...members })) form.append(name, value);
    return this.send(`/data/set/${action}/`, form);
  }

  async send(path: string, body: FormData | object | string): Promise<Reply> {
    const isReady = body instanceof FormData || typeof body === 'string';
    const answer = await fetch(`${this.demo.url}/hapi${path}`, {
      method: 'POST',
      body: isReady ? body : JSON.stringify(body),
    });
    const text = await answer.text();
    const envelope = (answer.ok && text ? JSON.parse(text) : {}) as Reply['envelope'];
    return { status: answer.status, envelope, member: envelope.result?.[String(envelope['message'])] };
  }
}
