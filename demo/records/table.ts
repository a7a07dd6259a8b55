/**
 * Keeps records in memory, in a Map from id to row. A table made with `of` shares that Map and
 * only adds a filter by business, so a row added through one is there for the others too. Reads
 * return the stored objects themselves, not copies, so changing a returned row changes the record.
 */
export interface Row {
  readonly id: string;
  readonly business_id: string;
}

export type New<T extends Row> = Omit<T, keyof Row> & Partial<Row>;
export type Flag = 0 | 1;

export type NewTable = <T extends Row>() => Table<T>;

type Match<T> = Partial<T> | ((row: T) => unknown);

/** The records of one kind: those of every business, or of the one that `of` names. */
export class Table<T extends Row> {
  constructor(
    readonly newId: () => string,
    private readonly rows = new Map<string, T>(),
    private readonly business_id?: string,
  ) {}

  of(business_id: string): Table<T> {
    return new Table(this.newId, this.rows, business_id);
  }

  add(row: New<T>): T {
    // A business named in the row wins over that of the table. With neither there is nothing to
    // file the row under, so it throws.
    const business_id = row.business_id ?? this.business_id;
    if (!business_id) throw new Error('A record needs its business');
    // An id that is already stored replaces the earlier row, as the Map holds one row for each id.
    const added = { ...row, id: row.id ?? this.newId(), business_id } as T;
    this.rows.set(added.id, added);
    return added;
  }

  /** Requests send ids as texts or as numbers. */
  get(id: unknown): T | undefined {
    const row = this.rows.get(String(id));
    return row && this.holds(row) ? row : undefined;
  }

  all(): T[] {
    return this.where(() => true);
  }

  where(match: Match<T>): T[] {
    const isMatch = test(match);
    const found: T[] = [];
    for (const row of this.rows.values()) if (this.holds(row) && isMatch(row)) found.push(row);
    return found;
  }

  find(match: Match<T>): T | undefined {
    const isMatch = test(match);
    for (const row of this.rows.values()) if (this.holds(row) && isMatch(row)) return row;
    return undefined;
  }

  remove(match: Match<T>): void {
    // `where` has gathered its matches before the first deletion, and it finds rows of this
    // business only.
    for (const row of this.where(match)) this.rows.delete(row.id);
  }

  private holds(row: T): boolean {
    return !this.business_id || row.business_id === this.business_id;
  }
}

function test<T>(match: Match<T>): (row: T) => boolean {
  if (typeof match === 'function') return (row) => !!match(row);
  // Members are compared with ===, so 1 does not match "1"; an empty object matches every row.
  const members = Object.entries(match);
  return (row) => members.every(([name, value]) => row[name as keyof T] === value);
}

/** The rows of a table that the business sorts by hand. */
export const byOrder = <T extends Row & { order: number }>(table: Table<T>) =>
  table.all().sort((a, b) => a.order - b.order);
