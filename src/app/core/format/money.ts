// Amounts are sent as decimals. Arithmetic goes through whole cents, so that 0.1 + 0.2 is 0.3.

export type Amount = number | string | null | undefined;

/** A promo code, or any other reduction. Every type but "amount" is a percentage. */
export interface Discount {
  readonly type?: string;
  readonly discount?: Amount;
}

const DIGITS = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 3,
  // A sum of decimals can end just below zero.
  signDisplay: 'negative',
});

/** The number in a price text such as "-&#163;1,250.75" or "kr. 45.50": 0 for no text, NaN for one without a digit. */
export function priceToNumber(text: string | null | undefined): number {
  if (!text) return 0;
  const [, sign = '', rest = ''] = /^(\D*)(.*)$/s.exec(resolveReferences(text))!;
  const digits = rest.replace(/[^\d.]/g, '');
  // The point of "$.50" is a decimal point; that of "kr.50" belongs to the sign.
  const isFraction = /(^|[^\p{L}/])\.$/u.test(sign) && !digits.includes('.');
  const amount = parseFloat(isFraction ? `.${digits}` : digits);
  return amount && /[-−]/.test(sign) ? -amount : amount;
}

/** A number, a numeric text or a price text as a number; 0 when there is none. */
export function toAmount(value: Amount): number {
  const amount = Number(value || 0);
  return Number.isNaN(amount) ? priceToNumber(String(value)) || 0 : amount;
}

/** Half a cent rounds away from zero. */
export function toCents(value: Amount): number {
  // Without `toPrecision`, 1.005 * 100 is 100.49999999999999.
  const cents = Number((toAmount(value) * 100).toPrecision(15));
  return Math.sign(cents) * Math.round(Math.abs(cents)) || 0;
}

export function roundMoney(value: Amount): number {
  return toCents(value) / 100;
}

export function sumMoney(values: readonly Amount[]): number {
  return values.reduce<number>((cents, value) => cents + toCents(value), 0) / 100;
}

export function subtractMoney(from: Amount, value: Amount): number {
  return (toCents(from) - toCents(value)) / 100;
}

export function multiplyMoney(price: Amount, count: number): number {
  return roundMoney(toAmount(price) * count);
}

/** The price after a discount, never below 0. */
export function applyDiscount(price: Amount, code: Discount | null | undefined): number {
  if (!code) return roundMoney(price);
  const reduced =
    code.type === 'amount'
      ? subtractMoney(price, code.discount)
      : multiplyMoney(price, (100 - toAmount(code.discount)) / 100);
  return Math.max(0, reduced);
}

/** "$1,234.50". The `price` pipe passes the business's currency sign. */
export function formatPrice(value: Amount, sign = ''): string {
  return sign + DIGITS.format(toAmount(value));
}

/** Splits a price text at its decimal point; the point of a sign such as "kr." splits nothing. */
export function getIntDecimalPrice(price: string): { integer: string; decimal?: string } {
  const [, integer = price, decimal] = /^(.*\d)\.(\d.*)$/s.exec(price) ?? [];
  return { integer, decimal };
}

/** Works without the DOM, for models and the demo service. A named reference is some currency sign, or the minus. */
function resolveReferences(text: string): string {
  return text.replace(
    /&(?:#(\d{1,6})|#x([\da-f]{1,5})|(\w+));/gi,
    (_, decimal?: string, hex?: string, name?: string) =>
      name ? (name === 'minus' ? '-' : '¤') : String.fromCodePoint(hex ? parseInt(hex, 16) : Number(decimal)),
  );
}
