import { keepSame } from '../base/keep-same';
import { listOf } from '../format/lists';
import { ApiReply, Refused } from '../models/api-reply';
import { live } from './live';
import { dataOf, LoadedState } from './loaded-state';

/** Where the next page starts, in each of the server's paging styles. */
export interface PageMark {
  readonly page: number;
  readonly offset: number;
  /** The rows of the pages before it. */
  readonly before: readonly unknown[];
  readonly size: number;
  /** The user pulled the list down: a cache must not answer. */
  readonly isForced?: boolean;
}

export type LoadPage<T> = (mark: PageMark) => Promise<readonly T[]>;

/** The pages that have arrived. */
interface Pages<T> {
  readonly items: readonly T[];
  readonly isMoreItem: boolean;
  readonly pageSize: number;
  /** Where the next page begins for a server that pages by offset: the rows it has sent, repeated ones included. */
  readonly offset: number;
  /** The same for one that pages by number. After a removal the offset is inside a page, which is then requested again. */
  readonly pagedTo: number;
}

/** The rows of an answer. A refusal is thrown: see `dataOf`. */
export function rowsOf<T>(reply: ApiReply<readonly T[]> | undefined): readonly T[] {
  return listOf<T>(dataOf(reply));
}

const idOf = (row: unknown) => String((row as { id?: unknown }).id ?? '');

/** One loaded list, with its age and what a page remembers about it. Shown by `app-list`. */
export class ListState<T = unknown> extends LoadedState {
  items: readonly T[] = [];
  isMoreItem = false;
  isLoadingMore = false;
  /** Rows of one page; 0 for a list that comes whole. */
  pageSize = 20;
  /** For a server whose short page need not be its last one. */
  endsOnEmptyPage = false;
  /** For a server that does not say how long its pages are: the first page sets `pageSize`. */
  learnsPageSize = false;
  filterIds: readonly string[] = [];
  selectedId: string | null = null;
  activeTab: string | null = null;
  searchStr = '';

  /** The search and filters that the rows were loaded for. */
  #query: string | undefined;
  #offset = 0;
  #pagedTo = 0;
  #load: LoadPage<T> | undefined;

  constructor(initial?: Partial<ListState<T>>) {
    super();
    this.begin(initial);
  }

  get isNoItem(): boolean {
    return this.isInit && !this.items.length;
  }

  protected get held(): readonly T[] {
    return this.items;
  }

  /** The key of a row. Override it where ids repeat, as in a list of payments and charges. */
  keyOf(row: T): string {
    return idOf(row);
  }

