import type { Clock } from '../../engine/clock';
import type { EventRecord } from '../../records/calendar';
import type { ClientAreaSettings } from '../../records/client-area-settings';
import type { Db } from '../../records/db';
import { addPeriods, addSeconds, dayOf } from '../dates';
import { isLateCancelled } from '../calendar/events';

const HOUR = 3600;

/** Adds a count of the units of the client area's limits: "-1" stands for hours, the others are period ids. */
export function later(time: string, count: unknown, unit: string): string {
  const amount = Number(count) || 0;
  return unit === '-1'
    ? addSeconds(time, amount * HOUR)
    : addPeriods(dayOf(time), unit || '1', amount) + time.slice(10);
}

/** Why a client cannot book this class at this time; nothing when it can. Places are another matter. */
export function whyClosed(
  db: Db,
  clock: Clock,
  settings: ClientAreaSettings,
  event: EventRecord,
  client_id: string,
): string | undefined {
  const now = clock.time();
  const { restrict_clients_booking_period: unit, restrict_class_bookings_per_day: limit } = settings;
  if (event.cancelled) return 'This class has been cancelled';
  if (event.date <= now) return 'This class has already started';
  if (event.date < later(now, settings.restrict_booking_before_hours, settings.restrict_booking_before_hours_period)) {
    return 'Booking has closed for this class';
  }
  if (unit && event.date > later(now, settings.restrict_clients_booking_period_count, unit)) {
    return 'Booking has not opened for this class yet';
  }
  if (limit && classesOn(db, dayOf(event.date), client_id) >= limit) {
    return 'You have reached the most bookings of one day';
  }
  return undefined;
}

function classesOn(db: Db, day: string, client_id: string): number {
  return db.event_clients
    .where({ client_id, has_left: 0 })
    .filter((booking) => !isLateCancelled(booking))
    .filter(({ event_id }) => {
      const event = db.events.get(event_id);
      return event?.is_class && dayOf(event.date) === day;
    }).length;
}

/** Up to this time a cancellation costs nothing. Minutes and hours are elapsed time, days are those of the calendar. */
export function cancellationDeadline(event: EventRecord): string {
  const { date, class_cancellation_policy: count, class_cancellation_policy_type: unit } = event;
  if (unit === 'days') return addPeriods(dayOf(date), '1', -count) + date.slice(10);
  return addSeconds(date, -count * ({ minutes: 60, hours: HOUR, '': 0 }[unit] ?? 0));
}
