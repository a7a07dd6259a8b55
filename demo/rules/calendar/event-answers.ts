/*
 * Shapes event records into the objects that the app receives, in one form for staff and another
 * for clients. eventAnswers groups bookings, waiting entries and charges once and hands these maps
 * to each event's answer, so that a long list does not search the tables again for them. Both
 * forms build on commonAnswer and bookingAnswer; the client's form then drops staff fields and
 * cuts other people's bookings down to their client id.
 */
import type { ByClient, ByTrainer } from '../../engine/action';
import type { EventClientRecord, EventRecord, WaitingRecord } from '../../records/calendar';
import { PAY_RATES } from '../../records/calendar';
import type { Db } from '../../records/db';
import type { ChargeRecord } from '../../records/finances';
import { whyClosed } from '../bookings/booking-times';
import { endOf, hasCancelled, hasRight, isLateCancelled, isLocked, isReconciled } from './events';
import { usableHoldings } from '../services/holdings';
import { fromCents, sum } from '../payments/money';
import { fullName } from '../accounts/people';

/** What belongs to the events, gathered once for a whole list. */
interface Belongings {
  readonly bookings: ReadonlyMap<string, readonly EventClientRecord[]>;
  readonly waiting: ReadonlyMap<string, readonly WaitingRecord[]>;
  /**
   * Keyed by what a charge is for, which bookingAnswer looks up by the id of a booking, not of an
   * event.
   */
  readonly charges: ReadonlyMap<string, readonly ChargeRecord[]>;
}

/**
 * Bookings that were left and waiting entries that failed are dropped here, so the counts and
 * lists below need no test for them. An event without rows has no entry, hence the fallbacks to an
 * empty list.
 */
const belongings = (db: Db): Belongings => ({
  bookings: Map.groupBy(db.event_clients.where({ has_left: 0 }), ({ event_id }) => event_id),
  waiting: Map.groupBy(db.waiting_list.where({ failed: 0 }), ({ event_id }) => event_id),
  charges: Map.groupBy(db.charges.all(), ({ for_id }) => for_id),
});

/** Events as the app lists them, keyed by id: for the staff with everybody on them, for a client with its own part. */
export function eventAnswers(call: ByTrainer | ByClient, events: readonly EventRecord[]) {
  const all = belongings(call.db);
  const answer = (event: EventRecord) =>
    call.isClient ? answerForClient(call, event, all) : answerForTrainer(call, event, all);
  return Object.fromEntries(events.map((event) => [event.id, answer(event)]));
}

function answerForTrainer(call: ByTrainer, event: EventRecord, { bookings, waiting, charges }: Belongings) {
  const { db, clock, business, isRestricted } = call;
  const booked = bookings.get(event.id) ?? [];
  const mayEdit = hasRight(call, 'edit', event);
  // Reconciling alone is offered where editing is not allowed, for an event that has begun and is
  // not reconciled yet.
  const isOpen = !isReconciled(event) && event.date <= clock.time();
  return {
    ...commonAnswer(db, event),
    event_clients: booked.map((booking) => bookingAnswer(db, booking, charges)),
    clients_list: booked.map(({ client_id }) => client_id).join(','),
    disabled_edition: mayEdit ? 0 : 1,
    reconcile_only_allowed: !mayEdit && isOpen && hasRight(call, 'reconcile', event) ? 1 : 0,
    prevent_editing_past_reconciled_bookings: isLocked(call, event) ? 1 : 0,
    calendar_hide_prices: business.settings.calendar_hide_prices || isRestricted('HIDE_BOOKING_PRICES') ? 1 : 0,
    in_waiting_list_count: waiting.get(event.id)?.length ?? 0,
    count_cancelled_outside_allowed_time: booked.filter(hasCancelled).length,
  };
}

/** Pay rates and private notes, which clients must not see. */
const FOR_STAFF: readonly string[] = [...PAY_RATES, 'reconcile_private_notes'];

