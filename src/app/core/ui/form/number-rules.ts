type Entry = number | string | null | undefined;

export interface NumberRange {
  readonly min?: number | null;
  readonly max?: number | null;
}

/** The number that an entry begins with, or nothing. A comma is read as a point. */
export function readNumber(entry: Entry): number | null {
  const number = typeof entry === 'number' ? entry : parseFloat((entry ?? '').replaceAll(',', '.'));
  return Number.isNaN(number) ? null : number;
}

/** Puts a number back into its range. No number counts as 0, and stays none where 0 is allowed. */
export function clamp(number: number | null, { min, max }: NumberRange): number | null {
  const value = number ?? 0;
  if (typeof min === 'number' && value < min) return min;
  if (typeof max === 'number' && value > max) return max;
  return number;
}

/** What the field shows of a number that it is given: 0 leaves it empty, for its placeholder. */
export function numberText(entry: Entry, range: NumberRange): string {
  const number = readNumber(entry);
  const value = clamp(number, range);
  if (!value) return '';
  return value === number ? String(entry) : String(value);
}

/** May this be typed into a field for numbers? Nothing but digits, and the marks that the field allows. */
export function isTypable(text: string, marks: string): boolean {
  return [...text].every((sign) => /\d/.test(sign) || marks.includes(sign));
}

export function digitsAndPoints(text: string): string {
  return text.replace(/[^\d.]/g, '');
}
