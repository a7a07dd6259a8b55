/*
 * Builds forms through savedEvent, lays changes over them, and compares what eventPayload would
 * send, or which messages problemsOf gives, with tables of expected values. The cases share one
 * record and one weekly series, so a row names just what differs. Tables about the series pick the
 * fields by name and compare them exactly, which also catches a field that should not be sent.
 */
import { EventForm } from './event-form';
import { eventPayload, problemsOf } from './event-payload';
import { savedEvent } from './event-start';

/**
 * Months count from 0 here, so this is noon on 9 March 2026, the day before the record's event.
 * The hour matters: an end date of 2026-03-09 is read as midnight and so already lies in the past.
 */
const now = new Date(2026, 2, 9, 12, 0);

const record = {
  date: '2026-03-10 09:15:00',
  duration: 3600,
  description: 'Flow',
  big_description: 'Bring a towel',
  class_max_number: 12,
  class_rate: '20.00',
  cost: '60.00',
  trainer_id: '5',
};

/**
 * `is_class` and `id` go into the record too, so the form is built with them. The changes are then
 * assigned directly, like a trainer's edits, and win over what savedEvent has set.
 */
function form(changes: Partial<EventForm>): EventForm {
  return Object.assign(savedEvent({ ...record, is_class: changes.is_class, id: changes.id ?? '' }), changes);
}

/**
 * Day 6 is present but unticked, so the series cases expect "2,4".
 */
const weekly: Partial<EventForm> = {
  isRecurring: true,
  repeat_type: 'weekly',
  repeatDays: { 2: true, 4: true, 6: false },
  repeat_end: '2026-06-01',
  repeat_unlimited: false,
};

