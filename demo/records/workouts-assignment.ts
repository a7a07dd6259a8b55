import type { NewTable } from './table';

export const workoutAssignmentTables = (_table: NewTable) => ({});
