import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { EventDisplay, isWaiting } from './event-display';

/** Where a client's tap leads: to the page about the event, or to a booking, for which the service is asked first. */
export function clientEntry(
  event: Event,
  { isOnList, isPast, isReachMaximumBooking }: EventDisplay,
  isClasses: boolean,
): 'info' | 'booking' | undefined {
  // At the daily booking limit a client can still leave a waiting list.
  if (isReachMaximumBooking && !isWaiting(event)) return undefined;
  return !event.class_enable_booking || isPast || (isOnList && !isClasses) ? 'info' : 'booking';
}

/** What follows when the service has said how the class may be booked. */
export function bookingStep(
  event: Event,
  isBooked: boolean,
  { class_details: details }: BookingInfo,
): 'options' | 'cancel' | 'join' | 'leave' | 'book' | undefined {
  if (isBooked) return 'cancel';
  const isSeries = event.is_class && event.repeat_type && event.repeat_type_value;
  const hasPlaces = event.class_max_number <= 0 || event.event_settings.class_left_spaces !== 0;
  if (isSeries && hasPlaces) return 'options';
  if (!details?.is_full_class) return 'book';
  if (details.disable_waiting_list) return undefined;
  if (isWaiting(event)) return 'leave';
  return details.waiting_list_join_enabled ? 'join' : 'book';
}
