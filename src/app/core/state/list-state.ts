import { listOf } from '../format/lists';
import { ApiReply } from '../remote/api-reply';
import { live } from './live';
import { dataOf, LoadedState } from './loaded-state';

/** Where the next page starts, in each of the server's paging styles. */
export interface PageMark {
  readonly page: number;
  readonly offset: number;
  readonly lastId: string | undefined;
  readonly size: number;
  /** The user pulled the list down: a cache must not answer. */
  readonly isForced?: boolean;
}

export type LoadPage<T> = (mark: PageMark) => Promise<readonly T[]>;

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
  /** Where the next page begins for a server that pages by offset: the rows it has sent, repeated ones included. */
  #offset = 0;
  /** The same for one that pages by number. After a removal the offset is inside a page, which is then requested again. */
  #pagedTo = 0;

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

  /** Loads the first page, which replaces the list. */
  load(load: LoadPage<T>, isForced = false): Promise<void> {
    // A page request in flight belongs to the previous list; its answer is dropped.
    this.isLoadingMore = false;
    return this.reload(
      () => load({ page: 1, offset: 0, lastId: undefined, size: this.pageSize, ...(isForced && { isForced }) }),
      (rows) => {
        if (this.learnsPageSize) this.pageSize = rows.length;
        this.#offset = this.#pagedTo = 0;
        this.append([], rows);
      },
    );
  }

  async loadMore(load: LoadPage<T>): Promise<void> {
    if (this.isLoading || this.isLoadingMore || !this.isMoreItem) return;
    this.isLoadingMore = true;
    const isNewest = await this.ask(
      () =>
        load({
          page: this.nextPage(),
          offset: this.#offset,
          lastId: this.items.length ? idOf(this.items.at(-1)) : undefined,
          size: this.pageSize,
        }),
      (rows) => this.append(this.items, rows),
    );
    if (isNewest) this.isLoadingMore = false;
  }

  /** Replaces one row by a changed copy. The copy keeps its class when `change` builds it. */
  change(key: string, change: (row: T) => T): void {
    this.items = this.items.map((row) => (this.isKey(row, key) ? change(row) : row));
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

  private nextPage(): number {
    return this.pageSize ? Math.floor(this.#pagedTo / this.pageSize) + 1 : 1;
  }

  /** Paging moves on only here, when a page has arrived: a failed one is requested again. */
  private append(before: readonly T[], rows: readonly T[]): void {
    const known = new Set(before.map((row) => this.keyOf(row)));
    const added = rows.filter((row) => {
      const key = this.keyOf(row);
      if (key && known.has(key)) return false;
      known.add(key);
      return true;
    });
    const isAskedAgain = this.#pagedTo % this.pageSize > 0;
    const isFull = rows.length >= (this.endsOnEmptyPage ? 1 : this.pageSize);
    this.#offset += rows.length;
    this.#pagedTo = this.nextPage() * this.pageSize;
    this.items = [...before, ...added];
    // Stop at a page without new rows, or paging would never end.
    this.isMoreItem = this.pageSize > 0 && isFull && (added.length > 0 || isAskedAgain);
  }
}

export const listState = <T>(initial?: Partial<ListState<T>>) => live(new ListState<T>(initial));
