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

export function withoutRecord<T extends Identified>(records: readonly T[], id: Id): T[] {
  return records.filter((record) => !isSameId(record.id, id));
}
