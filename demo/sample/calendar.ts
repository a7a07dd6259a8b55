/*
 * Fills the sample calendar with classes and sessions around today, then with session requests.
 * Each event goes through `addClass`, which lays details over shared defaults and books guests
 * without settling; `book` is called again where a booking needs a payment or other details.
 * Staff, clients, services, holdings, categories and locations must exist beforehand, as they are
 * passed in or looked up by name. Dates count from the clock's today, so the same events stay past
 * or to come whenever the sample is built.
 */
import { Clock } from '../engine/clock';
import type { BusinessRecord } from '../records/business';
import { EventClientRecord, EventRecord, newEvent, SessionRequestRecord } from '../records/calendar';
import type { Db } from '../records/db';
import type { New } from '../records/table';
import { addBooking } from '../rules/bookings/booking';
import { inWords, weekdayOf } from '../rules/dates';
import { tellTrainer } from '../rules/messaging/notices';
import { daysOf, Repeat } from '../rules/calendar/series';
import { FREE, Means, settle } from '../rules/payments/settlement';
import type { SampleClients } from './clients';
import type { SampleHoldings } from './holdings';
import type { SampleServices } from './services';
import type { SampleStaff } from './staff';

type Guests = readonly { readonly id: string }[];

/** The events that tests refer to, by their names. */
export function addNamedEvents(
  db: Db,
  clock: Clock,
  { client_area_settings }: BusinessRecord,
  { mara, tom, ines }: SampleStaff,
  { dana, eli, gina, omar, kim, others }: SampleClients,
  services: SampleServices,
  { regulars, member, onlinePayer }: SampleHoldings,
) {
  // Booking closes an hour before the start.
  client_area_settings.restrict_booking_before_hours = '1';
  client_area_settings.restrict_booking_before_hours_period = '-1';

  const category = (name: string) => db.event_categories.find({ name })!.id;
  const base = { ...newEvent(), trainer_id: mara.id, location_id: db.locations.find({ name: 'Main studio' })!.id };
  // Without `means` a booking is left as addBooking made it. With them, an event that lies in the
  // past is settled by a clock set to its own start: Circuit, at 18:45 eight days ago, is settled
  // as of that moment.
  const book = (event: EventRecord, guests: Guests, means?: Means, details: Partial<EventClientRecord> = {}) => {
    for (const { id } of guests) {
      const booking = addBooking(db, event, id, details);
      // What is past was paid on the day.
      if (means) settle(db, event.date < clock.time() ? new Clock(event.date) : clock, booking, means);
    }
  };
  // Positions start at 1 in each call, so spin's waiting list has kim, dana and omar at 1 to 3 and
  // eli, whose entry is marked as failed, at 1 again.
  const wait = (event: EventRecord, guests: Guests, failed: 0 | 1) =>
    guests.forEach(({ id: client_id }, index) =>
      db.waiting_list.add({ event_id: event.id, client_id, position: index + 1, failed }),
    );

  /** `day` counts from today. */
  const addClass = (
    day: number,
    time: string,
    description: string,
    guests: Guests,
    details: Partial<New<EventRecord>> = {},
  ): EventRecord => {
    // `details` comes last, so it can replace any default, even `is_class`. Duration is in
    // seconds: Spin 45 passes 45 * 60 = 2700.
    const event = db.events.add({
      ...base,
      is_class: 1,
      date: `${clock.day(day)} ${time}:00`,
      duration: 3600,
      description,
      category_id: category('Strength'),
      class_rate: '20.00',
      class_max_number: 10,
      ...details,
    });
    book(event, guests);
    return event;
  };

  const repeat: Repeat = {
    repeat_type: 'weekly',
    frequency: 1,
    repeat_on: weekdayOf(clock.day(1)),
    repeat_end: clock.day(1 + 11 * 7),
  };
  const flow = { series_id: db.series.add(repeat).id, big_description: 'Slow and steady.\nBring a towel.' };
  // Only the number of days from daysOf is used; the dates are worked out again as day 1, 8, 15
  // and so on. That fits a frequency of one week, so a change to `repeat` needs a change here too.
  // Only the first class is returned to callers.
  const [morningFlow] = daysOf(repeat, clock.day(1)).map((_, week) =>
    addClass(1 + 7 * week, '08:15', 'Morning Flow', regulars.slice(0, 4), flow),
  );

  // Six places for a slice of six regulars, so that the class is full and a waiting list makes
  // sense.
  const spin = addClass(2, '18:00', 'Spin 45', regulars.slice(4, 10), {
    trainer_id: tom.id,
    duration: 45 * 60,
    class_max_number: 6,
  });
  wait(spin, [kim, dana, omar], 0);
  wait(spin, [eli], 1);

  const membersLift = addClass(3, '11:00', "Members' Lift", regulars.slice(2, 5), {
    restrict_booking_opts: 'package_membership',
    restrict_booking_package_ids: [services.fiveClasses.id],
    restrict_booking_membership_ids: [services.twoClasses.id, services.unlimited.id],
  });
  const workshop = addClass(4, '11:00', 'Workshop: Mobility', [], {
    duration: 90 * 60,
    class_rate: '35.00',
    restrict_booking_opts: 'payment_only',
  });
  const openGym = addClass(4, '14:00', 'Open Gym', [], {
    duration: 120 * 60,
    class_rate: '0.00',
    class_max_number: -1,
    restrict_booking_opts: 'no_payment_free',
  });
  const earlyRun = addClass(2, '06:00', 'Early Run', regulars.slice(10, 13), {
    trainer_id: ines.id,
    category_id: category('Running'),
    class_cancellation_policy: 3,
    class_cancellation_policy_type: 'days',
  });
  const card = (type: string): Means => ({ by: 'payment', amount: '20.00', payment: { type } });
  // With the start at 06:00 the day after tomorrow, two hours ago is roughly 32 to 56 hours ahead
  // of it, inside the three days of the class's cancellation policy.
  const cancelled_outside_allowed_time_date = clock.time({ hours: -2 });
  book(earlyRun, [dana], card('stripe'), {
    booked_by_client: 1,
    checkin_attendance: 'cancelled',
    cancelled_outside_allowed_time_date,
  });
  earlyRun.class_max_number++;
  const stretch = addClass(5, '19:00', 'Evening Stretch', regulars.slice(0, 3), {
    cancelled: 1,
    cancellation_reason: 'The studio is being painted',
    show_canceled_in_dashboard: 1,
  });

  const session = { is_class: 0, class_rate: '0.00', cost: '60.00', class_max_number: -1 } as const;
  const training = { ...session, category_id: category('Personal training') };
  const danaSession = addClass(2, '13:30', 'Intervals on the track', [dana], training);
  const omarSession = addClass(6, '13:30', 'Deadlift technique', [], { ...training, trainer_id: tom.id });
  // Booked apart from `addClass`, which has no way to pass booking details.
  book(omarSession, [omar], undefined, { booked_by_client: 1, is_cancellation_pending_exist: 1 });

  const attended = { is_reconciled: 1, attendance: 'attended' } as const;
  // Regulars 2 and 3 come through `addClass` with nothing settled or reconciled, while 0 and 1
  // have paid cash and attended.
  const halfDone = addClass(-1, '18:45', 'Core Express', regulars.slice(2, 4), { trainer_id: tom.id });
  book(halfDone, regulars.slice(0, 2), card('cash'), attended);

  const openClass = addClass(-3, '18:45', 'Power Hour', [kim, member, dana, others[12]!, gina, omar]);
  book(openClass, [onlinePayer], card('stripe'), { booked_by_client: 1 });

  // Starts without guests, because `addClass` would book them unsettled, and here every booking is
  // settled and reconciled.
  const doneClass = addClass(-8, '18:45', 'Circuit', [], { reconcile_status: '2' });
  book(doneClass, [onlinePayer], card('cash'), attended);
  book(doneClass, [others[12]!], { by: '', amount: '20.00' }, attended);
  book(doneClass, [others[13]!], FREE, { is_reconciled: 1, attendance: 'no show' });

  return {
    morningFlow: morningFlow!,
    spin,
    membersLift,
    workshop,
    openGym,
    earlyRun,
    stretch,
    danaSession,
    omarSession,
    halfDone,
    openClass,
    doneClass,
  };
}

/** One for each answer that a request can have. */
export function addSessionRequests(db: Db, clock: Clock, { mara }: SampleStaff, { dana, kim, gina }: SampleClients) {
  const answers: readonly [SessionRequestRecord['status'], { id: string }][] = [
    ['1', kim],
    ['2', gina],
    ['3', kim],
    ['4', gina],
    ['5', dana],
  ];
  const location_id = db.locations.find({ name: 'Roof garden' })!.id;
  answers.forEach(([status, { id: client_id }], index) => {
    const date = `${clock.day(8 + index)} 15:00:00`;
    const title = `Session request for ${inWords(date)}`;
    const message = tellTrainer(db, clock, db.clients.get(client_id)!, mara.id, title, '');
    // Each message is older than the one before: the first is a day old, the fifth five days and
    // 188 minutes.
    Object.assign(message, { is_read: 1, time: clock.time({ days: -1 - index, minutes: -47 * index }) });
    db.session_requests.add({
      client_id,
      trainer_id: mara.id,
      session_type_id: '',
      location_id,
      date,
      duration: 60,
      description: 'Outdoors, if the weather is fine',
      status,
      message_id: message.id,
    });
  });
}
