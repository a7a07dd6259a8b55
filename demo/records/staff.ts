/*
 * Contributes no tables: the factory ignores its argument and returns an empty object.
 */
import type { NewTable } from './table';

export const staffTables = (_table: NewTable) => ({});
