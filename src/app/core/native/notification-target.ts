import { toBoolean } from '../models/value-parsers';

/** The data payload of a push notification. */
export interface PushData {
  readonly event_id?: string | number;
  readonly is_chat?: unknown;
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
  if (toBoolean(data?.is_chat) || toBoolean(data?.talkjs)) return { page: isClient ? '/client-chat' : '/chat' };
  return undefined;
}
