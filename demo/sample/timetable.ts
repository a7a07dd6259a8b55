/*
 * Fills the calendar with events, bookings and the payments that belong to them. `addTimetable`
 * first describes one week as a list of lessons, then walks day by day from the past into the
 * future and adds each lesson that falls on that weekday, with its guests. A counter shared by all
 * days decides who comes, who stays away and how a casual guest pays, so no random numbers are
 * needed. `addSmallTimetable` does a much smaller job for a business that has trainers but no
 * location yet.
 */
import type { Clock } from '../engine/clock';
import { EventClientRecord, EventRecord, newBooking, newEvent } from '../records/calendar';
import type { Db } from '../records/db';
import { newPayment } from '../records/finances';
import type { New } from '../records/table';
import { weekdayOf } from '../rules/dates';
import type { SampleClients } from './clients';
import { pupilOn, SampleHoldings } from './holdings';
import type { SampleStaff } from './staff';
import { addWindow } from './windows';

/**
 * 112 days are sixteen full weeks. The loop below includes both ends and today, which makes 112 +
 * 1 + 60 = 173 days.
 */
const [DAYS_BEFORE, DAYS_AHEAD] = [112, 60] as const;

/**
 * One line of the weekly plan. `weekdays` is a string of digits from 1 for Monday to 7 for Sunday,
 * so '135' means Monday, Wednesday and Friday.
 */
interface Lesson {
  readonly weekdays: string;
  readonly time: string;
  /**
   * The date is left out because the loop adds it anew for each day.
   */
  readonly event: Omit<New<EventRecord>, 'date'>;
  /** How many regulars come to a class, and on which weekdays Dana does too. */
  readonly guests: number;
  readonly danasDays: string;
}

