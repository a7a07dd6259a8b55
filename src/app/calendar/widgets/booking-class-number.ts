import { Pipe, PipeTransform } from '@angular/core';
import { Event } from '#core/models/calendar/event';

/** How many of the classes a client has booked. One that was cancelled too late does not count. */
export const bookingClassNumber = (events: readonly Event[] = []): number =>
  events.filter((event) => event.is_booked && !event.cancelled_outside_allowed_time_date).length;

@Pipe({ name: 'bookingClassNumber' })
/** @public */
export class BookingClassNumberPipe implements PipeTransform {
  readonly transform = bookingClassNumber;
}
