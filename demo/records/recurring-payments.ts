import type { NewTable } from './table';

export const recurringPaymentTables = (_table: NewTable) => ({});
