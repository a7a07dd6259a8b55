import { AlreadyTold, ApiReply, judge, Reading, Refused } from '../remote/api-reply';
import { StorageKeys } from '../storage/storage-keys';
import { changesOf, Topic } from './topics';

/** Stale, so that the next visit loads. 0 would reload immediately, and endlessly while offline. */
const LONG_AGO = 1;

/**
 * The member of an answer, or the fallback when it is missing: by default an empty list, which also reads as a record
 * without members. A refusal, an answer without `result` and an ended session are thrown, so that nobody takes them for
 * an empty record, and saves that.
 */
export function dataOf<T>(reply: ApiReply<T> | undefined): T;
export function dataOf<T, F>(reply: ApiReply<T> | undefined, fallback: F): T | F;
export function dataOf(reply: ApiReply | undefined, fallback: unknown = []): unknown {
  return read(reply, 'result') || fallback;
}

/** The same for an editor of a record that must be there: Save would put an empty one in its place. */
export function recordOf<T extends object>(reply: ApiReply<T> | undefined): T {
  return read(reply, 'member') as T;
}

function read(reply: ApiReply | undefined, reading: Reading): unknown {
  const verdict = judge(reply, reading);
  if (verdict.is === 'done') return reply?.data;
  throw verdict.is === 'ended' ? new AlreadyTold(401) : new Refused(verdict.error);
}

/** Something loaded from the server, with its age. */
export abstract class LoadedState {
  /** The first load has come back. */
  isInit = false;
  isLoading = false;
  /** The error message of the last failed load. */
  failure = '';
  /** 0 before the first load and after `markStale()`. */
  lastestUpdateTime = 0;
  timeRefresh: number = StorageKeys.TIME_REFRESH_5MINS;
  /** It loads again when these change: at once where it shows, else on the next visit. */
  follows: readonly Topic[] = [];
  /** The changes of these topics before the last request, and before the last answer. */
  protected askedAt = 0;
  protected loadedAt = 0;

  #reloads = 0;

  /** What an answer would replace. */
  protected abstract readonly held: unknown;

  get isFailed(): boolean {
    return !!this.failure;
  }

  /** It loads again: at once where it shows, else on the next visit. */
  markStale(): void {
    this.lastestUpdateTime = 0;
  }

  /** The same for what is known to be wrong by now, such as the row of a step whose answer was lost. */
  markOutdated(): void {
    this.loadedAt = -1;
    this.markStale();
  }

  /** It shows what has changed since, or may have: until it has loaded, it must not start a step. */
  get isOutdated(): boolean {
    return this.isInit && this.loadedAt !== changesOf(this.follows);
  }

  /** Not asked for since it was marked stale, or since the last change. */
  get isDue(): boolean {
    return !this.lastestUpdateTime || this.askedAt !== changesOf(this.follows);
  }

  isStale(now = Date.now()): boolean {
    return this.isOutdated || this.lastestUpdateTime + this.timeRefresh < now;
  }

  /** The newest reload wins; a failed one leaves what was there. */
  protected async reload<R>(load: () => Promise<R>, take: (answer: R) => void): Promise<void> {
    this.#reloads++;
    this.isLoading = true;
    this.lastestUpdateTime = LONG_AGO;
    const askedAt = (this.askedAt = changesOf(this.follows));
    const isNewest = await this.ask(load, (answer) => {
      take(answer);
      this.isInit = true;
      // Stay stale if marked stale during the load.
      if (this.lastestUpdateTime) Object.assign(this, { lastestUpdateTime: Date.now(), loadedAt: askedAt });
    });
    if (isNewest) this.isLoading = false;
  }

  /** Resolves with false when a newer reload has started; the answer is then discarded. */
  protected async ask<R>(load: () => Promise<R>, take: (answer: R) => void): Promise<boolean> {
    const reload = this.#reloads;
    const isNewest = () => reload === this.#reloads;
    this.failure = '';
    try {
      let before: unknown;
      let answer: R;
      do {
        // A local change made during the request may be missing from its answer.
        before = this.held;
        answer = await load();
      } while (isNewest() && this.held !== before);
      if (isNewest()) take(answer);
    } catch (error) {
      const isRefused = error instanceof Refused;
      if (isNewest()) this.failure = (isRefused && error.message) || 'This could not be loaded';
      if (!isRefused && !(error instanceof AlreadyTold)) console.error(error);
    }
    return isNewest();
  }
}
