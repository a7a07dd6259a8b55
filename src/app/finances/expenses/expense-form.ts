/*
 * Holds the logic of the expense editor apart from any component: `formOf` turns an expense into
 * form fields, `switchedOn` fills the repeat fields, `EXPENSE_RULES` checks them and `bodyOf`
 * builds the request. Whether the form has an id decides much of it, because the repeat rule can
 * be set only while an expense is new. Days left undefined are derived from the date at the moment
 * of use, so they follow it when it changes.
 */
import { addDays, getISODay } from 'date-fns';
import { businessNow } from '#core/format/business-time';
import { formatDate, isPast, parseDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Amount, roundMoney, toCents } from '#core/format/money';
import { Expense } from '#core/models/payments/expense';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { Rule } from '#core/ui/form/rules';
import { ExpenseBody } from '../data/expenses.service';

const { WEEKLY_TYPE, FORTNIGHTLY_TYPE } = RecurringPeriod;

export interface ExpenseForm {
  id: string | undefined;
  date: string;
  trainer_id: string;
  category_id: string;
  amount: Amount;
  supplier: string | undefined;
  description: string;
  is_recurring: boolean;
  repeatype: string;
  /** The day of the month; until one is chosen, that of the date. */
  repeat_on: string | undefined;
  /** In the order in which they were ticked; Monday is 1. Until then that of the date. */
  weekdays: readonly number[] | undefined;
  end_date: string;
  is_unlimited_expense: boolean;
  frequency: string;
}

export const hasWeekdays = ({ repeatype }: ExpenseForm) => repeatype === WEEKLY_TYPE || repeatype === FORTNIGHTLY_TYPE;

/**
 * Only undefined falls back to the date, so a list from which every day was unticked stays empty.
 * For 2026-03-01, a Sunday, the fallback is [7].
 */
export const weekdaysOf = ({ weekdays, date }: ExpenseForm): readonly number[] =>
  weekdays ?? (date ? [getISODay(parseDate(date))] : []);

/**
 * An empty string is kept as it is; only undefined takes the day from the date, such as "1" for
 * 2026-03-01.
 */
export const monthDayOf = ({ repeat_on, date }: ExpenseForm): string =>
  repeat_on ?? (date ? String(parseDate(date).getDate()) : '');

/**
 * A new expense starts today with its repeat days undefined, so they follow the date. An existing
 * one gets what is stored, or an empty value, and a missing day is then not made up from its date.
 */
export function formOf(expense = new Expense()): ExpenseForm {
  const { id, amount, supplier, description } = expense;
  const date = id ? toDay(expense.date) : formatDate();
  return {
    ...{ id, date, amount, supplier, description },
    trainer_id: expense.trainer_id ?? '',
    category_id: expense.category_id ?? '',
    is_recurring: expense.isRecurring,
    repeatype: expense.repeatype ?? '',
    repeat_on: id ? (expense.repeat_on ?? '') : undefined,
    weekdays: id ? expense.repeatDays.map(({ value }) => value) : undefined,
    end_date: toDay(expense.end_date) || (expense.isRecurring ? formatDate() : ''),
    is_unlimited_expense: !!id && !expense.repeat_end,
    frequency: expense.frequency ?? '',
  };
}

/**
 * Returns only the fields to merge into the form when repeating is turned on. Values already
 * present survive; blanks become weekly, today and "1".
 */
export function switchedOn({ repeatype, end_date, frequency }: ExpenseForm): Partial<ExpenseForm> {
  return { repeatype: repeatype || WEEKLY_TYPE, end_date: end_date || formatDate(), frequency: frequency || '1' };
}

// The repeat fields are checked only where they can be edited.
const isNewSeries = ({ id, is_recurring }: ExpenseForm) => !id && is_recurring;
/**
 * An unlimited series needs no end, so both rules on `end_date` are skipped for it.
 */
const hasEnd = (form: ExpenseForm) => isNewSeries(form) && !form.is_unlimited_expense;

export const EXPENSE_RULES: readonly Rule<ExpenseForm>[] = [
  { field: 'date', isBroken: ({ date }) => !date, message: 'Please input expense date' },
  { field: 'amount', isBroken: ({ amount }) => !toCents(amount), message: 'Please input expense amount' },
  { field: 'category_id', isBroken: ({ category_id }) => !category_id, message: 'Please select expense category' },
  {
    field: 'repeatype',
    isBroken: (form) => isNewSeries(form) && !form.repeatype,
    message: 'Please select recurring expense repeat type',
  },
  {
    field: 'frequency',
    // Accepts whole numbers from 1, with leading zeros or outer spaces, such as "4" or " 03 ";
    // "0", "1.5" and an empty text are refused.
    isBroken: (form) => isNewSeries(form) && !/^0*[1-9]\d*$/.test(form.frequency.trim()),
    message: 'Please input recurring expense frequency',
  },
  {
    field: 'end_date',
    isBroken: (form) => hasEnd(form) && !form.end_date,
    message: 'Please input recurring expense repeat until date',
  },
  {
    field: 'end_date',
    // An empty date is left to the rule before this one, which keeps `parseDate` from being given
    // an empty text.
    isBroken: (form) => hasEnd(form) && !!form.end_date && isPast(parseDate(form.end_date)),
    message: 'Repeat until date is not in the past',
  },
];

/** The repeat rule of an existing series is never changed. The server knows no fortnights. */
export function bodyOf(form: ExpenseForm): ExpenseBody {
  const { id, date, category_id, supplier, description } = form;
  const weekdays = weekdaysOf(form);
  const amount = roundMoney(form.amount);
  // Fortnights are sent as weeks with twice the frequency: every 3 fortnights becomes weekly with
  // 6. Both halves of the conversion must change together, or the series would run at the wrong
  // pace.
  const isFortnightly = form.repeatype === FORTNIGHTLY_TYPE;
  const repeatype = isFortnightly ? WEEKLY_TYPE : form.repeatype || undefined;
  const details = { date, trainer_id: form.trainer_id || null, category_id, amount, supplier, description };
  // Leaves before any of the repeat fields are added, so for an existing expense only `repeatype`
  // of them is sent.
  if (id) return { id, ...details, repeatype };
  // Shared by single expenses and series. `repeat_end` is tomorrow by the business's clock,
  // whatever the date of the expense.
  const single = {
    ...details,
    is_upcoming: false,
    repeat_on: monthDayOf(form),
    repeat_end: formatDate(addDays(businessNow(), 1)),
  };
  // For a new series, weekdays are sent only with a weekly or fortnightly type and when at least
  // one is set; otherwise `repeat_days` is undefined.
  if (!form.is_recurring) return single;
  return {
    ...single,
    'is-recurring': true,
    repeatype,
    frequency: isFortnightly ? 2 * Number(form.frequency) : form.frequency.trim(),
    repeat_days: hasWeekdays(form) && weekdays.length ? weekdays : undefined,
    end_date: form.end_date || formatDate(),
    is_unlimited_expense: form.is_unlimited_expense,
  };
}
