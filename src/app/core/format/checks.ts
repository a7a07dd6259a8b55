import { toInt } from '../models/value-parsers';

export function isEmail(text: string): boolean {
  return /^[a-z\d+._-]+@[a-z\d.-]+\.[a-z]{2,}$/i.test(text);
}

export function isEmpty(value: unknown): boolean {
  return value === undefined || value === null || (typeof value === 'string' && !value.trim());
}

export function isNull(value: unknown): boolean {
  return value === undefined || value === null || ['', 'undefined', 'null', 'NULL'].includes(value as string);
}

/** Every form in which the server sends true. */
export function isTrue(value: unknown): boolean {
  return value === true || value === 'on' || parseInt(String(value), 10) === 1;
}

/** Wider than `isTrue`: any value counts, a date or an id too, but for the text "0". */
export function isSet(value: unknown): boolean {
  return !!value && value !== '0';
}

export function toBit(value: unknown): 0 | 1 {
  return isTrue(value) ? 1 : 0;
}

export function isUnlimited(value: unknown): boolean {
  return toInt(value) === -1;
}
