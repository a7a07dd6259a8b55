/*
 * Turns a request into the fields of a class or session template and hands them to `saveOrdered`.
 * Both kinds start from `commonFields` and add their own, and the refusals here come before
 * anything is handed over.
 */
import { Body, Refusal } from '../../engine/action';
import { noPayRates } from '../../records/calendar';
import type { Db } from '../../records/db';
import { saveOrdered } from '../services/offers';
import { idIn, idsIn } from '../named';
import { flag, idsFrom, int, money, oneOf, text } from '../texts';

const POLICY_UNITS = ['minutes', 'hours', 'days'] as const;

export function saveClassTemplate(db: Db, body: Body) {
  const isUnlimited = flag(body.max_number_unlim);
  if (!isUnlimited && int(body.max_number) < 1) throw new Refusal('Please enter the number of spaces');
  // Unlimited is kept as -1, whatever number was sent along. A negative cancellation time becomes
  // 0.
  const fields = {
    ...commonFields(db, body),
    description: text(body.description),
    rate: money(body.rate),
    max_number: isUnlimited ? -1 : int(body.max_number),
    cancellation_policy: Math.max(0, int(body.cancellation_policy)),
    cancellation_policy_type: oneOf(POLICY_UNITS, body.cancellation_policy_type),
  };
  return saveOrdered(db.class_templates, body, fields, noPayRates());
}

export function saveSessionTemplate(db: Db, body: Body) {
  // Both kinds receive the price as `rate`, but a session keeps it as `cost`, which
  // `templatePrice` reads.
  const fields = {
    ...commonFields(db, body),
    cost: money(body.rate),
    use_package_membership: flag(body.use_package_membership),
    trainer_ids: idsIn(db.trainers, body.assigned_trainers),
  };
  return saveOrdered(db.session_templates, body, fields, noPayRates());
}

function commonFields(db: Db, body: Body) {
  if (int(body.duration_m) < 1) throw new Refusal('Please enter a duration');
  // Without the flag, or with an unknown id, the template is saved with an empty room id.
  const room = flag(body.shared_room_event) ? db.rooms.get(body.shared_room_event_id) : undefined;
  // Minutes come in and seconds are kept: 45 becomes 2700.
  return {
    duration: int(body.duration_m) * 60,
    category_id: idIn(db.event_categories, body.category_id),
    location_id: idIn(db.locations, body.location_id),
    payment_category_id: idIn(db.payment_categories, body.payment_category),
    shared_room_event_id: room?.id ?? '',
    enable_booking: flag(body.enable_booking),
    restrict_booking_opts: text(body.restrict_booking_opts) || 'none',
    restrict_booking_package_ids: idsFrom(body.restrict_booking_package_ids),
    restrict_booking_membership_ids: idsFrom(body.restrict_booking_membership_ids),
  };
}
