/*
 * Yields an empty object, so no tables come from here.
 */
import type { NewTable } from './table';

export const clientProfileTables = (_table: NewTable) => ({});