/** The same week over and over. What is past has been paid for: with a membership, a package, or at the door. */
export function addTimetable(
  db: Db,
  clock: Clock,
  { mara, tom, ines, jonas, sam }: SampleStaff,
  { dana, others }: SampleClients,
  { regulars, membershipOn, pupils, packageOn }: SampleHoldings,
): void {
  // Takes the first row of that name and throws if there is none. This happens while the lessons
  // are being listed, so a missing category or location stops the work before any event is added.
  const idOf = (table: 'event_categories' | 'locations', name: string) => db[table].where({ name })[0]!.id;
  const common = (trainer: { id: string }, minutes: number, category: string, place = 'Main studio') => ({
    ...newEvent(),
    duration: minutes * 60,
    trainer_id: trainer.id,
    category_id: idOf('event_categories', category),
    location_id: idOf('locations', place),
  });
  const ofClass = (
    weekdays: string,
    time: string,
    description: string,
    event: ReturnType<typeof common>,
    class_rate: string,
    class_max_number: number,
    guests: number,
    danasDays = '',
  ): Lesson => {
    // '135' becomes '1,3,5'. The series is added once, here, and not in the loop, so that all
    // events of a class share one `series_id`; its end is the last day that the loop reaches.
    const repeat_on = [...weekdays].join(',');
    const repeat = { repeat_type: 'weekly', frequency: 1, repeat_on, repeat_end: clock.day(DAYS_AHEAD) } as const;
    const details = {
      is_class: 1,
      description,
      class_rate,
      class_max_number,
      series_id: db.series.add(repeat).id,
    } as const;
    return { weekdays, time, guests, danasDays, event: { ...event, ...details } };
  };
  const session = (weekdays: string, time: string, trainer: { id: string }): Lesson => ({
    ...{ weekdays, time, guests: 0, danasDays: '' },
    event: { ...common(trainer, 60, 'Personal training'), is_class: 0, cost: '60.00' },
  });
  const lessons = [
    ofClass('135', '07:00', 'Yoga Basics', common(mara, 60, 'Yoga'), '20.00', 12, 5, '13'),
    ofClass('24', '07:00', 'Pilates Core', common(mara, 60, 'Yoga'), '20.00', 12, 6),
    session('12345', '09:30', mara),
    session('12345', '10:30', tom),
    ofClass('135', '12:15', 'Lunch Strength', common(tom, 45, 'Strength'), '18.00', 10, 4, '5'),
    ofClass('24', '12:15', 'Kettlebell Lunch', common(tom, 45, 'Strength'), '18.00', 10, 6, '2'),
    session('12345', '16:00', jonas),
    ofClass('24', '17:30', 'Track Running', common(ines, 60, 'Running', 'Running track'), '15.00', -1, 6),
    ofClass('135', '17:30', 'Boxing Basics', common(sam, 60, 'Strength'), '20.00', 14, 7),
    ofClass('12345', '18:30', 'Evening Flow', common(mara, 60, 'Yoga'), '20.00', 12, 8),
    ofClass('6', '08:00', 'Saturday Strength', common(tom, 60, 'Strength'), '20.00', 12, 8),
    ofClass('6', '09:30', 'Yoga in the Garden', common(mara, 60, 'Yoga', 'Roof garden'), '20.00', 16, 9),
    ofClass('6', '17:00', 'Boxing Sparring', common(sam, 75, 'Strength'), '22.00', 12, 5),
    ofClass('7', '08:00', 'Sunday Long Run', common(ines, 90, 'Running', 'Running track'), '15.00', -1, 7),
    ofClass('7', '09:30', 'Slow Sunday Yoga', common(mara, 75, 'Yoga'), '20.00', 12, 7),
    ofClass('7', '17:00', 'Stretch and Reset', common(mara, 45, 'Yoga'), '15.00', 12, 5),
  ];

  // `others` has to reach index 43. The `!` hides a missing client until the loop picks it and
  // reads its `id`.
  const casuals = [38, 39, 42, 43].map((index) => others[index]!);
  const category_id = db.payment_categories.find({ name: 'Training' })!.id;
  // Moves on by one for each regular who is booked, and never goes back to zero. Changing the
  // guests of one lesson therefore shifts the regulars, no-shows and door payments of everything
  // after it.
  let turn = 0;
  // Only a reconciled event gets attendance and `means`; for today and later a booking says
  // nothing yet of how it is paid. The counter has already moved on when a regular is booked, so
  // the seventeenth one sees 17, and 17 % 17 = 0 makes a no-show.
  const come = (event: EventRecord, client_id: string, means: Partial<EventClientRecord> = {}) =>
    db.event_clients.add({
      ...newBooking(),
      event_id: event.id,
      client_id,
      ...(event.reconcile_status === '2' && {
        is_reconciled: 1,
        attendance: turn % 17 ? 'attended' : 'no show',
        ...means,
      }),
    });
  /** A member of half a year takes part in any class. */
  const comeAsMember = (event: EventRecord, client_id: string) => {
    // Without a membership on that date `held` is undefined, `means` falls back to its empty
    // default, and the booking names no way of paying.
    const held = membershipOn(client_id, event.date);
    come(event, client_id, held && { paid_by: 'membership', client_membership_id: held.id });
  };
  // The booking comes first because the charge and the payment both point to its id through
  // `for_id`. Both use the class rate as their amount, so they cancel out and leave the client's
  // balance as it was. With the counter at 21 the payment is cash, since 21 % 3 = 0; at 23 it is
  // eftpos.
  const payAtTheDoor = (event: EventRecord, client_id: string) => {
    const { id: for_id } = come(event, client_id, { paid_by: 'payment' });
    const { date, class_rate: amount, description, trainer_id: pt_id } = event;
    const payment = { ...newPayment(date), type: turn % 3 ? 'eftpos' : 'cash', notes: description, category_id };
    db.charges.add({ client_id, created: date, charge: amount, description, for_id });
    db.payments.add({ ...payment, client_id, amount, for_id, pt_id });
  };

  for (let offset = -DAYS_BEFORE; offset <= DAYS_AHEAD; offset++) {
    const day = clock.day(offset);
    const today = weekdayOf(day);
    for (const { weekdays, time, event, guests, danasDays } of lessons) {
      if (!weekdays.includes(today)) continue;
      const date = `${day} ${time}:00`;
      // Today's classes are still to be reconciled.
      const isPast = offset < 0;
      // The status has to be on the event before anyone is booked, because `come` reads it from
      // there.
      const added = db.events.add({ ...event, date, reconcile_status: isPast ? '2' : '1' });
      const group = pupils.get(event.trainer_id);
      // A session whose trainer has a group of pupils gets one pupil, chosen by the weekday, and
      // skips the guests below. A day without a valid package leaves the package id undefined.
      if (!event.is_class && group) {
        const { id } = pupilOn(group, today)!;
        come(added, id, { paid_by: 'package', client_package_id: packageOn(id, date)?.id });
        continue;
      }
      // The guests of a class are neighbours in the list of regulars, wrapping round at its end.
      // Nobody is booked twice as long as there are at least as many regulars as guests, and the
      // largest class here has nine.
      for (let guest = 0; guest < guests; guest++) comeAsMember(added, regulars[turn++ % regulars.length]!.id);
      if (isPast && turn % 2) payAtTheDoor(added, casuals[turn % casuals.length]!.id);
      // Dana's classes of last week are added by `addNamedEvents`.
      if (danasDays.includes(today) && (offset < -7 || offset > 0)) comeAsMember(added, dana.id);
    }
  }
}

/** Something to book in every business: a class a day this week, and the hours of its trainers. */
export function addSmallTimetable(db: Db, clock: Clock): void {
  const location_id = db.locations.add({ name: 'Studio' }).id;
  const colors = { color: '#99ccff', color_text: '#2e3947' };
  db.event_categories.add({ name: 'Sessions', is_class: 0, ...colors });
  const category_id = db.event_categories.add({ name: 'Classes', is_class: 1, ...colors }).id;
  // The first trainer in the table gives all the classes, so the owner has to be added before
  // other staff, and a business without trainers fails at `owner!.id`.
  const [owner] = db.trainers.all();
  for (const { id } of db.trainers.all()) addWindow(db, clock, id);
  // Starts tomorrow and runs for five days in a row, whatever weekdays they are.
  for (let day = 1; day <= 5; day++) {
    db.events.add({
      ...newEvent(),
      is_class: 1,
      date: `${clock.day(day)} 10:00:00`,
      duration: 3600,
      description: 'Welcome Class',
      trainer_id: owner!.id,
      category_id,
      location_id,
      class_rate: '25.00',
      class_max_number: 8,
    });
  }
}
