/*
 * Yields an empty set of tables, whatever `_table` is.
 */
import type { NewTable } from './table';

export const storeTables = (_table: NewTable) => ({});
