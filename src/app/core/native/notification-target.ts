import { isSet } from '../format/checks';

/** The data payload of a push notification. */
export interface PushData {
  readonly event_id?: string | number;
  readonly is_chat?: unknown;
  /** The chat service describes the message here, as a record or its JSON text. */
  readonly talkjs?: unknown;
}

export interface NotificationTarget {
  readonly page: '/tabs/bookings/my-booking' | '/tabs/dashboard/upcoming' | '/client-chat' | '/chat';
  /** The page opens this event. */
  readonly eventId?: string;
}

export function notificationTarget(data: PushData | undefined, isClient: boolean): NotificationTarget | undefined {
  if (data?.event_id) {
    return {
      page: isClient ? '/tabs/bookings/my-booking' : '/tabs/dashboard/upcoming',
      eventId: String(data.event_id),
    };
  }
  if (isSet(data?.is_chat) || isSet(data?.talkjs)) return { page: isClient ? '/client-chat' : '/chat' };
  return undefined;
}
