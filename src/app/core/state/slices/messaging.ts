import { Message } from '../../models/messaging/message';
import { itemState } from '../item-state';
import { listState } from '../list-state';

/** Messages, e-mails and SMS are numbered separately, and a short page need not be the last. */
const mailbox = () =>
  listState<Message>({
    timeRefresh: 0,
    endsOnEmptyPage: true,
    keyOf: ({ is_sms, source_table, message_id }) => `${is_sms ? Message.SMS_TYPE : source_table} ${message_id}`,
  });

export class MessagingState {
  inbox = mailbox();
  sent = mailbox();
  activeTab: string = Message.INBOX_TYPE;
  filterId: string | null = null;
  /** How many messages are unread. */
  unread = itemState({ setting: 0 });
}
