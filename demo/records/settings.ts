/*
 * Describes a push notification setting, linked to a login, and makes the table for it.
 */
import type { Flag, NewTable, Row } from './table';

export interface PushSettingRecord extends Row {
  login_id: string;
  allow_push_notify: Flag;
  /** Minutes. */
  time_before_event: number;
}

export const settingsTables = (table: NewTable) => ({
  push_settings: table<PushSettingRecord>(),
});
