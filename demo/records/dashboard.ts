import type { Flag, NewTable, Row } from './table';

export interface ReminderRecord extends Row {
  trainer_id: string;
  /** "" for one that is about no client. */
  client_id: string;
  date: string;
  description: string;
  is_starred: Flag;
}

export const dashboardTables = (table: NewTable) => ({ reminders: table<ReminderRecord>() });
