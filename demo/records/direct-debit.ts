import type { NewTable } from './table';

export const directDebitTables = (_table: NewTable) => ({});