  /** Rows of another search or filter are dropped, so that no page of the new list is ever appended to them. */
  setQuery(query: unknown): void {
    const [before, text] = [this.#query, JSON.stringify(query)];
    this.#query = text;
    if (before === undefined || before === text) return;
    Object.assign(this, { items: [], isInit: false, isMoreItem: false });
    this.expire();
  }

  /** Replaces the list by as many rows as it had, so that readers keep their place. Who pulls it down is at its top. */
  load(load: LoadPage<T>, isForced = false): Promise<void> {
    // A page request in flight belongs to the previous list; its answer is dropped.
    this.isLoadingMore = false;
    this.#load = load;
    const wanted = isForced ? 0 : this.items.length;
    return this.reload(
      async () => {
        let pages: Pages<T> = { items: [], isMoreItem: true, pageSize: this.pageSize, offset: 0, pagedTo: 0 };
        do pages = await this.withNext(pages, load, isForced);
        while (pages.isMoreItem && pages.items.length < wanted);
        return pages;
      },
      (pages) => (this.pages = pages),
    );
  }

  async loadMore(load: LoadPage<T>): Promise<void> {
    if (this.isLoading || this.isLoadingMore || !this.isMoreItem) return;
    this.isLoadingMore = true;
    const isNewest = await this.ask(
      () => this.withNext(this.pages, load),
      (pages) => (this.pages = pages),
    );
    if (isNewest) this.isLoadingMore = false;
  }

  /**
   * The row as the server has it now, which others may have changed or removed: what an editor loads, see `injectDraft`.
   * Nothing for a new record.
   */
  async renew<R extends T | undefined>(row: R): Promise<R> {
    if (!row) return row;
    const [key, size] = [this.keyOf(row), this.pageSize];
    const place = this.items.findIndex((known) => this.isKey(known, key));
    const here = size ? Math.floor(Math.max(0, place) / size) : 0;
    // Rows that were added or removed before it may have moved it to a neighbouring page.
    for (const page of size ? [here, here + 1, here - 1].filter((one) => one >= 0) : [here]) {
      const before = this.items.slice(0, page * size);
      const rows = await this.#load?.({ page: page + 1, offset: before.length, before, size });
      const current = rows?.find((known) => this.isKey(known, key));
      if (!current) continue;
      this.change(key, () => current);
      return current as R;
    }
    this.markStale();
    throw new Refused('This is not there any more: somebody has removed or moved it.');
  }

  /** Replaces one row by a changed copy. The copy keeps its class when `change` builds it. */
  change(key: string, change: (row: T) => T): void {
    const items = this.items.map((row) => (this.isKey(row, key) ? change(row) : row));
    this.items = keepSame(this.items, items);
  }

  /** Replaces the row with the same key, or inserts the record first. */
  put(row: T): void {
    const key = this.keyOf(row);
    if (this.items.some((known) => this.isKey(known, key))) this.change(key, () => row);
    else this.items = [row, ...this.items];
  }

  /** For a record that the server has removed: the later ones move up there too. */
  remove(key: string): void {
    const left = this.items.filter((row) => !this.isKey(row, key));
    const removed = this.items.length - left.length;
    this.#offset = Math.max(0, this.#offset - removed);
    this.#pagedTo = Math.max(0, this.#pagedTo - removed);
    this.items = left;
  }

  /** Ids are compared as texts: the server may send them as numbers. */
  private isKey(row: T, key: string): boolean {
    return String(this.keyOf(row)) === String(key);
  }

  /** The pages with the one after them. */
  private async withNext(pages: Pages<T>, load: LoadPage<T>, isForced = false): Promise<Pages<T>> {
    const { items, offset, pagedTo } = pages;
    const page = pages.pageSize ? Math.floor(pagedTo / pages.pageSize) + 1 : 1;
    const mark = { page, offset, before: items, size: pages.pageSize, ...(isForced && { isForced }) };
    const rows = await load(mark);
    const pageSize = this.learnsPageSize && !offset ? rows.length : pages.pageSize;
    const known = new Set(items.map((row) => this.keyOf(row)));
    const added = rows.filter((row) => {
      const key = this.keyOf(row);
      if (key && known.has(key)) return false;
      known.add(key);
      return true;
    });
    const isAskedAgain = pagedTo % pageSize > 0;
    const isFull = rows.length >= (this.endsOnEmptyPage ? 1 : pageSize);
    return {
      items: [...items, ...added],
      // Stop at a page without new rows, or paging would never end.
      isMoreItem: pageSize > 0 && isFull && (added.length > 0 || isAskedAgain),
      pageSize,
      offset: offset + rows.length,
      pagedTo: page * pageSize,
    };
  }

  private get pages(): Pages<T> {
    const { items, isMoreItem, pageSize } = this;
    return { items, isMoreItem, pageSize, offset: this.#offset, pagedTo: this.#pagedTo };
  }

  /** Paging moves on only here, when a page has arrived: a failed one is requested again. */
  private set pages({ items, isMoreItem, pageSize, offset, pagedTo }: Pages<T>) {
    Object.assign(this, { items: keepSame(this.items, items), isMoreItem, pageSize });
    [this.#offset, this.#pagedTo] = [offset, pagedTo];
  }
}

export const listState = <T>(initial?: Partial<ListState<T>>) => live(new ListState<T>(initial));
