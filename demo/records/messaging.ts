import type { Flag, NewTable, Row } from './table';

export interface MessageRecord extends Row {
  kind: 'message' | 'email' | 'sms';
  from: 'trainer' | 'client';
  trainer_id: string;
  client_id: string;
  subject: string;
  body: string;
  time: string;
  is_read: Flag;
  sending_status: string;
  hidden_from_trainer: Flag;
  hidden_from_client: Flag;
}

export const messagingTables = (table: NewTable) => ({
  messages: table<MessageRecord>(),
});
