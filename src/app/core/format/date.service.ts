import { Service } from '@angular/core';
import { differenceInCalendarYears } from 'date-fns';
import * as dates from './dates';

/** The date helpers as `date`. They have no state: prefer importing the function itself. */
@Service()
export class DateService {
  readonly parse = dates.parseDate;
  readonly format = dates.formatDate;
  readonly addDays = dates.addDays;
  readonly addMonths = dates.addMonths;
  readonly isFuture = dates.isFuture;
  readonly isPast = dates.isPast;
  readonly isExpriedTime = dates.isExpriedTime;
  readonly isAfter = dates.isAfter;
  readonly isBefore = dates.isBefore;
  readonly isWithinRange = dates.isWithinRange;
  readonly startOfWeek = dates.startOfWeek;
  readonly endOfWeek = dates.endOfWeek;
  readonly isSameWeek = dates.isSameWeek;
  readonly isCorrectTimeRange = dates.isCorrectTimeRange;
  readonly isCorrectDateRange = dates.isCorrectDateRange;
  readonly getAge = dates.calculateAge;
  readonly differenceInCalendarYears = differenceInCalendarYears;
  readonly now = () => Date.now();
}
