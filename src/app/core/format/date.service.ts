import { Service } from '@angular/core';
import { addDays, addMonths, differenceInCalendarYears } from 'date-fns';
import { businessNow } from './business-time';
import * as dates from './dates';

/**
 * The date helpers as `date`. They have no state: prefer the functions of `dates.ts` and date-fns. Those written out
 * below differ from the functions of the same name.
 */
@Service()
export class DateService {
  readonly parse = dates.parseDate;
  readonly isFuture = dates.isFuture;
  readonly isPast = dates.isPast;
  readonly isExpriedTime = dates.isExpriedTime;
  readonly isBefore = dates.isBefore;
  readonly isWithinRange = dates.isWithinRange;
  readonly startOfWeek = dates.startOfWeek;
  readonly endOfWeek = dates.endOfWeek;
  readonly isSameWeek = dates.isSameWeek;
  readonly isCorrectTimeRange = dates.isCorrectTimeRange;
  readonly isCorrectDateRange = dates.isCorrectDateRange;
  readonly differenceInCalendarYears = differenceInCalendarYears;
  readonly now = () => Date.now();

  format(pattern?: string, value?: Date | string, inputPattern?: string): string {
    return dates.formatDate(value && dates.parseDate(value, inputPattern), pattern);
  }

  /** A count of 0 adds 1, as callers without a count expect. */
  addDays(date = businessNow(), count = 1): Date {
    return addDays(date, count || 1);
  }

  /** A count of 0 adds 1, as in `addDays`. */
  addMonths(date = businessNow(), count = 1): Date {
    return addMonths(date, count || 1);
  }

  // No screen uses what follows.

  readonly getAge = dates.calculateAge;
  /** Whether the reference is after the date. */
  isAfter(date: Date, reference = businessNow()): boolean {
    return reference > date;
  }
}
