import type { NewTable } from './table';

export const nutritionTables = (_table: NewTable) => ({});
