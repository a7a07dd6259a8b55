/*
 * Fills the current week of the demo's clock with classes of one hour and books clients into them.
 * It writes to the records directly, so it has to run before the app loads them.
 */
import { newBooking, newEvent } from '../../demo/records/calendar';
import { recordsOf } from '../../demo/records/db';
import { toDay } from '../../demo/rules/dates';
import type { Demo } from '../../demo/start';
import { daysOf, period } from '#calendar/data/periods';

/** Adds classes until the owner of the sample business has `count` events this week. */
export function fillWeek({ db: all, clock }: Demo, count: number): void {
  const owner = all.trainers.find({ email: 'owner@northside.example' })!;
  const db = recordsOf(all, owner.business_id);
  const days = daysOf(period('week', clock.now(), 1)).map(toDay);
  const categories = db.event_categories.all();
  const clients = db.clients.all();
  // Only the owner's events on these seven days count towards the total; the time is cut off to
  // compare days.
  const known = db.events.where(({ date, trainer_id }) => trainer_id === owner.id && days.includes(date.slice(0, 10)));
  for (let index = known.length; index < count; index++) {
    // The day moves with each event and the hour after every seven, from 06 to 19. After 98 events
    // the slots repeat, so 300 events put three or four into each.
    const hour = String(6 + (Math.floor(index / 7) % 14)).padStart(2, '0');
    const { id: event_id } = db.events.add({
      ...newEvent(),
      is_class: 1,
      date: `${days[index % 7]} ${hour}:00:00`,
      duration: 3600,
      description: `Class ${index}`,
      trainer_id: owner.id,
      category_id: categories[index % categories.length]!.id,
      class_rate: '20.00',
      class_max_number: 12,
    });
    // Up to five neighbouring clients per class, from a start that moves on: event 52 takes the
    // third to the seventh.
    for (const { id: client_id } of clients.slice(index % 50, (index % 50) + 5)) {
      db.event_clients.add({ ...newBooking(), event_id, client_id });
    }
  }
}
