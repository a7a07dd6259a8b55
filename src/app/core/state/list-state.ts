import { ApiReply } from '../remote/api-reply';
import { live } from './live';
import { dataOf, LoadedState } from './loaded-state';

/** Where the next page begins, in each way that the service pages. */
export interface PageMark {
  readonly page: number;
  readonly offset: number;
  readonly lastId: string | undefined;
  readonly size: number;
}

export type LoadPage<T> = (mark: PageMark) => Promise<readonly T[]>;

/** The rows of an answer. A refusal is thrown: see `dataOf`. */
export function rowsOf<T>(reply: ApiReply<readonly T[]> | undefined): readonly T[] {
  const rows: unknown = dataOf(reply);
  return Array.isArray(rows) ? (rows as readonly T[]) : [];
}

const idOf = (row: unknown) => String((row as { id?: unknown }).id ?? '');

/** One loaded list, with its age and what a page remembers about it. Shown by `app-list`. */
export class ListState<T = unknown> extends LoadedState {
  items: readonly T[] = [];
  isMoreItem = false;
  isLoadingMore = false;
  /** Rows of one page; 0 for a list that comes whole. */
  pageSize = 20;
  filterIds: readonly string[] = [];
  selectedId: string | null = null;
  currentItem: T | null = null;
  activeTab: string | null = null;
  searchStr = '';

  /** Rows the service has sent, repeated ones included: that is where its next page begins. */
  #received = 0;

  constructor(initial?: Partial<ListState<T>>) {
    super();
    Object.assign(this, initial);
  }

  get isNoItem(): boolean {
    return this.isInit && !this.items.length;
  }

  protected get held(): readonly T[] {
    return this.items;
  }

  /** Loads the list afresh. */
  load(load: LoadPage<T>): Promise<void> {
    // The page that is under way belongs to the former list, and is dropped when it comes.
    this.isLoadingMore = false;
    return this.reload(
      () => load({ page: 1, offset: 0, lastId: undefined, size: this.pageSize }),
      (rows) => {
        this.#received = 0;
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
          page: this.pageSize ? Math.floor(this.#received / this.pageSize) + 1 : 1,
          offset: this.#received,
          lastId: this.items.length ? idOf(this.items.at(-1)) : undefined,
          size: this.pageSize,
        }),
      (rows) => this.append(this.items, rows),
    );
    if (isNewest) this.isLoadingMore = false;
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

  private append(before: readonly T[], rows: readonly T[]): void {
    const known = new Set(before.map(idOf));
    const added = rows.filter((row) => {
      const id = idOf(row);
      if (id && known.has(id)) return false;
      known.add(id);
      return true;
    });
    this.#received += rows.length;
    this.items = [...before, ...added];
    // A service that has nothing new to give would be asked for ever.
    this.isMoreItem = this.pageSize > 0 && rows.length >= this.pageSize && added.length > 0;
  }
}

export const listState = <T>(initial?: Partial<ListState<T>>) => live(new ListState<T>(initial));
