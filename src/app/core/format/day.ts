import { format, isValid, parseISO } from 'date-fns';
import { DAY_PATTERN } from './dates';

/** The day of a date text, without its time; empty when the text is no date. */
export function toDay(value: unknown): string {
  // Cut off the time before parsing: a time zone could shift the day.
  const date = parseISO(String(value ?? '').slice(0, DAY_PATTERN.length));
  // Not "yyyy", which makes a birthday without a year, "0000-03-05", one of the year 0001.
  return isValid(date) ? format(date, 'uuuu-MM-dd') : '';
}

/** The day of a date text in a pattern; empty when the text is no date. */
export function formatDay(value: unknown, pattern: string): string {
  const day = toDay(value);
  return day && format(parseISO(day), pattern);
}
