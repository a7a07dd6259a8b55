import { Body, Refusal } from '../engine/action';
import type { New, Row, Table } from '../records/table';
import { idOrNone, idsFrom, text } from './texts';

export type Named = Row & { name: string };

export function entryOf<T extends Row>(table: Table<T>, id: unknown): T {
  const entry = table.get(id);
  if (!entry) throw new Refusal('This entry no longer exists');
  return entry;
}

/** The id that a request gives, where it may give none. */
export const idIn = (table: Table<Row>, sent: unknown): string => idOrNone(sent) && entryOf(table, sent).id;
export const idsIn = (table: Table<Row>, sent: unknown): string[] => idsFrom(sent).map((id) => entryOf(table, id).id);

/** Adds an entry to a list of names, or changes the one with the request's id. `success` is the new id, or true. */
export function saveNamed<T extends Named>(table: Table<T>, body: Body, details: Omit<T, keyof Named>) {
  const name = text(body.name);
  if (!name) throw new Refusal('Please enter name');
  if (!body.id) return { success: table.add({ name, ...details } as unknown as New<T>).id };
  Object.assign(entryOf(table, body.id), { name, ...details });
  return { success: true };
}
