import { toBoolean, toDecimal, toInt, toPhotoUrl } from './value-parsers';

export type Raw = Readonly<Record<string, unknown>>;

/** A boolean as the server sends it: test it for truthiness only. */
export type Flag = boolean | 0 | 1;

type Convert = (value: unknown, record: Raw) => unknown;

const KINDS = { flag: toBoolean, int: toInt, decimal: toDecimal, photo: toPhotoUrl } satisfies Record<string, Convert>;

/** The fields of a model that need converting. */
export type Fields<T> = { readonly [K in keyof T]?: keyof typeof KINDS | ((value: unknown, record: Raw) => T[K]) };

/**
 * Copies a server record onto a model: every field as it came, the listed ones converted.
 * Call it last in the constructor, and `declare` the fields that have no default, or TypeScript sets them back to
 * undefined in subclasses. A model may be built from a model: each conversion accepts its own result.
 * With a converter function, pass the type argument: `take<Client>(this, …)`. A subclass converts its own fields
 * after `super`, with `take(this, this, …)`: the record itself would undo what the base class converted.
 */
export function take<T extends object>(model: T, record: object | null | undefined, fields: Fields<T> = {}): void {
  if (!record) return;
  const raw = record as Raw;
  const converted: Record<string, unknown> = {};
  // Thousands of records come at once: a plain loop is several times faster than chained array methods.
  for (const name in fields) {
    const kind: keyof typeof KINDS | Convert | undefined = fields[name];
    if (kind) converted[name] = (typeof kind === 'string' ? KINDS[kind] : kind)(raw[name], raw);
  }
  Object.assign(model, record, converted);
}
