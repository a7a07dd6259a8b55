import { isValid } from 'date-fns';
import { parseDate } from '#core/format/dates';
import { ExtraField } from '#payments/data/gateway-forms';
import { missing, Problem } from './problems';

/** By the provider's field key. */
export type Billing = Record<string, string>;

/** The provider chooses the keys, which must not clash with the form's own field names. */
export const billingField = (key: string) => `billing.${key}`;

export const billingOf = (fields: readonly ExtraField[]): Billing =>
  Object.fromEntries(fields.map((field) => [field.key, storedValue(field)]));

export const missingBilling = (billing: Billing): Problem[] =>
  missing(Object.fromEntries(Object.entries(billing).map(([key, value]) => [billingField(key), value])));

/** A birthday that was stored without its year is asked for again. */
function storedValue({ value, isMobile, isBirthDay }: ExtraField): string {
  const text = String(value ?? '');
  if (isMobile) return text.replace(/\D/g, '');
  return isBirthDay && !isValid(parseDate(text)) ? '' : text;
}
