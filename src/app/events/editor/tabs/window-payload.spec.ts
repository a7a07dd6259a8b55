/*
 * Pins down how a window travels between the form and the service. The payload tests build a form
 * with open and compare what windowPayload would send; the details tests go the other way through
 * savedWindow. The last two tables check which fields WINDOW_RULES marks and how windowTrainers
 * sorts and chooses. Most rows state only the fields that differ from a shared base, so a change
 * to a base touches many rows at once.
 */
import { Timeslot } from '#core/models/calendar/timeslot';
import { Trainer } from '#core/models/account/trainer';
import { savedWindow, WINDOW_RULES, windowForm, windowPayload, windowTrainers } from './window-payload';

/**
 * Loose on purpose of the tables: a row names just the fields it is about.
 */
type Sent = Record<string, unknown>;

/**
 * A new window, as it has no id: blocked, for the whole day and without a rule. The row's fields
 * come last and win over these.
 */
const open = (fields: Partial<Timeslot> = {}) =>
  windowForm({ date: '2026-03-02', until_date: '2026-04-30', type: 'blocked', slot_trainer_id: '5', ...fields });
/**
 * Day 3 is present but false, which proves that an unticked day is not sent: only '1' and '7' are
 * expected.
 */
const weekly = { is_recurring: true, frequency_type: '7', repeat_days: { 1: true, 7: true, 3: false } };

// The one test of the complete payload. The form has a last day, yet until_date is expected as
// null, because a window without a rule has no use for it.
test('a whole day, which needs no choice but its type', () => {
  expect(windowPayload(open({ trainer_id: '4' }))).toEqual({
    mode: 'edit',
    is_reccuring: null,
    type: 'blocked',
    slot_trainer_id: '5',
    trainer_id: '4',
    block_description: '',
    'selected-date-value': '2026-03-02',
    whole_day: 'on',
    time_from: null,
    time_to: null,
    repeatype_rec: null,
    frequency: 1,
    RepeatDays: [],
    until_date: null,
    date_from: null,
    date_to: null,
  });
});

/**
 * Equal to the last day in open, so these rows prove that the form's value is passed on.
 */
const until = { until_date: '2026-04-30' };
// Each row gives the fields set on the form, a part of the payload, and names that must not occur
// in it. In the fortnight row, a frequency of 2 is expected as every 4 weeks: type '7' with
// frequency 4.
test.each<[string, Partial<Timeslot>, sent: Sent, absent?: string[]]>([
  [
    'from nine to half past six',
    { wholeday: false, start_time: '09:00', end_time: '18:30' },
    { time_from: '9:00 am', time_to: '6:30 pm' },
    ['whole_day'],
  ],
  ['noon', { wholeday: false, start_time: '00:05', end_time: '12:00' }, { time_from: '12:05 am', time_to: '12:00 pm' }],
  ['weekly', weekly, { repeatype_rec: '7', RepeatDays: ['1', '7'], is_recurring_options: 'on', ...until }],
  [
    'every second fortnight',
    { ...weekly, frequency_type: '14', frequency: 2 },
    { repeatype_rec: '7', frequency: 4, RepeatDays: ['1', '7'], ...until },
  ],
  ['monthly', { ...weekly, frequency_type: '30' }, { repeatype_rec: '30', RepeatDays: [], ...until }],
  ['yearly', { ...weekly, frequency_type: '365' }, { repeatype_rec: '365', RepeatDays: [], until_date: null }],
  [
    'a range',
    { ...weekly, frequency_type: 'range', start_date: '2026-03-02', end_date: '2026-03-06' },
    { repeatype_rec: 'range', until_date: null, date_from: '2026-03-02', date_to: '2026-03-06' },
  ],
])('a new window: %s', (_, fields, sent, absent = []) => {
  const payload = windowPayload(open(fields));
  expect(payload).toMatchObject(sent);
  // toMatchObject ignores extra fields, so absence needs its own check. It tests for the name,
  // since whole_day has to be left out, not sent as null.
  expect(absent.filter((name) => name in payload)).toEqual([]);
});

// The arguments after the window are isFuture and isForced, so the last row forces the save of a
// single day.
test.each<[string, Parameters<typeof windowPayload>, sent: Sent]>([
  ['one day', [open({ id: '9', ...weekly })], {}],
  ['this and the later days', [open({ id: '9', ...weekly }), true], { is_recurring_options: 'on' }],
  ['in spite of others', [open({ id: '9', ...weekly }), false, true], { force_add: 1 }],
])('an existing window: %s', (_, args, sent) => {
  const { is_recurring_options, force_add, ...rest } = windowPayload(...args) as Sent;
  // toEqual treats an undefined field like a missing one, so the empty object of the first row
  // means that neither option was sent.
  expect({ is_recurring_options, force_add }).toEqual({ ...sent });
  expect(rest).toMatchObject({ id_area: '9', block_id: '9', is_reccuring: 1 });
});

