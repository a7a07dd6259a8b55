import { AlreadyTold, ApiReply, judge } from '../remote/api-reply';
import { StorageKeys } from '../storage/storage-keys';
import { live } from './live';

/** Where the next page begins, in each way that the service pages. */
export interface PageMark {
  readonly page: number;
  readonly offset: number;
  readonly lastId: string | undefined;
  readonly size: number;
}

export type LoadPage<T> = (mark: PageMark) => Promise<readonly T[]>;

/** The rows of an answer. A refusal or an ended session is thrown, so that no list takes it for "nothing found". */
export function rowsOf<T>(reply: ApiReply<readonly T[]> | undefined): readonly T[] {
  const verdict = judge(reply, 'answer');
  if (verdict.is === 'done') return Array.isArray(verdict.data) ? (verdict.data as readonly T[]) : [];
  throw verdict.is === 'ended' ? new AlreadyTold(403) : new Error(verdict.error);
}

const idOf = (row: unknown) => String((row as { id?: unknown }).id ?? '');

/** One loaded list, with its age and what a page remembers about it. Shown by `app-list`. */
export class ListState<T = unknown> {
  items: readonly T[] = [];
  /** The first load has come back. */
  isInit = false;
  isMoreItem = false;
  isLoading = false;
  isLoadingMore = false;
  isFailed = false;
  lastestUpdateTime = 0;
  timeRefresh: number = StorageKeys.TIME_REFRESH_5MINS;
  /** Rows of one page; 0 for a list that comes whole. */
  pageSize = 20;
  filterIds: readonly string[] = [];
  selectedId: string | null = null;
  currentItem: T | null = null;
  activeTab: string | null = null;
  searchStr = '';

  /** Rows the service has sent, repeated ones included: that is where its next page begins. */
  #received = 0;
  #reloads = 0;
  #loaded: readonly T[] = this.items;

  constructor(initial?: Partial<ListState<T>>) {
    Object.assign(this, initial);
  }

  get isNoItem(): boolean {
    return this.isInit && !this.items.length;
  }

  isStale(now = Date.now()): boolean {
    return this.lastestUpdateTime + this.timeRefresh < now;
  }

  /** Loads the list afresh. The newest reload wins; a failed one leaves what was there. */
  async load(load: LoadPage<T>): Promise<void> {
    const reload = ++this.#reloads;
    const started = Date.now();
    this.isLoading = true;
    this.isFailed = false;
    // Others mark the list stale by writing 0: whoever does so while this load is under way is noticed below.
    this.lastestUpdateTime = started;
    this.#loaded = this.items;
    try {
      const rows = await load({ page: 1, offset: 0, lastId: undefined, size: this.pageSize });
      if (reload !== this.#reloads) return;
      const isOutdated = this.lastestUpdateTime !== started || this.items !== this.#loaded;
      this.#received = 0;
      this.items = [];
      this.append(rows);
      this.isInit = true;
      this.lastestUpdateTime = isOutdated ? 0 : Date.now();
    } catch (error) {
      if (reload !== this.#reloads) return;
      this.lastestUpdateTime = 0;
      this.fail(error);
    } finally {
      if (reload === this.#reloads) this.isLoading = false;
    }
  }

  async loadMore(load: LoadPage<T>): Promise<void> {
    if (this.isLoading || this.isLoadingMore || !this.isMoreItem) return;
    const reload = this.#reloads;
    this.isLoadingMore = true;
    this.isFailed = false;
    try {
      const rows = await load({
        page: this.pageSize ? Math.floor(this.#received / this.pageSize) + 1 : 1,
        offset: this.#received,
        lastId: this.items.length ? idOf(this.items.at(-1)) : undefined,
        size: this.pageSize,
      });
      if (reload === this.#reloads) this.append(rows);
    } catch (error) {
      if (reload === this.#reloads) this.fail(error);
    } finally {
      this.isLoadingMore = false;
    }
  }

  /** Replaces one row by a changed copy. The copy keeps its class when `change` builds it. */
  change(id: string, change: (row: T) => T): void {
    this.items = this.items.map((row) => (idOf(row) === id ? change(row) : row));
  }

  remove(id: string): void {
    const left = this.items.filter((row) => idOf(row) !== id);
    this.#received -= this.items.length - left.length;
    this.items = left;
  }

  private append(rows: readonly T[]): void {
    const known = new Set(this.items.map(idOf));
    this.#received += rows.length;
    this.items = [...this.items, ...rows.filter((row) => !idOf(row) || !known.has(idOf(row)))];
    this.#loaded = this.items;
    this.isMoreItem = this.pageSize > 0 && rows.length >= this.pageSize;
  }

  private fail(error: unknown): void {
    this.isFailed = true;
    if (!(error instanceof AlreadyTold)) console.warn('A list could not be loaded', error);
  }
}

export const listState = <T>(initial?: Partial<ListState<T>>) => live(new ListState<T>(initial));
