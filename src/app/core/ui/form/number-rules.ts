type Entry = number | string | null | undefined;

export interface NumberRange {
  readonly min?: number | null;
  readonly max?: number | null;
}

/** The number that the input starts with, if any. A comma is read as a decimal point. */
export function readNumber(entry: Entry): number | null {
  const number = typeof entry === 'number' ? entry : parseFloat((entry ?? '').replaceAll(',', '.'));
  return Number.isNaN(number) ? null : number;
}

/** Clamps a number to its range. An empty value counts as 0, and stays empty where 0 is allowed. */
export function clamp(number: number | null, { min, max }: NumberRange): number | null {
  const value = number ?? 0;
  if (typeof min === 'number' && value < min) return min;
  if (typeof max === 'number' && value > max) return max;
  return number;
}

/** The text that the field shows for a number: 0 leaves it empty, so the placeholder shows. */
export function numberText(entry: Entry, range: NumberRange): string {
  const number = readNumber(entry);
  const value = clamp(number, range);
  if (!value) return '';
  return value === number ? String(entry) : String(value);
}

/** Whether this may be typed into a number field: digits, and the symbols that the field allows. */
export function isTypable(text: string, marks: string): boolean {
  return [...text].every((sign) => /\d/.test(sign) || marks.includes(sign));
}

export function digitsAndPoints(text: string): string {
  return text.replace(/[^\d.]/g, '');
}
