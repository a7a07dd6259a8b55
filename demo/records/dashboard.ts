import type { NewTable } from './table';

export const dashboardTables = (_table: NewTable) => ({});
