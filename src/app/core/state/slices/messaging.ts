import { Message } from '../../models/messaging/message';
import { StorageKeys } from '../../storage/storage-keys';
import { listState } from '../list-state';

export class MessagingState {
  inbox = listState();
  sent = listState();
  activeTab: string = Message.INBOX_TYPE;
  filterId: string | null = null;
  unread = 0;
  lastestUpdateUnread = 0;
  timeUnreadRefresh: number = StorageKeys.TIME_REFRESH_5MINS;
}
