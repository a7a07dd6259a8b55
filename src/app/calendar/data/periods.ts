import {
  add,
  differenceInCalendarDays,
  differenceInCalendarMonths,
  differenceInCalendarWeeks,
  eachDayOfInterval,
  endOfDay,
  endOfMonth,
  endOfWeek,
  format,
  startOfDay,
  startOfMonth,
  startOfWeek,
} from 'date-fns';
import { DateTime } from '#core/ui/display/date-time.pipe';

export type Mode = 'day' | 'week' | 'month';
/** The first day of the week: Sunday or Monday. */
export type Weekday = 0 | 1;

/** From its first instant to its last. */
export interface Period {
  readonly start: Date;
  readonly end: Date;
}

const twoDigits = (count: number) => String(count).padStart(2, '0');

/** "yyyy-MM-dd". A month asks for hundreds of them: a general formatter would be slow. */
export const dayKey = (date: Date) =>
  `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

/** What a view shows of the calendar around a date. A month is shown in whole weeks. */
export function period(mode: Mode, date: Date, weekStartsOn: Weekday): Period {
  if (mode === 'day') return { start: startOfDay(date), end: endOfDay(date) };
  const [first, last] = mode === 'month' ? [startOfMonth(date), endOfMonth(date)] : [date, date];
  return { start: startOfWeek(first, { weekStartsOn }), end: endOfWeek(last, { weekStartsOn }) };
}

/** The date `steps` days, weeks or months later; in a month without that day, its last one. */
export const move = (mode: Mode, date: Date, steps: number) => add(date, { [`${mode}s`]: steps });

export const daysOf = (shown: Period) => eachDayOfInterval(shown);

export function titleOf(mode: Mode, date: Date, weekStart: Weekday): string {
  if (mode === 'day') return format(date, DateTime.EVENT_DATE);
  if (mode === 'month') return format(date, 'MMMM yyyy');
  const { start, end } = period(mode, date, weekStart);
  return `${format(start, 'd MMM')} – ${format(end, 'd MMM yyyy')}`;
}

const A_SUNDAY = new Date(2000, 0, 2);

/** Neighbouring periods have neighbouring numbers. */
export function numberOf(mode: Mode, date: Date, weekStartsOn: Weekday): number {
  if (mode === 'day') return differenceInCalendarDays(date, A_SUNDAY);
  if (mode === 'month') return differenceInCalendarMonths(date, A_SUNDAY);
  return differenceInCalendarWeeks(date, A_SUNDAY, { weekStartsOn });
}
