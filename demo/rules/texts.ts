import { Body, Refusal } from '../engine/action';
import type { Flag } from '../records/table';

/** Readers of request members, which come as texts, numbers or flags of any kind. */
export const text = (value: unknown): string => (value === null || value === undefined ? '' : String(value).trim());
export const flag = (value: unknown): Flag => (value === true || ['1', 'on', 'true'].includes(String(value)) ? 1 : 0);

/** What is missing or empty is 0. */
export function int(value: unknown): number {
  const number = Number(value ?? 0);
  if (!Number.isSafeInteger(number)) throw new Refusal(`This is no whole number: ${text(value)}`);
  return number;
}

/** Trainers are "none" in several ways: "NULL", "", null, 0 or no member at all. */
export const idOrNone = (value: unknown): string => (['NULL', 'null', '0'].includes(text(value)) ? '' : text(value));

/** One of a few words that the service knows. */
export function oneOf<T extends string>(known: readonly T[], sent: unknown): T {
  const word = known.find((each) => each === sent);
  if (!word) throw new Refusal(`This is none of ${known.join(', ')}: ${text(sent)}`);
  return word;
}

/** A list of ids without doubles; a missing one holds none. */
export function idsFrom(value: unknown): string[] {
  if (!Array.isArray(value ?? [])) throw new Refusal(`This is no list: ${text(value)}`);
  return [...new Set((value as readonly unknown[] | undefined)?.map(String))];
}

export function recordFrom(value: unknown): Body {
  if (typeof (value ?? {}) !== 'object') throw new Refusal('This is no record');
  return (value ?? {}) as Body;
}

/** The records of a list, or of a record with a key for each; a missing one holds none. */
export function rowsFrom(value: unknown): Body[] {
  const isRecord = (item: unknown) => !!item && typeof item === 'object';
  const rows = isRecord(value ?? {}) ? Object.values(value ?? {}) : [value];
  if (!rows.every(isRecord)) throw new Refusal('This is no list of records');
  return rows as Body[];
}

const LARGEST_AMOUNT = 99_999_999;

/** An amount of a request, as decimal text with two places. Refuses what no price or payment can be. */
export function money(value: unknown): string {
  const amount = Number(value ?? 0);
  if (Number.isNaN(amount)) throw new Refusal(`The amount is no number: ${text(value)}`);
  if (Math.abs(amount - Number(amount.toFixed(2))) > 1e-6) throw new Refusal('The amount must be in whole cents');
  if (amount < 0) throw new Refusal('The amount must not be below 0');
  if (amount > LARGEST_AMOUNT) throw new Refusal('The amount is too large');
  return amount.toFixed(2);
}

/** For typed texts inside the members that hold markup. */
export const escape = (value: string): string => value.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

export const isEmail = (value: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(value);

/** Copies these texts from a request onto a record; what was not sent stays as it is. */
export function takeTexts<K extends string>(
  record: Record<K, string>,
  body: Readonly<Record<string, unknown>>,
  names: readonly K[],
): void {
  for (const name of names) if (name in body) record[name] = text(body[name]);
}
