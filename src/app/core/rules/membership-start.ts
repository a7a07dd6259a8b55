import {
  addDays,
  addMonths,
  format,
  getDaysInMonth,
  getDaysInYear,
  isValid,
  isWeekend,
  nextMonday,
  setDate,
} from 'date-fns';
import { businessNow } from '../format/business-time';
import { isSet } from '../format/checks';
import { DAY_PATTERN } from '../format/dates';
import { toDay } from '../format/day';

export const MEMBERSHIP_ENFORCE_START_DATE_TYPE = {
  CUSTOM: 'custom',
  DAY_OF_WEEK: 'day_of_week',
  DAY_OF_MONTH: 'day_of_month',
  SPECIFIC_DATE: 'specific_date',
} as const;
const { CUSTOM, DAY_OF_WEEK, DAY_OF_MONTH, SPECIFIC_DATE } = MEMBERSHIP_ENFORCE_START_DATE_TYPE;

export const ANY_DATE = 'any_date';
export const membershipEnforceStartCustomType = { value: CUSTOM, title: '1-365 days from the date (customisable)' };

/** The rule as the server stores it, for the business and for a membership template alike. */
export interface StoredStartRule {
  /** Empty, "any_date", a kind, a weekday key, or a number of days. */
  readonly membership_enforce_start_date?: string | number | null;
  readonly membership_enforce_fixed_start_date?: string | null;
  readonly membership_enforce_day_of_month?: string | number | null;
}

/** The rule as a form edits it: always a kind, with a value for every detail control. */
export interface StartRuleForm {
  membership_enforce_start_date: string;
  membership_enforce_fixed_start_date: string;
  membership_enforce_day_of_month: string;
  membership_enforce_day_of_week: string;
  membership_enforce_fixed_start_date_custom: string;
}

/** `membership_enforce_start_date_array` of the client-area settings. The hidden entries are the weekdays. */
export type StartRuleList = Readonly<Record<string, { readonly title: string; readonly is_hide?: unknown }>>;

/** What the selects of the kind and of the weekday offer. */
export function startRuleChoices(list: StartRuleList | null | undefined) {
  const entries = Object.entries(list ?? {}).map(([value, entry]) => ({ ...entry, value }));
  return {
    membershipEnforceStartDateTypes: [
      ...entries.filter(({ is_hide }) => !isSet(is_hide)),
      membershipEnforceStartCustomType,
    ],
    weekDays: entries.filter(({ is_hide }) => isSet(is_hide)),
  };
}

/** Stored form to edited form. No rule reads as "any_date". */
export function detectMembershipEnforceStartDate(
  stored: StoredStartRule,
  list: StartRuleList | null | undefined,
  today = businessNow(),
): StartRuleForm {
  const rule = String(stored.membership_enforce_start_date || ANY_DATE);
  const { weekDays } = startRuleChoices(list);
  const isWeekday = weekDays.some(({ value }) => value === rule);
  // A kind that the list lacks stays as it is, so that saving does not turn it into a number of days.
  const isDays = !list?.[rule] && /^\d+$/.test(rule);
  return {
    membership_enforce_start_date: isWeekday ? DAY_OF_WEEK : isDays ? CUSTOM : rule,
    membership_enforce_fixed_start_date: stored.membership_enforce_fixed_start_date || format(today, DAY_PATTERN),
    membership_enforce_day_of_month: String(stored.membership_enforce_day_of_month || 1),
    membership_enforce_day_of_week: isWeekday ? rule : (weekDays[0]?.value ?? ''),
    membership_enforce_fixed_start_date_custom: isDays ? rule : '1',
  };
}

/** Edited form to the four keys of a save. */
export function startRulePayload(form: StartRuleForm) {
  const { membership_enforce_start_date: kind, membership_enforce_fixed_start_date_custom: days } = form;
  const { membership_enforce_fixed_start_date, membership_enforce_day_of_month, membership_enforce_day_of_week } = form;
  return {
    membership_enforce_start_date:
      kind === CUSTOM ? days : kind === DAY_OF_WEEK ? membership_enforce_day_of_week : kind,
    membership_enforce_fixed_start_date,
    membership_enforce_day_of_month,
    membership_enforce_day_of_week,
  };
}

const countTo = (length: number) => Array.from({ length }, (_, index) => String(index + 1));
export const generateDaysInTheYear = (today = businessNow()) => countTo(getDaysInYear(today));
export const generateDaysInTheMonth = (today = businessNow()) => countTo(getDaysInMonth(today));

/** The day on which a membership bought today starts, as "yyyy-MM-dd". */
export function renderStartDate(stored: StoredStartRule, today = businessNow()): string {
  const todayText = format(today, DAY_PATTERN);
  if (stored.membership_enforce_start_date === SPECIFIC_DATE) {
    const fixed = toDay(stored.membership_enforce_fixed_start_date);
    return fixed > todayText ? fixed : todayText;
  }
  const start = startDate(stored, today);
  return isValid(start) ? format(start, DAY_PATTERN) : todayText;
}

const WEEKDAY_KEYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];

function startDate(stored: StoredStartRule, today: Date): Date {
  const rule = String(stored.membership_enforce_start_date ?? '');
  const tomorrow = addDays(today, 1);
  if (rule === 'nextday') return tomorrow;
  if (rule === 'next_business_day') return isWeekend(tomorrow) ? nextMonday(today) : tomorrow;
  if (WEEKDAY_KEYS.includes(rule)) return addDays(today, (WEEKDAY_KEYS.indexOf(rule) - today.getDay() + 7) % 7);
  if (rule !== DAY_OF_MONTH) return addDays(today, Number(rule) || 0);

  const day = Number(stored.membership_enforce_day_of_month);
  if (!(day >= 1)) return today;
  const month = today.getDate() <= day ? today : addMonths(today, 1);
  // In a month without that day, its last one.
  return setDate(month, Math.min(day, getDaysInMonth(month)));
}
