import { format, parse } from 'date-fns';
import { DATE_TIME_PATTERN, DAY_PATTERN } from './dates';

type Fields = Record<string, unknown>;
export type Groups<T> = Readonly<Record<string, readonly T[]>>;

/** Adds items to the groups of their days. Days, and the items of a day, are sorted ascending. */
export function groupByDate<T extends object>(
  groups: Groups<T> | null | undefined,
  items: readonly T[],
  field = 'date',
  pattern = DATE_TIME_PATTERN,
  isAtFront = false,
): Groups<T> {
  const valueOf = (item: T) => String((item as Fields)[field]);
  const days = new Map<string, T[]>(Object.entries(groups ?? {}).map(([day, rows]) => [day, [...rows]]));
  for (const item of items.toSorted((a, b) => compare(valueOf(a), valueOf(b)))) {
    const day = format(parse(valueOf(item), pattern, new Date(0)), DAY_PATTERN);
    const rows = days.get(day) ?? [];
    if (isAtFront) rows.unshift(item);
    else rows.push(item);
    days.set(day, rows);
  }
  return Object.fromEntries([...days].toSorted(([a], [b]) => compare(a, b)));
}

/** For entries of groups: the latest day first. */
export function descOrder(a: { key: string }, b: { key: string }): number {
  return compare(b.key, a.key);
}

/** The fields that differ from the loaded record; an empty object means no change. */
export function getChanges(current: object, loaded: object | null | undefined): Fields {
  return loaded ? changes(plain(current), plain(loaded)) : {};
}

/** By code point, not by the rules of a language. */
export function compare(a: string, b: string): number {
  return a < b ? -1 : a > b ? 1 : 0;
}

export function pick<T, K extends keyof T>(record: T, fields: readonly K[]): Pick<T, K> {
  return Object.fromEntries(fields.map((field) => [field, record[field]])) as Pick<T, K>;
}

/** Leaves out the fields that hold null, as an emptied number does. */
export function withoutNulls<T extends object>(record: T): Partial<T> {
  return Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as Partial<T>;
}

export function isObject(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null;
}

function plain(record: object): Fields {
  try {
    return JSON.parse(JSON.stringify(record)) as Fields;
  } catch {
    return record as Fields;
  }
}

function changes(current: Fields, loaded: Fields): Fields {
  const changed: Fields = {};
  for (const [key, value] of Object.entries(current)) {
    const former = loaded[key];
    if (isObject(value) && isObject(former)) {
      const inner = changes(value, former);
      // A removed row leaves no changed property, but is still a change.
      const isShorter = Object.keys(value).length !== Object.keys(former).length;
      if (Object.keys(inner).length || isShorter) changed[key] = inner;
    } else if (value !== former) changed[key] = value;
  }
  return changed;
}
