/*
 * Builds the texts that describe a store item and the question put before a purchase. The kind of
 * item is told by `instanceof`, so a plain record would be treated like a product. Amounts are
 * formatted by a function that the caller passes in.
 */
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { isSet } from '#core/format/checks';
import { html, Markup } from '#core/format/markup';
import { withoutTags } from '#core/format/plain-text';
import { StoreItem, StoreMembership, StorePackage } from '#core/models/services/store-item';
import { Purchase } from './purchase';

export type FormatPrice = (amount: number) => string;

/** How long it lasts; empty for a product. */
export function durationOf(item: StoreItem): string {
  if (item instanceof StorePackage) return item.expiry_date ? `Expiry date: ${withoutTags(item.expiry_date)}` : '';
  return item instanceof StoreMembership && item.duration ? `Duration: ${withoutTags(item.duration)}` : '';
}

export function minimalTermOf(item: StoreItem): string {
  if (!(item instanceof StoreMembership) || !isSet(item.minimal_term)) return '';
  const { minimal_term: count, termPeriodStr: word } = item;
  // An "s" is added unless the count is 1 or the word has an "s" already: 6 and "month" give "6
  // months", and "months" stays as it is. `Number` lets a count of "1" in text pass as one.
  return `Minimal term: ${count} ${word}${Number(count) === 1 || word.includes('s') ? '' : 's'}`;
}

export function creditsOf(item: StoreItem) {
  if (!(item instanceof StorePackage || item instanceof StoreMembership)) return [];
  return [
    { label: 'Sessions', value: item.sessionTitle },
    { label: 'Classes', value: item.classTitle },
  ];
}

/** `per` stands between a membership's price and its period; without it the period is left out. */
export function priceText(item: StoreItem, amount: number, price: FormatPrice, per?: string): string {
  const isMembership = item instanceof StoreMembership;
  // A product at 0 is not called free but shows its formatted price.
  if (amount <= 0 && (isMembership || item instanceof StorePackage)) return 'Free';
  return price(amount) + (per && isMembership && item.termPeriodStr ? per + item.termPeriodStr : '');
}

export function getBuyConfirmationMessage(purchase: Purchase, price: FormatPrice): Markup {
  const { type, total, code, isPayNow, isCodeLost, startDate } = purchase;
  const what = isPayNow ? 'membership with upfront payment' : `${type} for`;
  // An applied code wins over the note about a lost one.
  const discount = code ? ` (${code.success})` : isCodeLost ? ' (without the discount)' : '';
  const question = html`Are you sure you want to purchase this ${what} ${price(total)}${discount}?`;
  // Without a start date the purchase counts as starting now, so the sentence on immediate payment
  // is added.
  if (startDate && toDay(startDate) !== formatDate()) return question;
  return html`${question}<br />The payment will be processed immediately.`;
}