/**
 * Its trainer_id '5' is expected as slot_trainer_id, while trainer_id '4' comes from
 * create_slot_trainer in the details.
 */
const frame = new Timeslot({ id: '9-2026-03-02', date: '2026-03-02', trainer_id: '5' });
const details = { block_type: 1, create_slot_trainer: 4, whole_day: 1, recurring_type: 0, is_recurring: 0 };
// Flags arrive as 0 and 1, and days in words. Sunday arrives as repeat_days0 and is expected under
// key 7. A frequency of 0 is expected as 1.
test.each<[string, details: Sent, window: Partial<Timeslot>]>([
  [
    'a whole day',
    { ...details, frequency: 0, block_description: 'Course' },
    { type: 'blocked', wholeday: true, is_recurring: false, frequency: 1, block_description: 'Course' },
  ],
  [
    'an afternoon',
    { ...details, block_type: 0, whole_day: 0, time_from: '12:30 PM', time_to: '06:00 pm' },
    { type: 'avail', wholeday: false, start_time: '12:30', end_time: '18:00' },
  ],
  [
    'every Wednesday and Sunday',
    { ...details, is_recurring: 1, recurring_type: 7, until_date: '30 April, 2026', repeat_days0: 1, repeat_days3: 1 },
    { is_recurring: true, frequency_type: '7', until_date: '2026-04-30', repeat_days: { 3: true, 7: true } },
  ],
  [
    'a range',
    { ...details, recurring_type: 'range', range_date_from: '02 March, 2026', range_date_to: '06 March, 2026' },
    { frequency_type: 'range', start_date: '2026-03-02', end_date: '2026-03-06' },
  ],
])('the details of %s', (_, answer, window) => {
  const known = { id: frame.id, date: frame.date, slot_trainer_id: '5', trainer_id: '4' };
  expect({ ...savedWindow(frame, answer) }).toMatchObject({ ...known, ...window });
});

const timed = { wholeday: false, start_time: '09:00', end_time: '18:00' };
/**
 * Starts and ends on the same day, which is allowed; rows that need a wrong range change one end.
 */
const range = { frequency_type: 'range', start_date: '2026-03-02', end_date: '2026-03-02' };
// The last column lists the marked fields in the order of WINDOW_RULES. The last row has an id, so
// its missing last day is not marked.
test.each<[string, Partial<Timeslot>, marked: string[]]>([
  ['nothing missing', { ...timed, ...weekly }, []],
  ['no type', { type: '' as Timeslot['type'] }, ['type']],
  ['no times', { ...timed, start_time: '', end_time: '' }, ['start_time', 'end_time']],
  ['no last day', { ...weekly, until_date: '' }, ['until_date']],
  ['no range', { ...range, start_date: '', end_date: '' }, ['start_date', 'end_date']],
  ['the end first', { ...timed, end_time: '08:59' }, ['end_time']],
  ['the end at the start', { ...timed, end_time: '09:00' }, []],
  ['one day as a range', range, []],
  ['the last day first', { ...range, end_date: '2026-03-01' }, ['end_date']],
  ['no weekday', { ...weekly, repeat_days: { 1: false } }, ['repeat_days']],
  ['an endless rule that is there already', { id: '9', ...weekly, until_date: '' }, []],
])('a window with %s', (_, fields, marked) => {
  const broken = WINDOW_RULES.filter((rule) => rule.isBroken(open(fields)));
  // Compares the full list, so a field marked twice would fail. With both times empty, only the
  // two required rules apply, as '' is not less than ''.
  expect(broken.map(({ field }) => field)).toEqual(marked);
});

const trainers = ['1', '2', '3'].map((id) => new Trainer({ id }));
// The order is written as joined ids: '312' means 3, then 1, then 2. In the row 'others' the
// user's own id 2 is outside the filter, so the first of the filter, 3, is chosen.
test.each<[string, filter: string[], own: string, order: string, chosen: string]>([
  ['nobody', [], '2', '123', '2'],
  ['one other', ['3'], '2', '312', '3'],
  ['the user too', ['3', '2'], '2', '321', '2'],
  ['others', ['3', '1'], '2', '312', '3'],
  ['somebody whom the user may not edit', ['8'], '2', '123', '2'],
])('trainers while the calendar shows %s', (_, filter, own, order, chosen) => {
  const choice = windowTrainers(trainers, filter, own);
  expect([choice.trainers.map(({ id }) => id).join(''), choice.chosenId]).toEqual([order, chosen]);
});
