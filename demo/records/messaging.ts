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
  /** Without it the body is plain text. */
  is_html?: Flag;
  /** The session request that this message answers. */
  request_id?: string;
  attachment?: { name: string; address: string };
}

/** A client's own reminder intervals by their key: hours, or "" for never. A missing key means the business's default. */
export interface ClientRemindersRecord extends Row {
  client_id: string;
  hours: Readonly<Record<string, string>>;
}

/** A conversation of two at the chat provider's stand-in. */
export interface ChatRecord extends Row {
  user_ids: readonly string[];
  custom: Readonly<Record<string, string>>;
  messages: { sender_id: string; text: string; time: string; is_read: Flag }[];
}

export const messagingTables = (table: NewTable) => ({
  messages: table<MessageRecord>(),
  client_reminders: table<ClientRemindersRecord>(),
  chats: table<ChatRecord>(),
});
