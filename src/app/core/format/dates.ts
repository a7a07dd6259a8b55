import * as fns from 'date-fns';
import { businessNow } from './business-time';

// The server sends the business's wall-clock times. They are read as local times and never converted between zones.
// Weeks start on Monday unless the caller passes 0.

export const DAY_PATTERN = 'yyyy-MM-dd';
export const TIME_PATTERN = 'HH:mm';
export const DATE_TIME_PATTERN = 'yyyy-MM-dd HH:mm:ss';

type Weekday = 0 | 1;

/** Whole years from the birth date to today. */
export function calculateAge(birth: Date): number {
  return fns.differenceInYears(businessNow(), birth);
}

/** A text that does not match the whole pattern gives an invalid date. What the pattern lacks is taken from today. */
export function parseDate(value: Date | string | null | undefined, pattern = DAY_PATTERN): Date {
  return value instanceof Date ? value : fns.parse(value ?? '', pattern, fns.startOfToday());
}

/** For texts of the server, which may hold no date, see `formatDay`. */
export function formatDate(value: Date | string = businessNow(), pattern = DAY_PATTERN): string {
  return fns.format(parseDate(value), pattern);
}

/**
 * A date or a time of a text in another pattern; empty when the text does not match. It is read on a fixed day: when the
 * clocks change, today lacks an hour.
 */
export function reformat(text: unknown, from: string, to: string): string {
  const date = fns.parse(String(text ?? ''), from, new Date(2000, 0, 1));
  return fns.isValid(date) ? fns.format(date, to) : '';
}

export function isFuture(date: Date, reference = businessNow()): boolean {
  return date > reference;
}

/** Today's midnight is not past, however late it is. */
export function isPast(date: Date): boolean {
  return !isFuture(date, fns.addDays(businessNow(), -1));
}

export function isExpriedTime(lastUpdate = 0, refreshTime = 0): boolean {
  return lastUpdate + refreshTime < Date.now();
}

export function isBefore(date: Date, reference = businessNow()): boolean {
  return date < reference;
}

export function isWithinRange(date: Date, start: Date, end: Date): boolean {
  if (start > end) throw new RangeError('Invalid interval');
  return fns.isWithinInterval(date, { start, end });
}

export function startOfWeek(date: Date, firstWeekday: Weekday = 1): Date {
  return fns.startOfWeek(date, { weekStartsOn: firstWeekday });
}

export function endOfWeek(date: Date, firstWeekday: Weekday = 1): Date {
  return fns.endOfWeek(date, { weekStartsOn: firstWeekday });
}

export function isSameWeek(date: Date, other: Date, firstWeekday: Weekday = 1): boolean {
  return fns.isSameWeek(date, other, { weekStartsOn: firstWeekday });
}

export function isCorrectTimeRange(start: string, end: string): boolean {
  return isOrdered(parseDate(start, TIME_PATTERN), parseDate(end, TIME_PATTERN));
}

export function isCorrectDateRange(start: string, end: string): boolean {
  return isOrdered(parseDate(start), parseDate(end));
}

export function isLeapYear(year: number): boolean {
  return new Date(year, 1, 29).getMonth() === 1;
}

function isOrdered(start: Date, end: Date): boolean {
  return fns.isValid(start) && fns.isValid(end) && start <= end;
}
