import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import { EventClientRecord, EventRecord, newBooking } from '../../records/calendar';
import type { Db } from '../../records/db';
import { newPayment } from '../../records/finances';
import type { ClientRecord } from '../../records/people';
import { meansAtHand, meansChosen, offerOf, termsFor } from './booking-terms';
import { cancellationDeadline, whyClosed } from './booking-times';
import {
  bookingOf,
  eventOf,
  hasCancelled,
  isLateCancelled,
  isWaiting,
  overlaps,
  placesLeft,
  waitingFor,
} from '../calendar/events';
import { eventTitle, tellClient } from '../messaging/notices';
import { FREE, isSettled, priceOf, reverse, settle } from '../payments/settlement';
import { escape, flag } from '../texts';

export const FULL = 'Sorry, this class is already booked out';

/** Puts a client on an event; whoever waited for a place waits no longer. */
export function addBooking(
  db: Db,
  event: EventRecord,
  client_id: string,
  details: Partial<EventClientRecord> = {},
): EventClientRecord {
  db.waiting_list.remove({ event_id: event.id, client_id });
  return db.event_clients.add({ ...newBooking(), event_id: event.id, client_id, ...details });
}

/** Whoever has cancelled stays on the list, so the class gets a place more. */
export function setAttendance(
  event: EventRecord,
  booking: EventClientRecord,
  attendance: EventClientRecord['checkin_attendance'],
): void {
  const change = Number(attendance === 'cancelled') - Number(hasCancelled(booking));
  if (event.class_max_number >= 0) event.class_max_number += change;
  booking.checkin_attendance = attendance;
}

/** Takes a client off an event. What the place cost goes back, unless it is to be kept. */
export function removeBooking(db: Db, booking: EventClientRecord, isCostKept = false): void {
  const event = db.events.get(booking.event_id);
  if (event && hasCancelled(booking) && event.class_max_number > 0) event.class_max_number--;
  if (isCostKept && isSettled(db, booking)) {
    booking.has_left = 1;
    return;
  }
  reverse(db, booking);
  db.event_clients.remove({ id: booking.id });
}

/** A client books a class: every rule is checked before any money is taken. */
export function bookClass(
  db: Db,
  clock: Clock,
  client: ClientRecord,
  event: EventRecord,
  choice: Readonly<Record<string, unknown>>,
): void {
  checkClass(db, clock, client, event);
  const late = bookingOf(db, event.id, client.id);
  if (late) return restoreClass(db, event, late);
  if (!flag(choice.force_book)) checkDouble(db, client, event);
  const offer = offerOf(event);
  const means = meansChosen(db, client, offer, termsFor(db, client, offer), choice);
  settle(db, clock, addBooking(db, event, client.id, { booked_by_client: 1 }), means);
  tellClient(db, clock, client, 'Class booked', event);
}

export function checkClass(db: Db, clock: Clock, client: ClientRecord, event: EventRecord): void {
  const settings = db.businesses.get(client.business_id)!.client_area_settings;
  const isOffered = event.is_class && event.class_enable_booking && settings.enable_class_booking;
  if (!isOffered || settings.signup_class_pay_options === 'disallow_bookings') {
    throw new Refusal('Booking is not allowed. Please contact your trainer');
  }
  const booking = bookingOf(db, event.id, client.id);
  if (booking && !isLateCancelled(booking)) throw new Refusal('You have booked this class already');
  const closed = whyClosed(db, clock, settings, event, client.id);
  if (closed) throw new Refusal(closed);
  if (!settings.book_multiple_classes && doubleOf(db, client.id, event)?.is_class) {
    throw new Refusal('You have booked another class at this time');
  }
  if (!placesLeft(db, event)) throw new Refusal(FULL);
}

/** A client who cancelled too late has paid already, and books again for free. */
export const priceFor = (db: Db, client: ClientRecord, event: EventRecord): string =>
  bookingOf(db, event.id, client.id) ? '0.00' : priceOf(event);

/**
 * Books classes that are paid for at once; without a payment's type, from funds in credit. A payment for several belongs
 * to none of them, so that it stays when one is reversed.
 */
