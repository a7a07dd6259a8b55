import { isObject } from '../format/objects';
import { Environment } from '../base/environment';
import { RecurringPeriod } from './payments/recurring-period';

export { toBoolean } from '../format/checks';

/** The whole number that a text begins with; 0 for an empty value. */
export function toInt(value: unknown): number {
  return value ? parseInt(String(value), 10) : 0;
}

/** The decimal number that a text begins with; 0 for an empty value. */
export function toDecimal(value: unknown): number {
  return value ? parseFloat(String(value)) : 0;
}

/** Credits: a number, a text that begins with one ("8 per week"), or words alone, which mean unlimited: -1. */
export function toCreditCount(count: unknown): number {
  const [first] = String(count || 0).split(' ');
  return Number.isNaN(Number(first)) ? -1 : Number(first);
}

export function isUnlimitedCount(count: unknown): boolean {
  return toCreditCount(count) === -1;
}

/** The server sends lists of ids as JSON text, or as a map. */
export function toIds(ids: unknown): readonly string[] {
  if (typeof ids !== 'string') return Object.values((ids ?? {}) as readonly string[]);
  try {
    const parsed: unknown = JSON.parse(ids);
    return isObject(parsed) ? (Object.values(parsed) as string[]) : parsed ? [String(parsed)] : [];
  } catch {
    return ids.split(',').filter(Boolean);
  }
}

/** Photo paths are relative to the server's base URL; a photo that is not uploaded yet has a URL of its own. */
export function toPhotoUrl(address: unknown): string {
  if (!address || typeof address !== 'string') return '';
  return /^[a-z]+:/i.test(address) ? address : `${Environment.BASE_URL}/${address.replace(/^\//, '')}`;
}

export function toPeriodName(period: unknown): string {
  return RecurringPeriod.REPEAT_TITLES[String(period)] ?? '';
}
