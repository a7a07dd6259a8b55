import type { NewTable, Row } from './table';

export interface ExpenseCategoryRecord extends Row {
  name: string;
}

/** One booked expense, or with a `repeat_type` the series from which they are booked as their days come. */
export interface ExpenseRecord extends Row {
  date: string;
  trainer_id: string;
  category_id: string;
  amount: string;
  supplier: string;
  description: string;
  /** "1", "7", "30" or "365"; "" for a booked expense. */
  repeat_type: string;
  frequency: string;
  /** Weekdays joined by commas, or the day of the month. */
  repeat_on: string;
  /** "" for a series without end. */
  repeat_end: string;
  /** The last day for which the series has been booked. */
  booked_until: string;
}

export const SINGLE = { repeat_type: '', frequency: '', repeat_on: '', repeat_end: '', booked_until: '' };

export const expenseTables = (table: NewTable) => ({
  expense_categories: table<ExpenseCategoryRecord>(),
  expenses: table<ExpenseRecord>(),
});
