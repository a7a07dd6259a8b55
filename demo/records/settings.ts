import type { NewTable } from './table';

export const settingsTables = (_table: NewTable) => ({});
