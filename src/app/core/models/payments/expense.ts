/*
 * Turns a server expense into one that the screens can describe, either single or recurring. The
 * constructor copies the record, rewrites even numbers of weeks as fortnights, and then derives
 * repeatype, on which the weekly, fortnightly and monthly getters depend. Those getters in turn
 * decide whether repeat_on is read as weekdays or as a day of the month.
 */
import { formatDay } from '../../format/day';
import type { Amount } from '../../format/money';
import { ordinal } from './repeat';
import type { Trainer } from '../account/trainer';
import { take } from '../record';
import type { ExpensesCategory } from './expenses-category';
import { RecurringPeriod } from './recurring-period';

const { DAILY_TYPE, WEEKLY_TYPE, FORTNIGHTLY_TYPE, MONTHLY_TYPE, YEARLY_TYPE } = RecurringPeriod;

/** Money that the business spent once, or a recurring series of it. */
export class Expense {
  static readonly CODE = 'expenses';
  static readonly RepeatTypes = [
    { name: 'Daily', value: DAILY_TYPE, number: 1 },
    { name: 'Weekly', value: WEEKLY_TYPE, number: 7 },
    { name: 'Fortnightly', value: FORTNIGHTLY_TYPE, number: 14 },
    { name: 'Monthly', value: MONTHLY_TYPE, number: 30 },
    { name: 'Yearly', value: YEARLY_TYPE, number: 365 },
  ] as const;
  /**
   * Static fields are set from top to bottom, and this refers to the class, so RepeatTypes has to
   * stay above this line.
   */
  static readonly RepeatTypeNames: Readonly<Record<string, string>> = Object.fromEntries(
    this.RepeatTypes.map(({ value, number }) => [value, RecurringPeriod.REPEAT_TITLES[number]!]),
  );
  /**
   * Object.entries gives the keys as texts; they become numbers because repeatDays compares them
   * strictly.
   */
  static readonly RepeatDays = Object.entries(RecurringPeriod.WEEKDAYS_COL_FULL).map(([value, name]) => ({
    name,
    value: Number(value),
  }));

  declare id?: string;
  declare date: string;
  declare trainer_id?: string | null;
  declare category_id?: string;
  declare amount: Amount;
  declare supplier?: string;
  description = '';
  /** The period in days; empty for a single expense. */
  declare repeat_type?: string | number;
  declare frequency?: string;
  /** Weekdays joined by commas (Monday is 1), or the day of the month. */
  declare repeat_on?: string;
  /** Empty for a series without end. */
  declare repeat_end?: string;
  declare end_date?: string;
  declare repeatype?: string;
  is_upcoming = false;
  declare category?: ExpensesCategory;
  declare trainer?: Trainer;

  constructor(record?: object | null) {
    take(this, record);
    // The server has no fortnightly period: they are saved as twice as many weeks.
    const weeks = parseInt(this.frequency ?? '', 10);
    // A repeat_type of '7' with a frequency of '4' becomes '14' with '2', while '3' stays weekly.
    // A missing frequency gives NaN, which fails the test. A copy already holds '14', so it is not
    // halved again.
    if (String(this.repeat_type) === '7' && weeks % 2 === 0) {
      this.repeat_type = '14';
      this.frequency = String(weeks / 2);
    }
    // Has to follow the change above, since repeatType looks up repeat_type. It is set only here:
    // a later edit of repeat_type alone does not reach isWeekly and its siblings.
    this.repeatype = this.repeatType?.value;
    this.end_date = this.repeat_end;
  }

  get isRecurring(): boolean {
    return !!this.repeat_type;
  }

  get isWeekly(): boolean {
    return this.repeatype === WEEKLY_TYPE;
  }

  get isFortnightly(): boolean {
    return this.repeatype === FORTNIGHTLY_TYPE;
  }

  get isMonthly(): boolean {
    return this.repeatype === MONTHLY_TYPE;
  }

  get repeatType() {
    return Expense.RepeatTypes.find(({ number }) => number === Number(this.repeat_type));
  }

  get repeatDays() {
    const days = this.isWeekly || this.isFortnightly ? String(this.repeat_on).split(',') : [];
    // A day that matches nothing yields an empty list, which flatMap drops. A missing repeat_on
    // becomes the text 'undefined' and so gives no days.
    return days.flatMap((day) => Expense.RepeatDays.find(({ value }) => value === Number(day)) ?? []);
  }

  get repeatOnFormated(): string {
    if (this.isMonthly && this.repeat_on) return ordinal(Number(this.repeat_on));
    return this.repeatDays.map(({ name }) => name).join(', ');
  }

  get dateFormated(): string {
    return this.formatDate('date', 'dd MMM yyyy');
  }

  formatDate(field: 'date' | 'end_date' = 'date', pattern = 'dd/MM/yyyy'): string {
    return formatDay(this[field], pattern);
  }
}
