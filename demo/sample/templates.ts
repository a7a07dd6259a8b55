/*
 * Adds the rooms and the templates for classes and sessions. `addClass` and `addSession` each lay
 * three layers over one another: the shared fields from `common`, their own arguments, and last
 * the optional `details`, which win over both. Categories, the main location, the staff and the
 * ten-session package must be there beforehand, because the templates store their ids.
 */
import { ClassTemplateRecord, noBookingRule, noPayRates, SessionTemplateRecord } from '../records/calendar';
import type { Db } from '../records/db';
import type { New } from '../records/table';
import type { SampleServices } from './services';
import type { SampleStaff } from './staff';

/** Rooms, and the kinds of classes and sessions that a new event can be made from. */
export function addTemplates(db: Db, { mara }: SampleStaff, { tenSessions }: SampleServices): void {
  // Both rooms are added, but only the first is kept, since a class template refers to it below.
  const [studio] = ['Studio A', 'Bike room'].map((name) => db.rooms.add({ name }));
  // The `!` after `find` checks nothing at run time: a category or location with another name
  // makes `.id` throw here, before the template is added.
  const common = (category: string, order: number) => ({
    ...noPayRates(),
    ...noBookingRule(),
    category_id: db.event_categories.find({ name: category })!.id,
    location_id: db.locations.find({ name: 'Main studio' })!.id,
    payment_category_id: '',
    shared_room_event_id: '',
    enable_booking: 1 as const,
    order,
  });

  // Minutes become seconds on the way in, so 45 is stored as 2700. Prices stay strings with two
  // decimals.
  const addClass = (
    order: number,
    name: string,
    category: string,
    minutes: number,
    rate: string,
    max_number: number,
    description: string,
    details: Partial<New<ClassTemplateRecord>> = {},
  ) =>
    db.class_templates.add({
      ...common(category, order),
      name,
      description,
      duration: minutes * 60,
      rate,
      max_number,
      cancellation_policy: 2,
      cancellation_policy_type: 'hours',
      ...details,
    });
  addClass(1, 'Yoga Basics', 'Yoga', 60, '20.00', 12, 'Slow poses for a mobile back. Mats are here.');
  addClass(
    2,
    'Lunch Strength',
    'Strength',
    45,
    '18.00',
    10,
    'Forty-five minutes with the barbell, and back at your desk.',
    { shared_room_event_id: studio!.id },
  );
  // The option given here replaces the one that came from `noBookingRule`, because `details` is
  // spread last.
  addClass(3, 'Open Gym', 'Strength', 120, '0.00', -1, 'Train by yourself; a trainer is about.', {
    restrict_booking_opts: 'no_payment_free',
  });

  const addSession = (
    order: number,
    name: string,
    category: string,
    minutes: number,
    cost: string,
    details: Partial<New<SessionTemplateRecord>> = {},
  ) =>
    db.session_templates.add({
      ...common(category, order),
      name,
      duration: minutes * 60,
      cost,
      use_package_membership: 0,
      trainer_ids: [],
      ...details,
    });
  addSession(1, 'Personal hour', 'Personal training', 60, '60.00');
  addSession(2, 'Half an hour', 'Personal training', 30, '35.00');
  addSession(3, 'Rehab', 'Rehab', 45, '70.00', { trainer_ids: [mara.id] });
  // The package id is taken from the record, not written out, so the restriction follows whatever
  // id `tenSessions` was given.
  addSession(4, 'Package session', 'Personal training', 60, '0.00', {
    use_package_membership: 1,
    restrict_booking_opts: 'package_membership',
    restrict_booking_package_ids: [tenSessions.id],
  });
}
