import { isSet, toBoolean } from '../format/checks';
import { toDecimal, toIds, toInt, toPhotoUrl } from './value-parsers';

export type Raw = Readonly<Record<string, unknown>>;

/** A boolean as the server sends it: test it for truthiness only, and in a raw record with a reader of `checks`. */
export type Flag = boolean | 0 | 1;

type Convert = (value: unknown, record: Raw) => unknown;

const KINDS = { flag: toBoolean, int: toInt, decimal: toDecimal, photo: toPhotoUrl } satisfies Record<string, Convert>;

/** Each corrects one odd form of a value, and leaves all others as they came. A missing field stays missing. */
const CORRECTIONS = {
  /** A flag, or the id of something that may not be there: the texts for no become false. */
  set: (value: unknown) => (value && !isSet(value) ? false : value),
  /** A text that somebody typed: "531" may come as a number. */
  text: (value: unknown) => (typeof value === 'number' ? String(value) : value),
  /** A list of ids, which may come as a map, or as the JSON text of either. */
  ids: toIds,
} satisfies Record<string, Convert>;

type Kind = keyof typeof KINDS | keyof typeof CORRECTIONS;

/** The fields of a model that need converting. */
export type Fields<T> = { readonly [K in keyof T]?: Kind | ((value: unknown, record: Raw) => T[K]) };

/** A raw record whose flags may be tested for truth: its texts "0" become 0. */
export function withFlags<T extends object>(record: T): T {
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [name, value === '0' ? 0 : value])) as T;
}

/**
 * Copies a server record onto a model: every field as it came, the listed ones converted.
 * Call it last in the constructor, and `declare` the fields that have no default, or TypeScript sets them back to
 * undefined in subclasses. A model may be built from a model: each conversion accepts its own result.
 * A field of the kind 'set', 'text' or 'ids' stays as it came, apart from the forms that its kind corrects.
 * With a converter function, pass the type argument: `take<Client>(this, …)`. A subclass converts its own fields
 * after `super`, with `take(this, this, …)`: the record itself would undo what the base class converted.
 */
export function take<T extends object>(model: T, record: object | null | undefined, fields: Fields<T> = {}): void {
  if (!record) return;
  const raw = record as Raw;
  const converted: Record<string, unknown> = {};
  // Thousands of records come at once: a plain loop is several times faster than chained array methods.
  for (const name in fields) {
    const kind: Kind | Convert | undefined = fields[name];
    if (kind === 'set' || kind === 'text' || kind === 'ids') {
      if (name in raw) converted[name] = CORRECTIONS[kind](raw[name]);
    } else if (kind) converted[name] = (typeof kind === 'string' ? KINDS[kind] : kind)(raw[name], raw);
  }
  Object.assign(model, record, converted);
}
