/*
 * Checks how the editor's form begins, for a new event and for one read from the service, and
 * which trainers an editor may choose. New events go through `start`, which fixes the clock and
 * supplies defaults that a case can override; saved ones begin with the shared `record`. The later
 * tests change the form further, to separate a trainer's edits from values that the service
 * supplies.
 */
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { eventPayload, isEventChanges, problemsOf } from './event-payload';
import { Editor, newEvent, savedEvent, trainersFor } from './event-start';

const owner: Editor = { staffId: undefined, mayEditAll: true, mayEditOwn: true };
/**
 * The rights are found by substring, so `all own` grants both, and `all` alone leaves out the
 * editor's own calendar.
 */
const staff = (rights: string): Editor => ({
  staffId: '7',
  mayEditAll: rights.includes('all'),
  mayEditOwn: rights.includes('own'),
});
const trainers = [
  new Trainer(Trainer.NO_ASSIGNED_TRAINER),
  new Trainer({ id: '5', is_owner: 1 }),
  new Trainer({ id: '7' }),
  new Trainer({ id: '9' }),
];

// The last two columns are the ids on offer and the one preselected. The filter counts for the
// owner alone: a single 9 gives 9, while 7 and 9 together fall back to the trainer marked as
// owner, 5. Staff who may not edit their own calendar start with nobody.
it.each([
  ['the owner', owner, ['9'], 'NULL 5 7 9', '9'],
  ['the owner, with more than one in the calendar', owner, ['7', '9'], 'NULL 5 7 9', '5'],
  ['staff with all calendars but their own', staff('all'), ['9'], 'NULL 5 9', 'NULL'],
  ['staff with their own calendar', staff('own'), ['9'], '7', '7'],
  ['staff with both', staff('all own'), ['9'], 'NULL 5 7 9', '5'],
])('trainers: %s', (_, editor, filter, choices, first) => {
  const ids = trainersFor(trainers, editor).map(({ id }) => id);
  expect([ids.join(' '), start({ editor, filter }).trainer_id]).toEqual([choices, first]);
});

/**
 * The default durations are in seconds: 2700 becomes 45 minutes and 5400 becomes 90.
 */
const user = new User({ default_cost: '55.50', default_session_duration: 2700, default_class_duration: 5400 });
const categories = [
  { id: '1', is_class: true },
  { id: '2', is_class: false },
] as never;

function start(details: object = {}) {
  const given = { isClass: false, date: new Date(2026, 2, 12, 14, 30), isHourSegment: false, clients: [] };
  const lists = { user, editor: owner, trainers, filter: [], categories, locations: [] };
  return newEvent({ ...given, ...lists, ...details }, new Date(2026, 2, 9, 23, 30));
}

// An hour after 23:30, cut to the full hour, is 00:00, while the day still comes from the given 12
// March. A tapped hour keeps its own 14:30. A request overrides day, time, length, client and
// trainer.
it.each([
  ['a session from the add button, late in the evening', {}, '2026-03-12 00:00 45 55.5 2'],
  ['a class', { isClass: true }, '2026-03-12 00:00 90 55.5 1'],
  ['an hour that was tapped', { isHourSegment: true }, '2026-03-12 14:30 45 55.5 2'],
  [
    'a session that a client asked for',
    {
      request: {
        client_id: 31,
        request_date: '2026-04-01 08:15:00',
        request_duration: '30',
        request_trainer_id: '9',
      },
    },
    '2026-04-01 08:15 30 55.5 2 31 9',
  ],
])('a new event: %s', (_, details, expected) => {
  const { date, time, durationM, cost, category_id, clientSelected, trainer_id } = start(details);
  const all = [date, time, durationM, cost, category_id, ...clientSelected, trainer_id].join(' ');
  // Just the beginning is compared, so rows without clients can leave out the trainer at the end.
  expect(all).toMatch(new RegExp(`^${expected}`));
});

/**
 * The service holds a fortnightly series as weekly with a frequency of 2, and a class without a
 * limit as -1. The form turns these into `fortnightly` and into `classUnlimited` with 0 places.
 */
const record = {
  id: '40',
  is_class: 1,
  date: '2026-03-10 09:15:00',
  duration: '3600',
  class_max_number: '-1',
  trainer_id: '',
  repeat_type: 'weekly',
  repeat_on: '1,3,5',
  frequency: '2',
  repeat_end: '',
  event_clients: [{ client_id: 31 }, { client_id: 32 }],
};

it('opens a saved event without counting that as an edit', () => {
  const event = savedEvent(record);
  expect(event).toMatchObject({
    ...{ date: '2026-03-10', time: '09:15', durationM: 60, trainer_id: 'NULL' },
    ...{ classUnlimited: true, class_max_number: 0, clientSelected: ['31', '32'] },
    ...{ isRecurring: true, repeat_type: 'fortnightly', repeatDays: { 1: true, 3: true, 5: true } },
    ...{ repeat_unlimited: true, class_cancellation_policy_type: 'minutes' },
  });
  expect(isEventChanges(event)).toBe(false);
});

it.each([
  ['without an end', { repeat_end: '0000-00-00' }],
  ['marked as endless, with the day up to which it is planned', { repeat_end: '2027-03-10', repeat_unlimited: '1' }],
])('keeps a series %s endless', (_, end) => {
  const event = savedEvent({ ...record, ...end });
  expect(eventPayload(event, true)).toMatchObject({ repeat_unlimited: 1 });
  expect(eventPayload(event, true)).not.toHaveProperty('repeat_end');
});

it('reads a member that is null as missing', () => {
  const empty = { description: null, big_description: null, restrict_booking_package_ids: null, repeat_type: null };
  const event = savedEvent({ ...record, ...empty });
  expect(problemsOf(event).map(({ field }) => field)).toEqual(['description']);
  expect(eventPayload(event)).toMatchObject({ description: '', big_description: '' });
});

it('counts as an edit what the trainer changes, and nothing else', () => {
  const event = savedEvent(record);
  event.fill({ restrict_booking_opts: 'payment_only', notes: 'From the service' });
  event.addBooked('33');
  expect([isEventChanges(event), event.clientSelected]).toEqual([false, ['31', '32', '33']]);

  event.notes = 'Mine';
  // The edited notes stay, but their saved value moves to `Late`, so entering `Late` below matches
  // it and the edit is gone. The plan was not edited and simply follows.
  event.fill({ notes: 'Late', workout_plan: 'Late too' });
  expect([isEventChanges(event), event.notes, event.workout_plan]).toEqual([true, 'Mine', 'Late too']);
  event.notes = 'Late';
  expect(isEventChanges(event)).toBe(false);
});

// A full class of 2 grows to 3 with the third client; one with 9 places has room and keeps 9.
it('makes room in a class where the service did', () => {
  const full = savedEvent({ ...record, class_max_number: 2 });
  full.addBooked('33');
  const roomy = savedEvent({ ...record, class_max_number: 9 });
  roomy.addBooked('33');
  expect([full.class_max_number, roomy.class_max_number]).toEqual([3, 9]);
});
