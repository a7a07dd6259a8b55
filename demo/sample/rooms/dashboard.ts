/*
 * Adds reminders before, on and after the sample's current day, for mara unless a call names
 * another trainer.
 */
import type { BaseSample } from '../base';

const CHORES = [
  'Order resistance bands',
  'Send the newsletter',
  'Plan the next class timetable',
  'Service the rowing machines',
  'Check the first-aid kit',
  'Pay the studio rent',
  'Call the new leads',
  'Post the member of the month',
];

export function addDashboardSample({ db, clock, staff, clients }: BaseSample) {
  // details is spread last, so a call can replace any default, as the evening class reminder does
  // with trainer_id.
  const remind = (days: number, description: string, details = {}) =>
    db.reminders.add({
      trainer_id: staff.mara.id,
      client_id: '',
      date: clock.day(days),
      description,
      is_starred: 0,
      ...details,
    });

  remind(-6, 'Return the borrowed kettlebells');
  remind(-1, 'Renew the liability insurance\nAsk about outdoor classes', { is_starred: 1 });
  remind(0, 'Ask Dana how her knee is doing', { client_id: clients.dana.id });
  remind(2, 'Book the first-aid refresher', { is_starred: 1 });
  // Runs from day 4 to day 84 in steps of four. The eight chores repeat, so index 8, on day 36,
  // orders the resistance bands again.
  for (let index = 0; index < 21; index++) remind(4 + index * 4, CHORES[index % CHORES.length]!);
  remind(1, 'Cover the evening class', { trainer_id: staff.tom.id });
  return {};
}
