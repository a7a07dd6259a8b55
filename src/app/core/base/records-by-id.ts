// Ids are compared as texts: some older records hold them as numbers.

type Id = string | number | null | undefined;

interface Identified {
  readonly id: Id;
}

export const isSameId = (a: Id, b: Id) => String(a ?? '') === String(b ?? '');

export function findById<T extends Identified>(records: readonly T[], id: Id): T | undefined {
  return records.find((record) => isSameId(record.id, id));
}

/** Replaces the record with the same id, or adds it at the given end. */
export function withRecord<T extends Identified>(records: readonly T[], record: T, end: 'first' | 'last'): T[] {
  if (findById(records, record.id)) return records.map((known) => (isSameId(known.id, record.id) ? record : known));
  return end === 'first' ? [record, ...records] : [...records, record];
}

/**
 * Keys for rows that have no lasting id, by their names: they stay the same when the list loads again, also where others
 * have added a row above. So a field keeps its focus, and what a dialog was opened for gets its choice.
 */
export const keysOf = (names: readonly string[]): readonly symbol[] =>
  names.map((name, index) => Symbol.for(`${name} ${names.slice(0, index).filter((former) => former === name).length}`));

interface Keyed {
  readonly key: symbol;
}

/** Changes the row with this key, which may have loaded again since. One that has gone meanwhile stands there again. */
export const withChanged = <T extends Keyed>(rows: readonly T[], row: T, change: (current: T) => T): T[] =>
  rows.some(({ key }) => key === row.key)
    ? rows.map((current) => (current.key === row.key ? change(current) : current))
    : [...rows, change(row)];

/**
 * Exchanges the row that a dialog was opened over, once that has closed: the list may have loaded again since, with what
 * others have changed. The row is found as it was, else by its id, else by its place; ids may repeat, so its own place
 * goes first. When somebody has removed it meanwhile, what was entered here stands there again.
 */
export function withExchanged<T extends object>(
  rows: readonly T[],
  row: T,
  place: number,
  exchange: (current: T) => readonly T[],
): T[] {
  const text = JSON.stringify(row);
  const places = [place, ...rows.keys()];
  const idOf = (one: Partial<Identified>) => one.id;
  const isMeant = (at: number) => !!rows[at] && isSameId(idOf(rows[at]), idOf(row));
  const known = places.find((at) => JSON.stringify(rows[at]) === text) ?? (idOf(row) ? places : [place]).find(isMeant);
  return known === undefined
    ? rows.toSpliced(place, 0, ...exchange(row))
    : rows.toSpliced(known, 1, ...exchange(rows[known]!));
}

export function withoutRecord<T extends Identified>(records: readonly T[], id: Id): T[] {
  return records.filter((record) => !isSameId(record.id, id));
}
