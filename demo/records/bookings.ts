import type { NewTable } from './table';

export const bookingTables = (_table: NewTable) => ({});
