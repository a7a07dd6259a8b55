import { untracked } from '@angular/core';
import { anything, ApiReply, Failed, judge, Refused, Unanswered } from '../models/api-reply';
import { StorageKeys } from '../base/storage-keys';
import { changesOf, Topic } from './topics';

/** So old that the next visit loads. 0 would reload immediately, and endlessly while offline. */
const LONG_AGO = 1;

/**
 * The member of an answer, or the fallback when it is missing: by default an empty list, which also reads as a record
 * without members. A refusal, an answer without `result` and an ended session are thrown, so that nobody takes them for
 * an empty record, and saves that.
 */
export function dataOf<T>(reply: ApiReply<T> | undefined): T;
export function dataOf<T, F>(reply: ApiReply<T> | undefined, fallback: F): T | F;
export function dataOf(reply: ApiReply | undefined, fallback: unknown = []): unknown {
  const verdict = judge(reply, anything);
  if (verdict.is === 'done') return reply?.data || fallback;
  throw verdict.is === 'ended' ? new Unanswered(401) : new Refused(verdict.error);
}

/** Something loaded from the server, with its age. */
export abstract class LoadedState {
  /** The first load has come back. */
  isInit = false;
  isLoading = false;
  /** The error message of the last failed load. */
  failure = '';
  /** 0 before the first load, and once it has expired. */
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

  /** A step has changed it, or may have: it loads again, and takes no taps until it has. */
  markStale(): void {
    this.loadedAt = -1;
    this.expire();
  }

  /** It may be old, though nothing here has changed it: it loads again, and can be used meanwhile. */
  expire(): void {
    this.lastestUpdateTime = 0;
  }

  /** It shows what a step has changed since, so nothing may start from it. */
  get isStale(): boolean {
    return this.isInit && this.loadedAt !== changesOf(this.follows);
  }

  /** To be loaded at once where it shows, else on the next visit: not asked for since it expired, or changed. */
  get isDue(): boolean {
    return !this.lastestUpdateTime || this.askedAt !== changesOf(this.follows);
  }

  isExpired(now = Date.now()): boolean {
    return this.isStale || this.lastestUpdateTime + this.timeRefresh < now;
  }

  /** The last load has come back, it did not fail, and nothing has changed since. */
  get isCurrent(): boolean {
    return this.isInit && !this.isLoading && !this.isFailed && !this.isDue && !this.isStale;
  }

  /** What shows is older than it should be, since the last reload failed; a failed further page leaves the rows good. */
  get isReloadFailed(): boolean {
    return this.isFailed && this.lastestUpdateTime <= LONG_AGO;
  }

  /** The values of a new slice. A list or record that is given with `isInit` has just been loaded elsewhere. */
  protected begin(initial: Partial<LoadedState> = {}): void {
    Object.assign(this, initial);
    if (initial.isInit) untracked(() => this.markLoaded());
  }

  protected markLoaded(askedAt = changesOf(this.follows), lastestUpdateTime = Date.now()): void {
    Object.assign(this, { isInit: true, failure: '', lastestUpdateTime, askedAt, loadedAt: askedAt });
  }

  /** The newest reload wins; a failed one leaves what was there. */
  protected async reload<R>(load: () => Promise<R>, take: (answer: R) => void): Promise<void> {
    this.#reloads++;
    this.isLoading = true;
    this.lastestUpdateTime = LONG_AGO;
    // Its age counts from here: the answer may come when the phone is taken up again in the morning.
    const now = Date.now();
    const askedAt = (this.askedAt = changesOf(this.follows));
    const isNewest = await this.ask(load, (answer) => {
      take(answer);
      this.isInit = true;
      // It may have expired again during the load.
      if (this.lastestUpdateTime) this.markLoaded(askedAt, now);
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
      const isKnown = error instanceof Failed;
      if (isNewest()) this.failure = (isKnown && error.message) || 'This could not be loaded';
      if (!isKnown) console.error(error);
    }
    return isNewest();
  }
}
