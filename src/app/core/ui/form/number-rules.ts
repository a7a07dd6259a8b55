export type Entry = number | string | null | undefined;

export interface NumberRange {
  readonly min?: number | null;
  readonly max?: number | null;
}

/** "1,250", "1,250.00" or "1,25,000", but not "0,125" or "12,3456". */
const GROUPED = /^\D*[1-9]\d{0,2}(?:,\d{2,3})*,\d{3}(?![\d,])/;

/** A typed number with a point as its only mark. A comma that can't group thousands is the decimal mark. */
export function withPoint(entry: string): string {
  return GROUPED.test(entry) ? entry.replaceAll(',', '') : entry.replace(/[.,](?=.*,)/g, '').replace(',', '.');
}

/** The number that the input starts with, if any. */
export function readNumber(entry: Entry): number | null {
  const number = typeof entry === 'number' ? entry : parseFloat(withPoint(entry ?? ''));
  return Number.isNaN(number) ? null : number;
}

/** Clamps a number to its range. An empty value counts as 0, and stays empty where 0 is allowed. */
export function clamp(number: number | null, { min, max }: NumberRange): number | null {
  const value = number ?? 0;
  if (typeof min === 'number' && value < min) return min;
  if (typeof max === 'number' && value > max) return max;
  return number;
}

/** The text that the field shows for a number: 0 leaves it empty, so the placeholder shows. Money has no single decimal. */
export function numberText(entry: Entry, range: NumberRange, isMoney = false): string {
  const number = readNumber(entry);
  const value = clamp(number, range);
  if (!value) return '';
  const text = value === number ? String(entry) : String(value);
  return isMoney && /\.\d$/.test(text) ? `${text}0` : text;
}

/** Whether this may be typed into a number field: digits, and the symbols that the field allows. */
export function isTypable(text: string, marks: string): boolean {
  return [...text].every((sign) => /\d/.test(sign) || marks.includes(sign));
}

/** Of a minus, only one before the number counts; of a point, none that ends a word, as in "Fr. 12.50". */
export function digitsAndPoints(text: string, hasMinus = false): string {
  const digits = text.replace(/\p{L}+\./gu, '').replace(/[^\d.]/g, '');
  return hasMinus && /^[^\d.]*-/.test(text) ? `-${digits}` : digits;
}
