type Fields = Readonly<Record<string, unknown>>;

/**
 * The new value, with the old one in every place where nothing has changed; rows are told apart by their id. What loads
 * again so leaves alone all that hangs on it: a choice made beside it, a dialog that holds one of its rows.
 */
export function keepSame<T>(before: unknown, now: T): T;
export function keepSame(before: unknown, now: unknown): unknown {
  if (Object.is(before, now)) return before;
  if (Array.isArray(before) && Array.isArray(now)) return keepRows(before, now);
  if (before instanceof Date && now instanceof Date) return +before === +now ? before : now;
  return isRecord(before) && isRecord(now) ? keepFields(before, now) : now;
}

function keepRows(before: readonly unknown[], now: readonly unknown[]): readonly unknown[] {
  const known = new Map(before.map((row) => [idOf(row), row]));
  // Ids may repeat, as those of payments and charges in one list do.
  const former = (row: unknown, place: number) =>
    idOf(before[place]) === idOf(row) ? before[place] : known.get(idOf(row));
  const rows = now.map((row, place) => keepSame(former(row, place), row));
  return rows.length === before.length && rows.every((row, place) => Object.is(row, before[place])) ? before : rows;
}

function keepFields(before: Fields, now: Fields): Fields {
  const kind = Object.getPrototypeOf(now) as object;
  if (kind !== Object.getPrototypeOf(before)) return now;
  const names = Object.keys(now);
  let isSame = names.length === Object.keys(before).length;
  let kept: Record<string, unknown> | undefined;
  // Thousands of records come at once: a plain loop is several times faster than chained array methods.
  for (const name of names) {
    const value = keepSame(before[name], now[name]);
    if (!Object.is(value, before[name])) isSame = false;
    if (!Object.is(value, now[name])) (kept ??= {})[name] = value;
  }
  if (isSame) return before;
  return kept ? Object.assign(Object.create(kind) as object, now, kept) : now;
}

const idOf = (row: unknown) => (isRecord(row) ? row['id'] : undefined);

/** Not a list, a date, a map or a file. */
const isRecord = (value: unknown): value is Fields => Object.prototype.toString.call(value) === '[object Object]';
