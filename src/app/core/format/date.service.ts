import { Service } from '@angular/core';
import {
  addDays,
  addMonths,
  differenceInCalendarYears,
  differenceInYears,
  endOfWeek,
  format,
  isSameWeek,
  isValid,
  isWithinInterval,
  parse,
  startOfWeek,
} from 'date-fns';

export const DAY_PATTERN = 'yyyy-MM-dd';
export const TIME_PATTERN = 'HH:mm';
export const DATE_TIME_PATTERN = 'yyyy-MM-dd HH:mm:ss';

type Weekday = 0 | 1;

/** Whole years from the birth date to today. */
export function calculateAge(birth: Date): number {
  return differenceInYears(new Date(), birth);
}

/**
 * All date work of the app. The service sends wall-clock texts of the business, which are read as local times and never
 * converted between zones. Weeks start on Monday unless the caller passes 0.
 */
@Service()
export class DateService {
  readonly getAge = calculateAge;
  readonly differenceInCalendarYears = differenceInCalendarYears;

  /** A text that does not match the whole pattern gives an invalid date. What the pattern lacks is taken from today. */
  parse(value: Date | string | null | undefined, pattern = DAY_PATTERN): Date {
    return value instanceof Date ? value : parse(value ?? '', pattern, new Date());
  }

  format(pattern = DAY_PATTERN, value: Date | string = new Date(), inputPattern = DAY_PATTERN): string {
    return format(this.parse(value, inputPattern), pattern);
  }

  /** A count of 0 adds 1, as callers without a count expect: never pass a computed 0. */
  addDays(date = new Date(), count = 1): Date {
    return addDays(date, count || 1);
  }

  /** A count of 0 adds 1, as in `addDays`. */
  addMonths(date = new Date(), count = 1): Date {
    return addMonths(date, count || 1);
  }

  now(): number {
    return Date.now();
  }

  isFuture(date: Date, reference = new Date()): boolean {
    return date > reference;
  }

  /** Today's midnight is not past, however late it is. */
  isPast(date: Date): boolean {
    return !this.isFuture(date, addDays(new Date(), -1));
  }

  isExpriedTime(lastUpdate = 0, refreshTime = 0): boolean {
    return lastUpdate + refreshTime < Date.now();
  }

  /** Reads as "reference is after date". */
  isAfter(date: Date, reference = new Date()): boolean {
    return reference > date;
  }

  isBefore(date: Date, reference = new Date()): boolean {
    return date < reference;
  }

  isWithinRange(date: Date, start: Date, end: Date): boolean {
    if (start > end) throw new RangeError('Invalid interval');
    return isWithinInterval(date, { start, end });
  }

  startOfWeek(date: Date, firstWeekday: Weekday = 1): Date {
    return startOfWeek(date, { weekStartsOn: firstWeekday });
  }

  endOfWeek(date: Date, firstWeekday: Weekday = 1): Date {
    return endOfWeek(date, { weekStartsOn: firstWeekday });
  }

  isSameWeek(date: Date, other: Date, firstWeekday: Weekday = 1): boolean {
    return isSameWeek(date, other, { weekStartsOn: firstWeekday });
  }

  isCorrectTimeRange(start: string, end: string): boolean {
    return isOrdered(this.parse(start, TIME_PATTERN), this.parse(end, TIME_PATTERN));
  }

  isCorrectDateRange(start: string, end: string): boolean {
    return isOrdered(this.parse(start), this.parse(end));
  }
}

function isOrdered(start: Date, end: Date): boolean {
  return isValid(start) && isValid(end) && start <= end;
}
