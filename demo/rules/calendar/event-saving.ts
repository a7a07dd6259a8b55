/*
 * Saves the event page: it reads the request into a full set of fields, then adds events, changes
 * one, or changes one together with the later events of its series. saveEvent picks the path;
 * addEvents and addEvent create, change writes over a stored record, and changeSeries calls change
 * for each event before reschedule may move them to a new series. Clients are set only once an
 * event has been stored or updated, since bookings depend on its id, size and use of credits.
 * Invoices and notices follow at the end, for the first event answered.
 */
import { differenceInCalendarDays } from 'date-fns';
import { Body, ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import { BookingRule, EventRecord, newEvent, PAY_RATES, PayRates, PolicyUnit } from '../../records/calendar';
import type { Db } from '../../records/db';
import type { New } from '../../records/table';
import { offerPlaces, removeBooking } from '../bookings/booking';
import { addPeriods, dayOf, fromText, startOf, weekdayOf } from '../dates';
import { checkSpaces, followSubscriptions, setClients, WhenFull } from './event-clients';
import { bookingsOf, eventFor, hasCancelled, hasRight, isReconciled, seriesFrom } from './events';
import { eventTitle, notifyBooked } from '../messaging/notices';
import { daysOf, repeatFrom } from './series';
import { priceOf } from '../payments/settlement';
import { idIn } from '../named';
import { flag, idOrNone, idsFrom, int, money, text } from '../texts';

/** Saves what the event page sends. The first event answered is the one on the page. */
export function saveEvent(call: ByTrainer): EventRecord[] {
  const { db, clock, body } = call;
  const known = body.eid ? eventFor(call, body.eid, 'edit') : undefined;
  const fields = fieldsFrom(db, body);
  // eventFor asks for the right on the event as stored; this asks again for the event as it would
  // become, for instance with another trainer.
  if (!hasRight(call, 'edit', fields)) throw new Refusal(NO_PERMISSION);
  const isForAll = !!known && body.editmode === 'all';
  // Checked before anything is written. A change to a whole series is not refused here, because
  // setClients deals with a class that is full.
  if (!isForAll) checkSpaces(fields, idsFrom(body.clients));

  // A single known event is passed through unchanged here; change writes to it below, before the
  // invoices read its price and title.
  const saved = !known ? addEvents(call, fields) : isForAll ? changeSeries(call, known, fields) : [known];
  const [event] = saved;
  if (!event) throw new Refusal('No event is left of this series');
  if (known && !isForAll) change(call, known, fields, idsFrom(body.clients));
  if (flag(body.update_invoices)) updateInvoices(db, event);
  notifyBooked(db, clock, event, body);
  return saved;
}

type Fields = New<EventRecord>;

function fieldsFrom(db: Db, body: Body): Fields {
  const date = startOf(text(body.date).slice(0, 10), text(body.time));
  const duration = (int(body.duration_hours) * 60 + int(body.duration_mins)) * 60;
  const is_class = flag(body.is_class);
  if (!date) throw new Refusal('Please choose a time');
  if (duration <= 0) throw new Refusal('Please enter a duration');
  // A class has to name its spaces: 0 is refused, while a negative number passes and means no
  // limit.
  const spaces = int(body.class_max_number);
  if (is_class && !text(body.description)) throw new Refusal('Please enter class name field');
  if (is_class && !spaces) throw new Refusal('Please select how many spaces are available');
  const room = flag(body.show_hide_event_rooms) ? db.rooms.get(body.shared_room_event_id) : undefined;
  if (!room && flag(body.show_hide_event_rooms)) throw new Refusal('Please select room');
  // Defaults come first and the page's values override them. Class and session fields exclude each
  // other: a class has its price in class_rate and 0 as its cost, a session the reverse, with -1
  // spaces for no limit.
  return {
    ...newEvent(),
    ...ratesFrom(body),
    ...(is_class && ruleFrom(body)),
    date,
    duration,
    is_class,
    description: text(body.description),
    big_description: text(body.big_description),
    trainer_id: idIn(db.trainers, body.trainer_id),
    category_id: idIn(db.event_categories, body.category_id),
    location_id: idIn(db.locations, body.location_id),
    shared_room_event_id: room?.id ?? '',
    class_type_id: is_class ? idOrNone(body.class_type_id) : '',
    session_type_id: is_class ? '' : idOrNone(body.session_type_id),
    class_rate: money(is_class ? body.class_rate : 0),
    cost: money(is_class ? 0 : body.cost),
    class_max_number: is_class ? spaces : -1,
    class_cancellation_policy: int(body.class_cancellation_policy),
    class_cancellation_policy_type: text(body.class_cancellation_policy_type) as PolicyUnit,
    class_enable_booking: flag(body.class_enable_booking),
    use_subscription: flag(body.use_subscription),
    notify_clients: flag(body.notify_clients),
    notify_clients_sms: flag(body.notify_clients_sms),
    workout_plan: text(body.workout_plan),
    notes: text(body.notes),
    reconcile_private_notes: text(body.reconcile_private_notes),
  };
}

function ruleFrom(body: Body): BookingRule {
  return {
    restrict_booking_opts: text(body.restrict_booking_opts) || 'none',
    restrict_booking_package_ids: idsFrom(body.restrict_booking_package_ids),
    restrict_booking_membership_ids: idsFrom(body.restrict_booking_membership_ids),
  };
}

/** A rate of 0 is none: the usual one holds. */
function ratesFrom(body: Body): PayRates {
  // Only names that end in _rate are blanked this way; the others keep a zero as text.
  return Object.fromEntries(
    PAY_RATES.map((name) => [name, name.endsWith('_rate') && !Number(money(body[name])) ? '' : text(body[name])]),
  ) as PayRates;
}

function addEvents({ db, clock, body }: ByTrainer, fields: Fields): EventRecord[] {
  const day = dayOf(fields.date);
  const repeat = body.repeat_type ? repeatFrom(body, day) : undefined;
  const days = repeat ? daysOf(repeat, day) : [day];
  // The series is stored before its events, because each event carries its id.
  const series_id = repeat ? db.series.add(repeat).id : '';
  return days.map((date) => addEvent(db, clock, { ...fields, series_id }, date, idsFrom(body.clients)));
}

function addEvent(db: Db, clock: Clock, fields: Fields, day: string, clients: readonly string[]) {
  // slice(10) keeps the space and the time, such as " 09:00:00", so each day of a repeat starts at
  // the same hour.
  const event = db.events.add({ ...fields, date: day + fields.date.slice(10) });
  setClients(db, clock, event, clients);
  return event;
}

/** Keeps what an event page does not show: whether it is cancelled, reconciled, part of a series. */
const UNTOUCHED = [
  'cancelled',
  'cancellation_reason',
  'show_canceled_in_dashboard',
  'reconcile_status',
  'series_id',
] as const;

function change(
  { db, clock }: ByTrainer,
  event: EventRecord,
  fields: Fields,
  clients?: readonly string[],
  whenFull?: WhenFull,
): void {
  // Read before the assignment below, which makes both sides equal.
  const isTurned = event.use_subscription !== fields.use_subscription;
  // The old values of UNTOUCHED are collected before Object.assign runs and come last, so they win
  // over the defaults in fields.
  Object.assign(event, fields, Object.fromEntries(UNTOUCHED.map((name) => [name, event[name]])));
  // An empty list is not the same as none: it takes everybody off the event, while undefined
  // leaves the clients and only offers places that a larger class may have.
  if (clients) setClients(db, clock, event, clients, whenFull);
  else offerPlaces(db, clock, event);
  if (isTurned) followSubscriptions(db, clock, event);
}

/**
 * This event, and what is changed of it in the later ones of its series too: the rest is their own. What has been
 * reconciled stays as it is.
 */
function changeSeries(call: ByTrainer, event: EventRecord, fields: Fields): EventRecord[] {
  const { db, body } = call;
  // The days that the page's event moves by, taken before change overwrites its date: from a
  // Tuesday to the Thursday after gives 2, and each later event moves by 2 as well.
  const shift = differenceInCalendarDays(fromText(dayOf(fields.date)), fromText(dayOf(event.date)));
  const later = seriesFrom(db, event).filter((other) => other !== event && !isReconciled(other));
  const clients = idsFrom(body.clients);
  const choices = (body.full_events ?? {}) as Readonly<Record<string, WhenFull>>;
  // Compared before change runs, after which the changed fields would look equal. The date and the
  // spaces are taken out because each later event works out its own.
  const { date, class_max_number, ...changes } = changesOf(event, fields);

  change(call, event, fields, clients);
  for (const other of later) {
    // A change of day or time gives the later events the page's time; without one they keep
    // theirs.
    const time = (date ?? other.date).slice(10);
    // Cancelled bookings have added places of their own.
    const added = other.class_max_number < 0 ? 0 : cancelledCount(db, other) - cancelledCount(db, event);
    // With 10 spaces sent, 2 cancelled bookings on the later event and 1 on this one, the later
    // event gets 10 + 2 - 1 = 11. Unchanged spaces are undefined here and spread to nothing.
    const places = class_max_number && { class_max_number: class_max_number < 0 ? -1 : class_max_number + added };
    const list = flag(body.not_update_future_clients) ? clients : undefined;
    const day = addPeriods(dayOf(other.date), '1', shift);
    change(call, other, { ...other, ...changes, ...places, date: day + time }, list, choices[other.id]);
  }
  return flag(body.allow_recurring_editing) ? reschedule(call, event, later, fields) : [event, ...later];
}

/**
 * Compared as JSON so that lists of ids are equal by content; the same ids in another order still
 * count as a change.
 */
const changesOf = (event: EventRecord, fields: Fields): Partial<Fields> =>
  Object.fromEntries(
    Object.entries(fields).filter(
      ([name, value]) => JSON.stringify(value) !== JSON.stringify(event[name as keyof EventRecord]),
    ),
  );

const cancelledCount = (db: Db, event: EventRecord) => bookingsOf(db, event).filter(hasCancelled).length;

/**
 * Gives this event and the later ones another rule, in a series of their own. Other weekdays add and remove only the
 * events of these days; any other change makes the later ones anew, with this event's clients.
 */
function reschedule(call: ByTrainer, event: EventRecord, later: readonly EventRecord[], fields: Fields): EventRecord[] {
  const { db, clock, body } = call;
  const day = dayOf(event.date);
  const repeat = repeatFrom(body, day);
  const isWeekdaysOnly = flag(body.weekly_recurring_editable_mode);
  const [added, removed] = [idsFrom(body.weekly_recurring_new_events), idsFrom(body.weekly_recurring_deleted)];
  // Up to here the days have been made already, and some perhaps removed.
  const made = db.series.get(event.series_id)?.repeat_end || dayOf(later.at(-1)?.date ?? event.date);

  // In weekday mode even the page's event goes if its weekday is removed; otherwise it alone
  // stays.
  const isGone = (other: EventRecord) => {
    const date = dayOf(other.date);
    if (!isWeekdaysOnly) return other !== event;
    return removed.includes(weekdayOf(date)) || (!!repeat.repeat_end && date > repeat.repeat_end);
  };
  // In weekday mode only added weekdays and days after those already made are new, so a day in
  // between that was removed is not brought back. Otherwise each day but the event's own is made.
  const isMissing = (date: string) => (isWeekdaysOnly ? added.includes(weekdayOf(date)) || date > made : date !== day);

  const wanted = daysOf(repeat, day).filter(isMissing);
  const kept = [event, ...later].filter((other) => !isGone(other));
  for (const other of [event, ...later]) if (!kept.includes(other)) removeEvent(db, other);

  // This overwrites the end of the old rule, which made has read above, so it has to come after
  // that. The kept events then move to the new series.
  endSeries(db, event.series_id, day);
  const series_id = db.series.add(repeat).id;
  for (const other of kept) other.series_id = series_id;
  const news = wanted.map((date) => addEvent(db, clock, { ...fields, series_id }, date, idsFrom(body.clients)));
  // The page's event goes first whatever its date, because saveEvent works on the first one; the
  // others follow by date.
  return [...kept, ...news].sort((a, b) => (a === event ? -1 : b === event ? 1 : a.date.localeCompare(b.date)));
}

/** The events before that day keep the old rule, which ends with them. */
export function endSeries(db: Db, id: string, day: string): void {
  const series = db.series.get(id);
  if (series) series.repeat_end = addPeriods(day, '1', -1);
}

export function removeEvent(db: Db, event: EventRecord): void {
  const of = { event_id: event.id };
  // Bookings are taken off one by one while the event still exists, so that removeBooking can give
  // back what each place cost. The plain removes afterwards clear the rows, including those of
  // clients who had left before.
  for (const booking of db.event_clients.where({ ...of, has_left: 0 })) removeBooking(db, booking);
  db.event_clients.remove(of);
  db.waiting_list.remove(of);
  db.event_workouts.remove(of);
  db.events.remove({ id: event.id });
}

/** Invoices that bill this event follow its price and name. */
function updateInvoices(db: Db, event: EventRecord): void {
  // An invoice line points to a booking, not to the event, so the lines are found through each
  // booking's id.
  for (const { id } of bookingsOf(db, event)) {
    for (const line of db.invoice_lines.where({ for_id: id })) {
      Object.assign(line, { charge: priceOf(event), description: eventTitle(event) });
    }
  }
}
