import type { NewTable } from './table';

export const trainingTables = (_table: NewTable) => ({});
