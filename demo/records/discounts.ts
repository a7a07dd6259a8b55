import type { NewTable } from './table';

export const discountTables = (_table: NewTable) => ({});
