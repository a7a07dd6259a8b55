import { BookingInfo } from '#core/models/calendar/booking-info';
import { ClientSettings } from '#core/models/settings/client-settings';
import { Event } from '#core/models/calendar/event';
import { whyNotCancelled } from '../data/cancel-rules';
import { EventDisplay, isWaiting } from './event-display';

/** The booking button and the note at the end of a class's row. The row itself handles the taps. */
export interface BookingArea {
  readonly button?: string;
  readonly look?: 'book' | 'booked' | 'join-waiting' | 'leave-waiting';
  readonly note: string;
  /** The button can't be used. */
  readonly isOff?: boolean;
  /** Why nothing can be done. Shown on a tap, which then does nothing else. */
  readonly hint?: string;
  /** Nothing follows a tap on the row. */
  readonly isClosed?: boolean;
}

const BOOK = { button: 'Book', look: 'book' } as const;
const BOOKED_OUT = 'Sorry, this class is already booked out';
const UNAVAILABLE = 'Sorry, this class is already unavailable for booking';

export function bookingArea(event: Event, display: EventDisplay, settings: ClientSettings): BookingArea {
  const { isBooked, isFull, isPast, isReachMaximumBooking, subTitle } = display;
  if (event.is_disallowed_to_took || event.cancelled || isPast) {
    const message = event.message_disallowed_to_took;
    return {
      ...(message ? { ...(!isFull && BOOK), note: subTitle } : { note: isPast ? 'Finished' : 'Unavailable' }),
      hint: message || (event.is_disallowed_to_took || event.cancelled ? UNAVAILABLE : BOOKED_OUT),
      isOff: true,
      isClosed: true,
    };
  }
  if (isBooked) {
    const hint = whyNotCancelled(event, settings);
    return { button: 'Booked In', look: 'booked', note: 'Cancel this booking', hint, isClosed: !!hint };
  }
  if (isFull) {
    if (isWaiting(event)) return { button: 'Leave Waiting List', look: 'leave-waiting', note: subTitle };
    return event.client_waiting_list.allowed
      ? { button: 'Join Waiting List', look: 'join-waiting', note: subTitle }
      : { note: subTitle, isClosed: true };
  }
  return settings.signup_class_pay_options === BookingInfo.DISALLOW_BOOKING
    ? { note: subTitle, isClosed: true }
    : { ...BOOK, note: subTitle, isOff: isReachMaximumBooking };
}
