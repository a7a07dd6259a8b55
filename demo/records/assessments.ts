import type { NewTable } from './table';

export const assessmentTables = (_table: NewTable) => ({});
