/*
 * Contributes no tables: the result is an empty object.
 */
import type { NewTable } from './table';

export const clientAreaTables = (_table: NewTable) => ({});
