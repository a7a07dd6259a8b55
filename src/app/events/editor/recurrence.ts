import { addMonths, format, parse } from 'date-fns';
import { DAY_PATTERN } from '#core/format/date.service';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { EventForm } from './event-form';

/** How an event repeats, as the schedule dialog edits it. */
export type Recurrence = Pick<
  EventForm,
  'repeat_type' | 'repeatDays' | 'repeat_on' | 'repeat_end' | 'repeat_unlimited' | 'frequency'
> & {
  /** A saved series gets this schedule. */
  isUpdate: boolean;
};

const { DAILY_TYPE, WEEKLY_TYPE, FORTNIGHTLY_TYPE, MONTHLY_TYPE, YEARLY_TYPE } = RecurringPeriod;

export const REPEAT_TYPES = [
  { id: DAILY_TYPE, name: 'Daily', unit: 'day(s)' },
  { id: WEEKLY_TYPE, name: 'Weekly', unit: 'week(s)' },
  { id: FORTNIGHTLY_TYPE, name: 'Fortnightly', unit: '' },
  { id: MONTHLY_TYPE, name: 'Monthly', unit: 'month(s)' },
  { id: YEARLY_TYPE, name: 'Yearly', unit: 'year(s)' },
] as const;

export const WEEKDAYS = Object.entries(RecurringPeriod.WEEK_COLS).map(([id, name]) => ({ id, name }));

/** The keys of the ticked weekdays, Monday first. */
export const tickedDays = (days: Readonly<Record<string, boolean>>): readonly string[] =>
  Object.keys(days)
    .filter((day) => days[day])
    .sort();

export const END_DATE_TYPES = [
  { id: '3', name: '3 months' },
  { id: '6', name: '6 months' },
  { id: '0', name: 'No end date (endless)' },
  { id: 'custom', name: 'Custom date' },
] as const;

const MONTHS_AHEAD: Readonly<Record<string, number>> = { 3: 3, 6: 6, custom: 1 };

/** The end date that a choice stands for; empty for a series without end. */
export function getRepeatEnd(choice: string, today = new Date()): string {
  const months = MONTHS_AHEAD[choice];
  return months ? format(addMonths(today, months), DAY_PATTERN) : '';
}

/** Why the end date can't be taken; empty when it can. A saved series never gets shorter. */
export function endDateProblem(
  { repeat_end, repeat_unlimited }: Pick<Recurrence, 'repeat_end' | 'repeat_unlimited'>,
  savedEnd: string,
  today = format(new Date(), DAY_PATTERN),
): string {
  if (repeat_unlimited) return '';
  if (!repeat_end) return 'Select a recurring end date';
  if (repeat_end >= (savedEnd || today)) return '';
  if (!savedEnd) return "'Repeat Until' does not allow date in the past";
  const until = format(parse(savedEnd, DAY_PATTERN, new Date()), 'MMM dd, yyyy');
  return `New until date value should not be less than current until date value (${until})`;
}

/** The days of a month: 1st, 2nd, 3rd, … 31st. */
export const MONTH_DAYS = Array.from({ length: 31 }, (_, index) => {
  const day = index + 1;
  const ending = { 1: 'st', 2: 'nd', 3: 'rd' }[Math.floor(day / 10) === 1 ? 0 : day % 10] ?? 'th';
  return { id: String(day), name: `${day}${ending}` };
});