function answerForClient(call: ByClient, event: EventRecord, { bookings, waiting, charges }: Belongings) {
  const { db, clock, business, user } = call;
  const { client_area_settings: settings } = business;
  // commonAnswer passes on nearly all that an event record holds, so a new field for staff alone
  // reaches clients unless FOR_STAFF names it.
  const common = Object.entries(commonAnswer(db, event)).filter(([name]) => !FOR_STAFF.includes(name));
  const booked = bookings.get(event.id) ?? [];
  const own = booked.find(({ client_id }) => client_id === user.id);
  // A late cancelled booking keeps its row in the list, so finding the client's row does not yet
  // mean that the client is coming.
  const isBooked = !!own && !isLateCancelled(own);
  // Copied before sorting, because sort works in place and the array belongs to the shared map.
  const queue = [...(waiting.get(event.id) ?? [])].sort((a, b) => a.position - b.position);
  // The index is -1 for a client who does not wait, which gives position 0 and an empty entry
  // below; the second in the queue has index 1 and position 2.
  const place = queue.findIndex(({ client_id }) => client_id === user.id);
  // Who is in, or waits for a place, may still leave.
  const closed = event.is_class && !isBooked && place < 0 && whyClosed(db, clock, settings, event, user.id);
  // Spaces left stop at zero: 12 bookings in a class of 10 give 0. A negative maximum means no
  // limit, and the number is then left out.
  return {
    ...(Object.fromEntries(common) as ReturnType<typeof commonAnswer>),
    event_clients: booked.map((booking) =>
      booking === own ? bookingAnswer(db, own, charges) : { client_id: booking.client_id },
    ),
    calendar_hide_prices: business.settings.calendar_hide_prices,
    is_booked: isBooked ? 1 : 0,
    is_disallowed_to_took: closed ? 1 : 0,
    // For a class that has begun, the app shows a text of its own.
    message_disallowed_to_took: (event.date > clock.time() && closed) || '',
    is_cancellation_pending_exist: own?.is_cancellation_pending_exist ?? 0,
    cancelled_outside_allowed_time_date: own?.cancelled_outside_allowed_time_date ?? '',
    in_waiting_list_count: queue.length,
    client_position_in_waiting_list: place + 1,
    client_waiting_list: { in: queue[place] ? { id: queue[place].id } : '', allowed: mayWait(call, event) ? 1 : 0 },
    event_settings: {
      ...(event.class_max_number >= 0 && { class_left_spaces: Math.max(0, event.class_max_number - booked.length) }),
      display_class_left_spaces: settings.display_class_left_spaces ? 1 : 0,
    },
  };
}

export function mayWait({ db, business, user }: ByClient, event: EventRecord): boolean {
  const { disable_waiting_list, disallow_clients_join_to_waiting_list_without_credits } = business.client_area_settings;
  if (disable_waiting_list) return false;
  // Holdings are looked up only if the business asks for credits; one usable package or membership
  // is enough.
  return !disallow_clients_join_to_waiting_list_without_credits || hasCredits(db, user.id, event);
}

function hasCredits(db: Db, client_id: string, event: EventRecord): boolean {
  const { packages, memberships } = usableHoldings(db, client_id, event);
  return packages.length + memberships.length > 0;
}

function commonAnswer(db: Db, { business_id, series_id, ...event }: EventRecord) {
  // The series id is taken out of the spread and shows up again as repeat_type_value only if the
  // series exists. A weekly repeat_on of "1,3" becomes the days [1, 3], and any other type gives
  // an empty list.
  const series = db.series.get(series_id);
  return {
    ...event,
    // Lists read the price of a class without a template here.
    cost: event.is_class ? event.class_rate : event.cost,
    session_template_name: db.session_templates.get(event.session_type_id)?.name ?? '',
    repeat_type: series?.repeat_type ?? '',
    repeat_type_value: series ? series_id : '',
    repeat_on: series?.repeat_on ?? '',
    repeat_days: series?.repeat_type === 'weekly' ? series.repeat_on.split(',').map(Number) : [],
    frequency: series?.frequency ?? 1,
    repeat_end: series?.repeat_end ?? '',
    repeat_unlimited: series && !series.repeat_end ? 1 : 0,
    scheduler_event_f: { start_date: event.date, end_date: endOf(event) },
  };
}

function bookingAnswer(db: Db, booking: EventClientRecord, charges: Belongings['charges']) {
  // The booking's id and client_membership_id go out under other names, while business_id and
  // has_left are held back. A client who is not found leaves the names empty instead of failing.
  const { id: event_client_id, business_id, client_membership_id, has_left, ...own } = booking;
  const client = db.clients.get(own.client_id);
  return {
    ...own,
    event_client_id,
    client_info: {
      first: client?.first ?? '',
      last: client?.last ?? '',
      full_name: client ? fullName(client) : '',
      photo_filename_webpath: client?.photo ?? '',
    },
    client_package_name: db.client_packages.get(own.client_package_id)?.package_name ?? '',
    membership_owing_id: client_membership_id,
    client_membership_name: db.client_memberships.get(client_membership_id)?.membership_name ?? '',
    charged: fromCents(sum((charges.get(booking.id) ?? []).map(({ charge }) => charge))),
  };
}