describe('what is sent', () => {
  // Fields that a row leaves out are not checked. The last two rows differ in `{}` and null: an
  // empty map says that nobody holds anything and turns `use_subscription` off, while null says
  // that the answer is still to come and leaves it on.
  it.each<[string, Partial<EventForm>, object]>([
    [
      'a session, with its text where a class has its name',
      { big_description: 'Intervals', session_type_id: '8' },
      { description: 'Intervals', big_description: null, cost: 60, session_type_id: '8', trainer_id: '5' },
    ],
    [
      'a class without a limit, without a trainer',
      { is_class: true, classUnlimited: true, class_max_number: 0, trainer_id: 'NULL' },
      { description: 'Flow', big_description: 'Bring a towel', class_max_number: -1, trainer_id: null },
    ],
    [
      'a free class that takes payments only',
      { is_class: true, class_rate: 0, restrict_booking_opts: 'payment_only' },
      { class_rate: 0, restrict_booking_opts: 'Default' },
    ],
    [
      'a room that was switched off',
      { show_hide_event_rooms: false, shared_room_event_id: '3' },
      { show_hide_event_rooms: false, shared_room_event_id: '' },
    ],
    [
      'rates that were switched off',
      { trainer_session_rate: '45', trainer_session_rate_mode: 'number' },
      { trainer_session_rate: 0, trainer_session_rate_mode: 'number' },
    ],
    [
      'packages that nobody holds',
      { use_subscription: true, clientSelected: ['31'], servicesToDeduct: {} },
      { use_subscription: false },
    ],
    [
      'packages, while it is not known who holds one',
      { use_subscription: true, clientSelected: ['31'], servicesToDeduct: null },
      { use_subscription: true },
    ],
  ])('%s', (_, changes, expected) => expect(eventPayload(form(changes))).toMatchObject(expected));

  // The boolean is `isFuture`. A saved event with false sends none of the repeat fields; with true
  // the whole series goes along, plus `end_date` and `editmode`.
  it.each<[string, Partial<EventForm>, boolean, object]>([
    [
      'a new weekly series',
      weekly,
      false,
      { repeat_type: 'weekly', frequency: 1, repeat_end: '2026-06-01', repeat_on: '2,4', repeat_days: [2, 4] },
    ],
    [
      'a new fortnightly series: every second week',
      { ...weekly, repeat_type: 'fortnightly' },
      false,
      { repeat_type: 'weekly', frequency: 2, repeat_end: '2026-06-01', repeat_on: '2,4', repeat_days: [2, 4] },
    ],
    [
      'a new series without end',
      { ...weekly, repeat_type: 'monthly', repeat_on: '31', repeat_unlimited: true, repeat_end: '' },
      false,
      { repeat_type: 'monthly', frequency: 1, repeat_unlimited: 1, repeat_on: 31, repeat_days: [] },
    ],
    [
      'a new yearly series, on the day of its first event',
      { ...weekly, repeat_type: 'yearly', repeat_on: '5' },
      false,
      { repeat_type: 'yearly', frequency: 1, repeat_end: '2026-06-01', repeat_on: '', repeat_days: [] },
    ],
    ['one event of a series', { ...weekly, id: '40' }, false, { allow_add_recurring_events_to_end: 1 }],
    [
      'one event and the later ones',
      { ...weekly, id: '40' },
      true,
      {
        ...{ repeat_type: 'weekly', frequency: 1, repeat_end: '2026-06-01', repeat_on: '2,4', repeat_days: [2, 4] },
        ...{ end_date: '2026-06-01', allow_add_recurring_events_to_end: 1, editmode: 'all' },
      },
    ],
  ])('%s', (_, changes, isFuture, expected) => {
    // A series field whose name has none of these beginnings would escape the comparison below.
    const names = /^(repeat|frequency|end_date|allow|weekly|editmode)/;
    const sent = Object.entries(eventPayload(form(changes), isFuture)).filter(([name]) => names.test(name));
    expect(Object.fromEntries(sent)).toEqual(expected);
  });

  // Saved days 1, 3, 5 against ticked 2, 3: 3 is in both, 1 and 5 are gone, 2 is new. After a
  // monthly series there are no earlier weekdays to compare, so 2 and 3 are both new, and are sent
  // as numbers.
  it.each([
    [
      'other weekdays',
      'weekly',
      {
        weekly_recurring_editable_mode: 1,
        weekly_recurring_editable_days: { 3: 3 },
        weekly_recurring_deleted: ['1', '5'],
        weekly_recurring_new_events: ['2'],
      },
    ],
    ['weeks in place of months', 'monthly', { weekly_recurring_new_events: [2, 3] }],
  ])('a changed schedule: %s', (_, repeat_type, expected) => {
    const event = savedEvent({ ...record, id: '40', repeat_type, repeat_on: repeat_type === 'weekly' ? '1,3,5' : '9' });
    // Assigned and not filled in: `fill` would write the new schedule into `event.saved` as well,
    // and no difference would be left to send.
    Object.assign(event, { repeat_type: 'weekly', repeatDays: { 2: true, 3: true }, isEditRecurringSchedule: true });
    const sent = Object.entries(eventPayload(event, true)).filter(([name]) => name.startsWith('weekly'));
    expect(Object.fromEntries(sent)).toEqual(expected);
  });

  it('notifies whom the trainer has ticked, where the switch is on', () => {
    const notifyInfo = [
      { id: '31', email: 'a@b.example', checked: true, checked_sms: true },
      { id: '32', email: 'c@d.example', checked: false },
    ] as unknown as EventForm['notifyInfo'];
    // Client 31 is ticked for SMS too, but the case turns on `notify_clients` alone, so the SMS
    // list is expected to be empty.
    const event = form({ clientSelected: ['31', '32'], notifyInfo, notify_clients: true });
    expect(eventPayload(event)).toMatchObject({ notify_clients_ids: ['31'], notify_sms_clients_ids: [] });
  });
});

// The last row lacks an end date and still has no problem: a saved event without `isFuture` is
// saved alone, so the series rules do not apply.
it.each<[string, Partial<EventForm>, readonly string[]]>([
  ['a whole session', {}, []],
  [
    'everything at once, in order',
    { is_class: true, time: '', show_hide_event_rooms: true, description: ' ', class_max_number: 0 },
    [
      'Please choose a time',
      'Please select room',
      'Please enter class name field',
      'Please select how many spaces are available',
    ],
  ],
  ['a class without a limit', { is_class: true, classUnlimited: true, class_max_number: 0 }, []],
  ['a series without an end date', { ...weekly, repeat_end: '' }, ['Select a recurring end date']],
  ['a series that never ends', { ...weekly, repeat_end: '', repeat_unlimited: true }, []],
  [
    'a series that ends today, on no weekday',
    { ...weekly, repeat_end: '2026-03-09', repeatDays: { 2: false } },
    ["Please enter 'Repeat Until' date in the future", "Please select 'Repeat On' recurring options"],
  ],
  ['one event of such a series', { ...weekly, id: '40', repeat_end: '' }, []],
])('what keeps it from being saved: %s', (_, changes, expected) => {
  // Passing `now` keeps the result independent of the day on which the tests run.
  expect(problemsOf(form(changes), false, now).map(({ message }) => message)).toEqual(expected);
});
