import type { NewTable, Row } from './table';

export interface ExpenseCategoryRecord extends Row {
  name: string;
}

export const expenseTables = (table: NewTable) => ({
  expense_categories: table<ExpenseCategoryRecord>(),
});
