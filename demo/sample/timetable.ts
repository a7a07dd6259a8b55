import type { Clock } from '../engine/clock';
import { EventRecord, newBooking, newEvent } from '../records/calendar';
import type { Db } from '../records/db';
import type { New } from '../records/table';
import { weekdayOf } from '../rules/dates';
import type { SampleClients } from './clients';
import type { SampleHoldings } from './holdings';
import type { SampleStaff } from './staff';
import { addWindow } from './windows';

const [DAYS_BEFORE, DAYS_AHEAD] = [90, 60] as const;

interface Lesson {
  readonly time: string;
  readonly event: Omit<New<EventRecord>, 'date'>;
  /** How many regulars come, and on which weekdays Dana does too. */
  readonly guests: number;
  readonly danasDays: string;
}

/** What happens every weekday. Its clients use their memberships, so that nothing is owed for it. */
export function addTimetable(
  db: Db,
  clock: Clock,
  { mara, tom, ines, jonas }: SampleStaff,
  { dana, others }: SampleClients,
  { regulars, memberships }: SampleHoldings,
): void {
  const lesson = (
    time: string,
    minutes: number,
    { id: trainer_id }: { id: string },
    category: string,
    guests: number,
    danasDays: string,
    details: Partial<New<EventRecord>>,
  ): Lesson => ({
    time,
    guests,
    danasDays,
    event: {
      ...newEvent(),
      is_class: 0,
      duration: minutes * 60,
      trainer_id,
      category_id: db.event_categories.find({ name: category })!.id,
      location_id: db.locations.find({ name: category === 'Running' ? 'Running track' : 'Main studio' })!.id,
      ...details,
    },
  });
  const ofClass = (description: string, class_rate: string, class_max_number: number) =>
    ({ is_class: 1, description, class_rate, class_max_number }) as const;
  const session = { cost: '60.00' };
  const lessons = [
    lesson('07:00', 60, mara, 'Yoga', 5, '13', ofClass('Yoga Basics', '20.00', 12)),
    lesson('09:30', 60, mara, 'Personal training', 1, '', session),
    lesson('10:30', 60, tom, 'Personal training', 1, '', session),
    lesson('12:15', 45, tom, 'Strength', 4, '25', ofClass('Lunch Strength', '18.00', 10)),
    lesson('16:00', 60, jonas, 'Personal training', 0, '', session),
    lesson('17:30', 60, ines, 'Running', 6, '', ofClass('Track Running', '15.00', -1)),
  ];

  const now = clock.time();
  let turn = 0;
  const come = ({ id: event_id, reconcile_status }: EventRecord, client_id: string) => {
    const held = memberships.get(client_id);
    const isDone = reconcile_status === '2';
    db.event_clients.add({
      ...newBooking(),
      event_id,
      client_id,
      ...(isDone && { is_reconciled: 1, attendance: 'attended' }),
      ...(isDone && held && { paid_by: 'membership', client_membership_id: held.id }),
    });
  };

  for (let offset = -DAYS_BEFORE; offset <= DAYS_AHEAD; offset++) {
    const day = clock.day(offset);
    const weekday = weekdayOf(day);
    if (Number(weekday) > 5) continue;
    for (const { time, event, guests, danasDays } of lessons) {
      const date = `${day} ${time}:00`;
      const added = db.events.add({ ...event, date, reconcile_status: date < now ? '2' : '1' });
      for (let guest = 0; guest < guests; guest++) come(added, regulars[turn++ % regulars.length]!.id);
      // Jonas trains his own four clients.
      if (!guests) come(added, others[turn % 4]!.id);
      // What Dana did last week stands among the events that have a part to play.
      if (danasDays.includes(weekday) && (offset < -7 || offset > 0)) come(added, dana.id);
    }
  }
}

/** Something to book in every business: a class a day this week, and the hours of its trainers. */
export function addSmallTimetable(db: Db, clock: Clock): void {
  const location_id = db.locations.add({ name: 'Studio' }).id;
  const colors = { color: '#99ccff', color_text: '#2e3947' };
  db.event_categories.add({ name: 'Sessions', is_class: 0, ...colors });
  const category_id = db.event_categories.add({ name: 'Classes', is_class: 1, ...colors }).id;
  const [owner] = db.trainers.all();
  for (const { id } of db.trainers.all()) addWindow(db, clock, id);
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
