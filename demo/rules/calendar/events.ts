import { ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { EventClientRecord, EventRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import { addSeconds } from '../dates';

export type EventRight = 'view' | 'edit' | 'reconcile';

const OWN = { edit: 'CALENDAR_OWN_EDIT', reconcile: 'CALENDAR_OWN_RECONCILE' } as const;
const ALL = { edit: 'CALENDAR_ALL_EDIT', reconcile: 'CALENDAR_ALL_RECONCILE' } as const;

type Caller = Pick<ByTrainer, 'db' | 'user' | 'may' | 'isRestricted'>;

/** Checks the permissions only. A reconciled event may still be locked: see `isLocked`. */
export function hasRight({ user, may }: Pick<Caller, 'user' | 'may'>, right: EventRight, event: OfTrainer): boolean {
  const isOwn = event.trainer_id === user.id;
  return right === 'view' ? isOwn || may('CALENDAR_ALL') : may((isOwn ? OWN : ALL)[right]);
}

type OfTrainer = Pick<EventRecord, 'trainer_id'>;

export const isReconciled = (event: EventRecord): boolean => event.reconcile_status === '2';
export const isLocked = ({ isRestricted }: Pick<Caller, 'isRestricted'>, event: EventRecord): boolean =>
  isReconciled(event) && isRestricted('PREVENT_EDITING_PAST_RECONCILED_BOOKINGS');

export const soonestFirst = (events: readonly EventRecord[]) =>
  events.toSorted((a, b) => a.date.localeCompare(b.date) || Number(a.id) - Number(b.id));

export function eventOf(db: Db, id: unknown): EventRecord {
  const event = db.events.get(id);
  if (!event) throw new Refusal('This event no longer exists');
  return event;
}

/** The event that an action of the staff is about, when they may do that with it. */
export function eventFor(call: Caller, id: unknown, right: EventRight): EventRecord {
  const event = eventOf(call.db, id);
  if (!hasRight(call, right, event) || (right !== 'view' && isLocked(call, event))) throw new Refusal(NO_PERMISSION);
  return event;
}

export const endOf = ({ date, duration }: Pick<EventRecord, 'date' | 'duration'>): string => addSeconds(date, duration);

export const overlaps = (a: Pick<EventRecord, 'date' | 'duration'>, b: Pick<EventRecord, 'date' | 'duration'>) =>
  a.date < endOf(b) && b.date < endOf(a);

export const bookingsOf = (db: Db, { id }: Pick<EventRecord, 'id'>): EventClientRecord[] =>
  db.event_clients.where({ event_id: id, has_left: 0 });

/** Too late, or marked as absent at the check-in. */
export const hasCancelled = (booking: EventClientRecord): boolean => booking.checkin_attendance === 'cancelled';

/** Late cancellations stay on the list and pay, but their place has been sold again. */
export const isLateCancelled = (booking: EventClientRecord): boolean => !!booking.cancelled_outside_allowed_time_date;

export const bookingOf = (db: Db, event_id: string, client_id: string): EventClientRecord | undefined =>
  db.event_clients.find({ event_id, client_id, has_left: 0 });

/** Places that nobody has taken; endless for a session and a class without a limit. */
export function placesLeft(db: Db, event: EventRecord): number {
  if (!event.is_class || event.class_max_number < 0) return Infinity;
  return Math.max(0, event.class_max_number - bookingsOf(db, event).length);
}

/** In the order in which a free place is offered. */
export const waitingFor = (db: Db, event: Pick<EventRecord, 'id'>) =>
  db.waiting_list.where({ event_id: event.id, failed: 0 }).sort((a, b) => a.position - b.position);

export const isWaiting = (db: Db, { id: event_id }: Pick<EventRecord, 'id'>, client_id: string) =>
  !!db.waiting_list.find({ event_id, client_id, failed: 0 });

/** This event and the later ones of its series, in order. */
export function seriesFrom(db: Db, event: EventRecord): EventRecord[] {
  if (!event.series_id) return [event];
  return db.events
    .where(({ series_id, date }) => series_id === event.series_id && date >= event.date)
    .sort((a, b) => a.date.localeCompare(b.date));
}
