/*
 * Turns a client's request for a session into an event that is booked and settled at once. Control
 * runs from checkSessionBooking, which asks whether the business allows this at all, to planFrom,
 * which reads the request into a SessionPlan, and on to bookSession, which writes the records.
 * bookSession repeats none of the checks, so its plan has to come from planFrom, and shortly
 * before, as free times are read when the plan is made.
 */
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { BusinessRecord } from '../../records/business';
import { EventRecord, newEvent, noBookingRule, SessionTemplateRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import type { ClientRecord } from '../../records/people';
import { addBooking } from './booking';
import { later } from './booking-times';
import { Offer } from './booking-terms';
import { dayOf, startOf } from '../dates';
import { tellClient } from '../messaging/notices';
import { Means, settle } from '../payments/settlement';
import { checkShown } from '../services/sales';
import { slotsOf } from './slots';
import { templatePrice } from '../calendar/templates';
import { idOrNone, int, text } from '../texts';

/** A session that a client has put together, with the price that the service works out. */
export interface SessionPlan extends Offer {
  readonly trainer_id: string;
  readonly location_id: string;
  /** Seconds. */
  readonly duration: number;
  readonly template?: SessionTemplateRecord;
}

type Sent = Readonly<Record<string, unknown>>;

export function checkSessionBooking(db: Db, { business_id }: ClientRecord): void {
  const settings = db.businesses.get(business_id)!.client_area_settings;
  if (settings.enable_session_booking && settings.allow_clients_book_without_approval) return;
  throw new Refusal('Sessions cannot be booked. Please contact your trainer');
}

/** Reads a session and refuses one that cannot take place. */
export function planFrom(db: Db, clock: Clock, client: ClientRecord, sent: Sent): SessionPlan {
  const business = db.businesses.get(client.business_id)!;
  const template = sent.session_type_id ? db.session_templates.get(sent.session_type_id) : undefined;
  const trainer = db.trainers.get(idOrNone(sent.trainer_id));
  const date = startOf(text(sent.date).slice(0, 10), text(sent.time));
  // A template's own seconds win over what was sent. Otherwise 1 hour and 30 minutes give (60 +
  // 30) * 60 = 5400 seconds; without duration_mins, the field duration counts as minutes.
  const duration =
    template?.duration ?? (int(sent.duration_hours) * 60 + int(sent.duration_mins || sent.duration)) * 60;
  const isGiven = !template || (template.enable_booking && isGivenBy(template, trainer?.id));
  if (!template && business.client_area_settings.allow_clients_book_only_my_session_templates) {
    throw new Refusal('Please choose a service');
  }
  if (!trainer || trainer.is_deactivated || !isGiven) throw new Refusal('Please choose a trainer');
  if (!date || duration <= 0) throw new Refusal('Please choose a time slot');
  // The template or the default rule is spread first, so that the fields below, such as the
  // client's price, override the template's own.
  const plan = {
    ...(template ?? noBookingRule()),
    template,
    date,
    duration,
    is_class: 0 as const,
    trainer_id: trainer.id,
    location_id: template?.location_id || (db.locations.get(locationOf(business, sent))?.id ?? ''),
    price: template ? templatePrice(business, template, client) : hourlyPrice(business, duration),
  };
  checkShown(plan.price, sent.cost);
  checkTime(db, clock, business, plan);
  return plan;
}

/** A client who may not choose gets the default location, where there is one. */
function locationOf({ client_area_settings: settings }: BusinessRecord, { location_id }: Sent): unknown {
  const usual = settings.default_location_id;
  // Where the choice is not allowed but there is no default either, the location sent is used
  // after all.
  return settings.allow_clients_choose_location ? location_id || usual : usual || location_id;
}

/**
 * A template that lists no trainers is given by each of them.
 */
const isGivenBy = ({ trainer_ids }: SessionTemplateRecord, trainer_id = '') =>
  !trainer_ids.length || trainer_ids.includes(trainer_id);

function hourlyPrice({ client_area_settings }: BusinessRecord, seconds: number): string {
  // Rounded to whole cents before formatting: 2700 seconds at a rate of 45.50 come to 34.125, so
  // "34.13".
  return (Math.round((seconds / 3600) * Number(client_area_settings.hourly_session_rate) * 100) / 100).toFixed(2);
}

function checkTime(db: Db, clock: Clock, business: BusinessRecord, { trainer_id, date, duration }: SessionPlan): void {
  const settings = business.client_area_settings;
  const unit = settings.restrict_clients_sessions_booking_period;
  const count = settings.restrict_clients_sessions_booking_period_count;
  // Both sides are date texts that run from year to second, so comparing them as strings compares
  // times. An empty unit sets no limit.
  if (unit && date > later(clock.time(), count, unit)) throw new Refusal('This day cannot be booked yet');
  // The start has to match a slot exactly: with one window from 09:00 and steps of 30 minutes,
  // 09:15 finds none and is refused.
  const slot = slotsOf(db, clock, settings, trainer_id, dayOf(date)).find(({ time }) => time === date);
  if (!slot?.isFree || slot.longest < duration) throw new Refusal('This time is no longer available');
}

export function bookSession(db: Db, clock: Clock, client: ClientRecord, plan: SessionPlan, means: Means): EventRecord {
  const { template, price: cost, trainer_id, location_id, date, duration } = plan;
  const settings = db.businesses.get(client.business_id)!.client_area_settings;
  const event = db.events.add({
    ...newEvent(),
    is_class: 0,
    date,
    duration,
    trainer_id,
    location_id,
    cost,
    description: template?.name ?? '',
    session_type_id: template?.id ?? '',
    category_id: template?.category_id || settings.default_category_id,
  });
  // The event is stored first because the booking refers to it, and the notice comes last, so that
  // it is not sent if settling throws.
  settle(db, clock, addBooking(db, event, client.id, { booked_by_client: 1 }), means);
  tellClient(db, clock, client, 'Session booked', event);
  return event;
}
