import type { NewTable } from './table';

export const expenseTables = (_table: NewTable) => ({});
