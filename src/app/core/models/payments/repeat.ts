/*
 * Supplies the choices for a repeating series: types, weekdays, days of a month and end dates. The
 * lists are built once, when the module loads, while `getRepeatEnd` reads the business's current
 * time on a call without a start.
 */
import { addMonths, format } from 'date-fns';
import { businessNow } from '../../format/business-time';
import { DAY_PATTERN } from '../../format/dates';
import { adjustWord, Letter } from '../../format/letter';
import { RecurringPeriod } from './recurring-period';

const { DAILY_TYPE, WEEKLY_TYPE, FORTNIGHTLY_TYPE, MONTHLY_TYPE, YEARLY_TYPE } = RecurringPeriod;

export const REPEAT_TYPES = ([DAILY_TYPE, WEEKLY_TYPE, FORTNIGHTLY_TYPE, MONTHLY_TYPE, YEARLY_TYPE] as const).map(
  (id) => ({
    id,
    name: adjustWord(id, Letter.CAPITAL_FIRT_LETTER),
  }),
);

/** False for "Fortnightly", which already says how often. */
export const hasFrequency = (type: unknown): boolean =>
  type !== FORTNIGHTLY_TYPE && REPEAT_TYPES.some(({ id }) => id === type);

export const WEEKDAYS = Object.entries(RecurringPeriod.WEEK_COLS).map(([id, name]) => ({ id, name }));
export const LONG_WEEKDAYS = Object.entries(RecurringPeriod.WEEK_COLS_LONG).map(([id, name]) => ({ id, name }));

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

/**
 * '0' has no entry, which is what makes its end date empty. 'custom' starts one month ahead.
 */
const MONTHS_AHEAD: Readonly<Record<string, number>> = { 3: 3, 6: 6, custom: 1 };

/** The end date that a choice stands for; empty for a series without end. */
export function getRepeatEnd(choice: string, start = businessNow()): string {
  const months = MONTHS_AHEAD[choice];
  // `addMonths` stops at the last day of a shorter month: 31 January 2024 and one month give 29
  // February.
  return months ? format(addMonths(start, months), DAY_PATTERN) : '';
}

/** 1st, 2nd, 3rd, 4th, … 11th, … 21st. */
export function ordinal(day: number): string {
  // For 12 the tens digit is 1, so key 0 is looked up, finds nothing and leaves 'th'; 22 looks up
  // 2 and gets 'nd'.
  const ending = { 1: 'st', 2: 'nd', 3: 'rd' }[Math.floor(day / 10) === 1 ? 0 : day % 10] ?? 'th';
  return `${day}${ending}`;
}

export const MONTH_DAYS = Array.from({ length: 31 }, (_, index) => ({
  id: String(index + 1),
  name: ordinal(index + 1),
}));
