/** A brand with the ranges that its numbers begin with; the first match wins. */
const BRANDS: readonly (readonly [brand: string, ...ranges: string[]])[] = [
  ['Visa', '4'],
  ['MasterCard', '51-55', '2221-2720'],
  ['AmericanExpress', '34', '37'],
  ['Discover', '6011', '622126-622925', '644-649', '65'],
  ['Diners Club', '36'],
  ['DinersClub', '300-305'],
  ['JCB', '3528-3589'],
];

const IMAGE_NAMES = new Map([
  ['American Express', 'AmericanExpress'],
  ['Diners Club', 'DinersClub'],
  ['Master Card', 'MasterCard'],
  ['Mastercard', 'MasterCard'],
]);

/** A MasterCard is recognised only by its whole number, every other brand by the first digits. */
export function getCardType(number: string | null | undefined): string {
  const text = number ?? '';
  const [brand = ''] = BRANDS.find(([, ...ranges]) => ranges.some((range) => beginsWithin(text, range))) ?? [];
  return brand === 'MasterCard' && !/^\d{16}$/.test(text) ? '' : brand;
}

/** An unknown brand gives a path without an image: show it with `DEFAULT_CARD_ICON` as the fallback. */
export function getCardImage(brand: string | null | undefined): string {
  return `assets/img/card/${IMAGE_NAMES.get(brand ?? '') ?? brand ?? ''}.png`;
}

function beginsWithin(number: string, range: string): boolean {
  const [from = '', to = from] = range.split('-');
  const start = number.slice(0, from.length);
  return start.length === from.length && /^\d+$/.test(start) && start >= from && start <= to;
}