export function bookTogether(
  db: Db,
  clock: Clock,
  client: ClientRecord,
  ids: readonly string[],
  amount: string,
  type: string | undefined,
): void {
  const events = ids.map((id) => eventOf(db, id));
  for (const event of events) checkClass(db, clock, client, event);
  const bookings = events.flatMap((event) => {
    const late = bookingOf(db, event.id, client.id);
    if (late) return restoreClass(db, event, late) ?? [];
    const booking = addBooking(db, event, client.id, { booked_by_client: 1 });
    settle(db, clock, booking, { by: type ? 'payment' : 'incredit', amount: priceOf(event) });
    tellClient(db, clock, client, 'Class booked', event);
    return booking;
  });
  const for_id = bookings.length === 1 ? bookings[0]!.id : '';
  if (type) db.payments.add({ ...newPayment(clock.time()), client_id: client.id, amount, type, for_id });
}

/** The other booking of the client at the same time, if there is one. */
export function doubleOf(db: Db, client_id: string, event: Pick<EventRecord, 'date' | 'duration'>) {
  return db.event_clients
    .where({ client_id, has_left: 0 })
    .filter((booking) => !isLateCancelled(booking))
    .flatMap(({ event_id }) => db.events.get(event_id) ?? [])
    .find((other) => !other.cancelled && overlaps(other, event));
}

function checkDouble(db: Db, client: ClientRecord, event: EventRecord): void {
  const other = doubleOf(db, client.id, event);
  if (!other) return;
  const title = `<b>${escape(eventTitle(other))}</b>`;
  const doubleevent_message = `You have booked ${title} at the same time. Do you want to book this class too?`;
  throw new Refusal('You have another booking at this time', { doubleevent: true, doubleevent_message });
}

/** In time, the booking and its cost are removed; too late, the client pays and the place is offered again. */
export function cancelClass(db: Db, clock: Clock, client: ClientRecord, event: EventRecord): void {
  const settings = db.businesses.get(client.business_id)!.client_area_settings;
  const booking = bookingOf(db, event.id, client.id);
  if (!booking || isLateCancelled(booking)) throw new Refusal('You have not booked this class');
  if (event.date <= clock.time()) throw new Refusal('This class has already started');
  if (clock.time() <= cancellationDeadline(event)) removeBooking(db, booking);
  else if (!settings.enable_cancel_within_cancellation_period) throw new Refusal('It is too late to cancel this class');
  else {
    setAttendance(event, booking, 'cancelled');
    booking.cancelled_outside_allowed_time_date = clock.time();
  }
  tellClient(db, clock, client, 'Class booking cancelled', event);
  offerPlaces(db, clock, event);
}

/** Takes back a late cancellation, whose cost was never given back. */
export function restoreClass(db: Db, event: EventRecord, booking: EventClientRecord): void {
  if (!isLateCancelled(booking)) throw new Refusal('This booking is not cancelled');
  if (!placesLeft(db, event)) throw new Refusal(FULL);
  setAttendance(event, booking, '');
  booking.cancelled_outside_allowed_time_date = '';
}

/** Free places go to those who wait, in order. Where nothing pays for one, the entry fails and the next is tried. */
export function offerPlaces(db: Db, clock: Clock, event: EventRecord): void {
  if (event.cancelled || event.date <= clock.time()) return;
  for (const entry of waitingFor(db, event)) {
    if (!placesLeft(db, event)) return;
    const client = db.clients.get(entry.client_id)!;
    const late = bookingOf(db, event.id, client.id);
    const means = late ? FREE : meansAtHand(db, client, offerOf(event));
    if (!means) {
      entry.failed = 1;
      continue;
    }
    if (late) restoreClass(db, event, late);
    else settle(db, clock, addBooking(db, event, client.id, { booked_by_client: 1 }), means);
    db.waiting_list.remove({ id: entry.id });
    tellClient(db, clock, client, 'You have moved up from the waiting list', event);
  }
}

export function joinWaitingList(db: Db, event: EventRecord, client_id: string): void {
  const booking = bookingOf(db, event.id, client_id);
  const isBooked = booking && !isLateCancelled(booking);
  if (isBooked || isWaiting(db, event, client_id))
    throw new Refusal('This client is on the list of this class already');
  // Replaces the entry of a client who could not be moved up.
  db.waiting_list.remove({ event_id: event.id, client_id });
  const position = (waitingFor(db, event).at(-1)?.position ?? 0) + 1;
  db.waiting_list.add({ event_id: event.id, client_id, position, failed: 0 });
}
