import { isObject } from '#core/format/objects';
import { ApiReply, mapData } from '#core/models/api-reply';

/**
 * The answer of a list with its records as models, in order: the service keys some lists by id, and then their order
 * says nothing. A text in place of the records has none.
 */
export function asModels<T>(
  reply: ApiReply | undefined,
  Model: new (record: object) => T,
  order: (a: T, b: T) => number,
): ApiReply<readonly T[]> | undefined {
  return mapData(reply, (member) => {
    const records = isObject(member) ? Object.values(member).filter(isObject) : [];
    return records.map((record) => new Model(record)).sort(order);
  });
}

interface Dated {
  readonly date: string;
}

export const soonestFirst = (a: Dated, b: Dated) => a.date.localeCompare(b.date);
export const newestFirst = (a: Dated, b: Dated) => b.date.localeCompare(a.date);
