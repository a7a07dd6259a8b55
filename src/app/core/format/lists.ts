/** Where a list belongs, the server may send null, false or a record: those read as no entries. */
export function listOf<T>(value: readonly T[] | null | undefined): readonly T[];
export function listOf<T = unknown>(value: unknown): readonly T[];
export function listOf(value: unknown): readonly unknown[] {
  return Array.isArray(value) ? value : [];
}

/** A model for each record of a list. */
export function modelsOf<T>(Model: new (record: object) => T, records: unknown): T[] {
  return listOf<object>(records).map((record) => new Model(record));
}
