/*
 * Exercises the calendar through signed-in callers: rights on events, reconciling, refunds, series
 * and blocked time windows. Each test gets a fresh demo with its clock at 2026-03-02 09:00,
 * changes sample records directly where it needs another starting point, sends requests, and then
 * compares the answers with the records in the demo's database. Sample records are live objects,
 * so a check after a request sees what that request stored. Amounts are decimal texts in requests
 * but whole hundredths in balances, where a positive number is what the client owes.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Calendar } from '#core/models/calendar/calendar';
import { Event } from '#core/models/calendar/event';
import type { EventRecord } from './records/calendar';
import type { Permission } from './records/people';
import { membershipCredits, packageCredits } from './rules/services/holdings';
import { balanceOf } from './rules/payments/money';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
let owner: Caller;
beforeEach(async () => {
  demo = await startDemo({ now: '2026-03-02 09:00' });
  owner = await new Caller(demo).signIn('owner@northside.example');
});
afterEach(() => demo.stop());

type Answer = Record<string, unknown>;
/**
 * Bookings with has_left set stay in the table but do not count as clients of the event.
 */
const clientsOf = ({ id }: EventRecord) =>
  demo.db.event_clients.where({ event_id: id, has_left: 0 }).map(({ client_id }) => client_id);

/** The request of the event page for an event as it is. */
function formOf(event: EventRecord, changes: Answer = {}): Answer {
  // The id travels as eid, and date and duration are taken out because the form sends them in
  // other members. The changes are spread last, so they win over everything taken from the event.
  const { id: eid, date, duration, ...rest } = event;
  // A stored '2026-03-04 06:30:00' becomes the date '2026-03-04' and the time '06:30', and a
  // duration of 3600 becomes 60 minutes with the hours left at 0.
  const day = { date: date.slice(0, 10), time: date.slice(11, 16), duration_hours: 0, duration_mins: duration / 60 };
  return { ...rest, eid, ...day, clients: clientsOf(event), ...changes };
}

describe('rights on events', () => {
  const OWN: Permission[] = ['CALENDAR_OWN_EDIT', 'CALENDAR_OWN_RECONCILE'];
  const open = { disabled_edition: 0, reconcile_only_allowed: 0, prevent_editing_past_reconciled_bookings: 0 };
  // The columns are the title, whose event it is, the permissions tom signs in with, the members
  // expected in the answer, and whether he may cancel the event and read its reconcile data. An
  // undefined fourth column means that the event is not returned at all. Seeing and editing are
  // separate rights: with CALENDAR_ALL_EDIT but without CALENDAR_ALL, another's event stays hidden
  // and can still be cancelled.
  it.each<[string, 'tom' | 'mara', Permission[], object | undefined, boolean, boolean]>([
    ['own event', 'tom', OWN, open, true, true],
    [
      'own event, with the keys for others only',
      'tom',
      ['CALENDAR_ALL_EDIT'],
      { ...open, disabled_edition: 1 },
      false,
      false,
    ],
    ['own event to reconcile', 'tom', [OWN[1]!], { disabled_edition: 1, reconcile_only_allowed: 1 }, false, true],
    ["another's event", 'mara', [...OWN, 'CALENDAR_ALL_EDIT'], undefined, true, false],
    ["another's event to look at", 'mara', [...OWN, 'CALENDAR_ALL'], { ...open, disabled_edition: 1 }, false, false],
    [
      "another's event with all keys",
      'mara',
      ['CALENDAR_ALL', 'CALENDAR_ALL_EDIT', 'CALENDAR_ALL_RECONCILE'],
      open,
      true,
      true,
    ],
    [
      'prices hidden',
      'tom',
      [...OWN, 'HIDE_BOOKING_PRICES'],
      { calendar_hide_prices: 1, class_rate: '20.00' },
      true,
      true,
    ],
  ])('%s', async (_, of, keys, seen, mayEdit, mayReconcile) => {
    // The computed key picks the trainer named by the row, and the event is then handed to that
    // trainer, so one sample event serves as tom's own and as another's.
    const { tom, halfDone, [of]: trainer } = demo.sample;
    halfDone.trainer_id = trainer.id;
    tom.permissions = keys;
    const caller = await new Caller(demo).signIn(tom.email);
    const { member } = await caller.get(Event.CODE, { event_id: halfDone.id });
    if (seen) expect(member).toMatchObject({ [halfDone.id]: seen });
    else expect(member).toBeUndefined();
    const reconciled = await caller.get(Event.GET_RECONCILE_DATA_REQUEST, { event_id: halfDone.id });
    expect(!reconciled.envelope.error).toBe(mayReconcile);
    // The cancellation comes after both reads, so that they see the event as it was.
    const changed = await caller.set(Event.CANCEL_REQUEST, { event_id: halfDone.id, uncancel: 0, all: 0 });
    expect(!changed.envelope.error).toBe(mayEdit);
  });

  it('end with the reconciling for staff who may not change the past', async () => {
    const { tom, doneClass } = demo.sample;
    tom.permissions = [...tom.permissions, 'PREVENT_EDITING_PAST_RECONCILED_BOOKINGS'];
    const caller = await new Caller(demo).signIn(tom.email);
    const { member } = await caller.get(Event.CODE, { event_id: doneClass.id });
    expect(member).toMatchObject({
      [doneClass.id]: { disabled_edition: 0, prevent_editing_past_reconciled_bookings: 1 },
    });
    // The two refusals look different: a save reports its error inside the member, while a removal
    // comes back without any result.
    expect((await caller.set(Event.CODE, formOf(doneClass))).member).toEqual({ errors: 'No permission' });
    expect((await caller.delete(Event.CODE, doneClass.id)).envelope).not.toHaveProperty('result');
  });
});

describe('reconciling a client', () => {
  const charge = { amount: '20.00', event_cost: 140 };
  const cash = { 'new-payment': 1, payment_amount: '20.00', payment_date_f: '2026-03-02', type: 'cash' };
  // The pair holds how much the balance rises and how many credits are used by reconciling; the
  // last number is what remains on the balance after unreconciling. With cash, a charge of 2000
  // and a payment of 2000 cancel out to 0, and unreconciling takes back only the charge, which
  // leaves -2000. A card payment is given back as well, so it ends at 0.
  it.each([
    ['on account', 'gina', charge, [2000, 0], 0],
    ['from the credit of the account', 'omar', charge, [2000, 0], 0],
    ['with a package', 'kim', { ...charge, client_package_id: 'package' }, [0, 1], 0],
    ['with a membership', 'member', { ...charge, membership_owing_id: 'membership' }, [0, 1], 0],
    ['with a period of it', 'member', { ...charge, membership_owing_id: 'period' }, [0, 1], 0],
    ['with the stored card', 'dana', { ...charge, ...cash, type: 'stripe' }, [0, 0], 0],
    ['with cash, which stays', 'dana', { ...charge, ...cash }, [0, 0], -2000],
    ['for nothing', 'dana', { ...charge, reconcile_attendance: 'no show', nocharge: 1 }, [0, 0], 0],
    ['for nothing, though it has paid', 'dana', { ...charge, ...cash, nocharge: 1 }, [-2000, 0], -2000],
  ] as const)('%s: unreconciling gives all of it back', async (_, who, request, [owed, used], left) => {
    const { db, sample } = demo;
    const { id: client_id } = sample[who];
    // Computed afresh on each call, because the test compares the state before, between and after
    // the requests. Credits of packages and memberships are added up, so using either kind shows
    // as one less.
    const state = () => ({
      balance: balanceOf(db, client_id),
      credits: [
        ...db.client_packages.where({ client_id }).map((held) => packageCredits(db, held, sample.openClass)),
        ...db.client_memberships.where({ client_id }).map((held) => membershipCredits(db, held, sample.openClass)),
      ].reduce((total, count) => total + count, 0),
    });
    const membership = db.client_memberships.find({ client_id })?.id;
    const ids: Readonly<Record<string, string | undefined>> = {
      package: db.client_packages.find({ client_id })?.id,
      membership,
      period: db.periods.find({ of_id: membership })?.id,
    };
    // The table is built before any demo exists, so it holds words such as 'package' in place of
    // ids. They are swapped for the client's real ids here, and a value without an entry, such as
    // '20.00', passes unchanged.
    const named = Object.fromEntries(Object.entries(request).map(([name, value]) => [name, ids[value] ?? value]));
    const before = state();
    const form = { cid: client_id, eid: sample.openClass.id, reconcile_attendance: 'attended', ...named };
    expect((await owner.set(Event.RECONCILE_CLIENT_REQUEST, form)).member).toEqual({ success: 1 });
    expect(state()).toEqual({ balance: before.balance + owed, credits: before.credits - used });
    // Sending the same form again must fail, or a client could be charged twice for one event.
    expect((await owner.set(Event.RECONCILE_CLIENT_REQUEST, form)).member).toHaveProperty('error');

    const { id: event_client_id } = db.event_clients.find({ event_id: sample.openClass.id, client_id })!;
    await owner.set(Event.UNRECONCILE_CLIENT_REQUEST, { event_client_id });
    expect(state()).toEqual({ ...before, balance: before.balance + left });
  });
});

it('gives back once what a client paid whom the trainer takes off, and nothing that is not ticked', async () => {
  const { morningFlow, dana, omar, kim } = demo.sample;
  const package_ = demo.db.client_packages.find({ client_id: kim.id })!;
  const ways = { dana: 'pay_with_card', omar: 'pay_with_incredit', kim: 'deduct_package' };
  for (const [who, mode] of Object.entries(ways)) {
    const choice = { diff_account_id: dana.business_id };
    const caller = await new Caller(demo).signIn(`${who}@northside.example`, choice);
    // Only kim names a package. For the others the spread of false adds no member.
    const request = { event_id: morningFlow.id, mode, ...(who === 'kim' && { client_package_id: package_.id }) };
    expect((await caller.set(Event.BOOK_CLASS_REQUEST, request)).member).toEqual({ success: 1 });
  }
  const clients_ids = [dana.id, omar.id, kim.id];
  const { member } = await owner.get(Event.GET_EVENT_BOOKED_CLIENTS, { event_id: morningFlow.id });
  // toMatchObject also compares the length of arrays, so the list must hold exactly the three who
  // booked.
  expect(Object.values(member as object)).toMatchObject(clients_ids.map(() => ({ type: 'checkbox' })));

  const clients = clientsOf(morningFlow).filter((id) => !clients_ids.includes(id));
  // All three are taken off, but only dana is ticked for a refund.
  const removal = { event_id: morningFlow.id, clients_ids, notify: false, refund_clients_ids: [dana.id] };
  await owner.set(Event.SET_EVENT_BOOKED_CLIENTS, removal);
  // The page saves the event after the removal, with the same clients missing from its list. This
  // second request must not refund dana again, which is why exactly one refunded payment of 20.00
  // is expected below.
  const saved = await owner.set(Event.CODE, formOf(morningFlow, { clients }));
  expect(saved.member).toMatchObject({ new_ids: morningFlow.id });
  expect(clientsOf(morningFlow)).toEqual(clients);
  expect(demo.db.payments.where({ client_id: dana.id, type: 'stripe', refunded: 1 })).toMatchObject([
    { amount: '0.00', refunded_amount: '20.00' },
  ]);
  // Omar and kim were not ticked, so these two checks pin down the credit on his account and the
  // classes left in her package.
  expect(balanceOf(demo.db, omar.id)).toBe(-4000);
  expect(packageCredits(demo.db, package_, morningFlow)).toBe(4);
});

it('keeps the number of places when a client is marked as absent, and as present again', async () => {
  const { openClass } = demo.sample;
  const [booking] = demo.db.event_clients.where({ event_id: openClass.id });
  const places = openClass.class_max_number;
  // Absent is sent twice to show that a repetition does not add a second place. With 10 places the
  // stored maximum goes to 11, stays at 11, and returns to 10 when the client is present again.
  for (const checked_out of [1, 1, 0]) {
    await owner.set(Event.SET_CHECKIN_REQUEST, {
      checkin_clients_data: [{ event_client_id: booking!.id, checked_out, checked_in: 0 }],
    });
    // What the app shows as places leaves out one for everybody who has cancelled.
    expect(openClass.class_max_number - checked_out).toBe(places);
  }
});

describe('a series', () => {
  const repeat = { repeat_type: 'weekly', repeat_on: '2', repeat_days: [2], frequency: 1, repeat_end: '2026-05-19' };
  const all = { ...repeat, editmode: 'all', end_date: '2026-05-19', allow_add_recurring_events_to_end: 1 };
  const eventsOf = (name: string) => demo.db.events.where({ description: name });
  // Looked up on each call, because the position depends on the current name: once the later
  // events are renamed, only two are left under 'Morning Flow' and there is no third.
  const third = () => eventsOf('Morning Flow')[2]!;

  it('is made with an event for each of its days', async () => {
    const { dana, morningFlow } = demo.sample;
    const form = formOf(morningFlow, {
      eid: undefined,
      date: '2026-03-04',
      time: '06:30',
      description: 'Row',
      clients: [dana.id],
    });
    // Days 3 and 5 are Wednesday and Friday, in every second week. From 03-04 this gives 03-04 and
    // 03-06, skips the next week, then gives 03-18 and 03-20; the following pair would start on
    // 04-01, after the end.
    const rule = {
      repeat_type: 'weekly',
      frequency: 2,
      repeat_days: [3, 5],
      repeat_on: '3,5',
      repeat_end: '2026-03-31',
    };
    const { member } = await owner.set(Event.CODE, { ...form, ...rule });
    const row = eventsOf('Row');
    expect(row.map(({ date }) => date.slice(5, 16))).toEqual([
      '03-04 06:30',
      '03-06 06:30',
      '03-18 06:30',
      '03-20 06:30',
    ]);
    expect(row.every((event) => clientsOf(event).length === 1)).toBe(true);
    expect(member).toMatchObject({ new_ids: row[0]!.id, new_events: { [row[3]!.id]: { repeat_type: 'weekly' } } });
    // The same form with no places is refused as a whole, with a text for the user in errors.
    const refused = await owner.set(Event.CODE, { ...form, class_max_number: 0 });
    expect(refused.member).toEqual({ errors: 'Please select how many spaces are available' });
  });

  it('changes from one event on, whose clients the later ones get when asked', async () => {
    const { dana, kim } = demo.sample;
    const [, , , fourth] = eventsOf('Morning Flow');
    const changes = {
      ...all,
      description: 'Late Flow',
      time: '08:30',
      class_max_number: 1,
      clients: [dana.id, kim.id],
    };
    // Only the fourth event says what to do with clients beyond the new maximum of 1.
    const full_events = { [fourth!.id]: 'to_wait_list' };
    // Despite its name, not_update_future_clients set to true gives the later events the clients
    // of this form; the next test sends false and the later events keep theirs.
    await owner.set(Event.CODE, formOf(third(), { ...changes, not_update_future_clients: true, full_events }));
    expect(eventsOf('Morning Flow')).toHaveLength(2);
    const later = eventsOf('Late Flow');
    expect(later).toHaveLength(10);
    expect(later.every(({ date }) => date.endsWith('08:30:00'))).toBe(true);
    // The fourth event keeps one client and puts kim on its waiting list. The others take both
    // clients although the maximum is 1, since full_events does not name them.
    expect(later.map((event) => clientsOf(event).length)).toEqual([2, 1, ...Array.from({ length: 8 }, () => 2)]);
    expect(demo.db.waiting_list.where({ event_id: fourth!.id })).toMatchObject([{ client_id: kim.id }]);
  });

  it('keeps the later clients otherwise, and moves to other weekdays', async () => {
    // The sixth event is read by its place in the table before and after the save, so added events
    // have to come after the existing ones there.
    const before = clientsOf(eventsOf('Morning Flow')[5]!);
    const weekdays = {
      allow_recurring_editing: 1,
      weekly_recurring_editable_mode: 1,
      weekly_recurring_editable_days: { 2: 2 },
      weekly_recurring_new_events: ['4'],
      weekly_recurring_deleted: [],
      repeat_days: [2, 4],
      repeat_on: '2,4',
    };
    const form = formOf(third(), { ...all, ...weekdays, clients: [], not_update_future_clients: false });
    await owner.set(Event.CODE, form);
    const dates = eventsOf('Morning Flow')
      .map(({ date }) => date.slice(5, 10))
      .sort();
    expect(dates.slice(0, 6)).toEqual(['03-03', '03-10', '03-17', '03-19', '03-24', '03-26']);
    // The series has 12 Tuesdays from 03-03 to 05-19. Thursdays are added only from the changed
    // event on, 03-19 to 05-14, which makes 9.
    expect(dates).toHaveLength(12 + 9);
    expect(clientsOf(eventsOf('Morning Flow')[5]!)).toEqual(before);
  });

  it('keeps what its later events have of their own', async () => {
    const { tom } = demo.sample;
    const own = { trainer_id: tom.id, class_rate: '35.00', notes: 'Bring a mat', class_max_number: 4 };
    // Object.assign writes into the stored record itself, so the fourth event now differs from its
    // series, and the variable shows what the save does to it.
    const fourth = Object.assign(eventsOf('Morning Flow')[3]!, own);
    const { date } = fourth;
    await owner.set(Event.CODE, formOf(third(), { ...all, description: 'Late Flow', notes: 'Warm up first' }));
    // Only what the form changes reaches the later events: the description and the notes are
    // replaced, even though the event had notes of its own. Trainer, rate and places were sent as
    // the third event has them, so the fourth keeps its own.
    expect(fourth).toMatchObject({ ...own, date, description: 'Late Flow', notes: 'Warm up first' });
  });

  it('does not bring back removed events when it gets another weekday', async () => {
    await owner.set(Event.DELETE_RECURRING_REQUEST, { eid: eventsOf('Morning Flow')[4]!.id });
    const weekdays = { weekly_recurring_editable_mode: 1, weekly_recurring_new_events: ['4'], repeat_days: [2, 4] };
    // The end is read after the removal and overrides the 2026-05-19 from the shared fields.
    // Sending that later date would ask for the removed weeks again. Four Tuesdays are left, and
    // the new weekday adds just 03-19 and 03-26.
    const { repeat_end } = demo.db.series.get(third().series_id)!;
    const rule = { ...all, ...weekdays, repeat_on: '2,4', repeat_end, allow_recurring_editing: 1 };
    await owner.set(Event.CODE, formOf(third(), { ...rule, weekly_recurring_deleted: [] }));
    const days = eventsOf('Morning Flow').map(({ date }) => date.slice(5, 10));
    expect(days.sort()).toEqual(['03-03', '03-10', '03-17', '03-19', '03-24', '03-26']);
  });

  it('loses its later events together, with everything that was paid for them', async () => {
    await owner.set(Event.DELETE_RECURRING_REQUEST, { eid: third().id });
    expect(eventsOf('Morning Flow')).toHaveLength(2);
    const events = new Set(demo.db.events.all().map(({ id }) => id));
    // A booking whose event is gone would still count for its client, so none may point to a
    // missing event.
    expect(demo.db.event_clients.where(({ event_id }) => !events.has(event_id))).toEqual([]);
  });
});

it('finishes an event with everybody left, unless a strict business would let its staff make debts', async () => {
  const { openClass, northside, tom, gina } = demo.sample;
  northside.settings.strict_balance_for_trainers = 1;
  const caller = await new Caller(demo).signIn(tom.email);
  const finish = async (by: Caller) =>
    (await by.set(Event.FINISH_RECONCILE_REQUEST, { event_id: openClass.id })).member;
  const debts = balanceOf(demo.db, gina.id);
  expect(await finish(caller)).toHaveProperty('error');
  // The refusal must leave nothing half done: the event keeps its status and gina's balance has
  // not moved. The owner's attempt then finishes the same event and adds her charge of 2000.
  expect([openClass.reconcile_status, balanceOf(demo.db, gina.id)]).toEqual(['1', debts]);
  expect(await finish(owner)).toEqual({ success: 1 });
  expect([openClass.reconcile_status, balanceOf(demo.db, gina.id)]).toEqual(['2', debts + 2000]);
});

describe('a time window', () => {
  const save = async (members: Answer) =>
    (await owner.set(Calendar.SET_CALENDAR_TIMESLOT_REQUEST, { mode: 'edit', ...members })).member as {
      result: { error?: string; cross_bloks?: string };
    };
  const shown = async () => {
    const { ines } = demo.sample;
    const asked = { load_month: '2026-03-01', filter_trainers_ids: [ines.id] };
    const { member } = await owner.get(Calendar.GET_BLOCKED_FRAMES_REQUEST, asked);
    return (member as { blocked: { id: string; date: string; format_from: string }[] }).blocked;
  };
  // Each call builds a new object, so a test can alter its copy. Mondays from 03-02 to 03-30 make
  // five windows.
  const weekly = () => ({
    type: 'blocked',
    slot_trainer_id: demo.sample.ines.id,
    time_from: '9:00 pm',
    time_to: '10:00 pm',
    repeatype_rec: '7',
    frequency: 1,
    RepeatDays: ['1'],
    until_date: '2026-03-30',
    is_recurring_options: 'on',
    'selected-date-value': '2026-03-02',
  });

  it('repeats until its end, and one day of it changes or goes alone', async () => {
    expect((await save(weekly())).result).toEqual({});
    const [, second, third] = await shown();
    // Taking is_recurring_options out of the fields makes the save apply to the one day named by
    // block_id and not to the repetition.
    const { is_recurring_options, ...alone } = weekly();
    const day = { block_id: second!.id, 'selected-date-value': second!.date, time_from: '8:30 pm' };
    await save({ ...alone, ...day });
    await owner.set(Calendar.SET_CALENDAR_TIMESLOT_REQUEST, { mode: 'delete', id: third!.id, recurr: 0 });
    const days = (await shown()).map(({ date, format_from }) => `${date.slice(8)} ${format_from}`).sort();
    // 03-09 starts earlier now and 03-16 is gone, while the other three Mondays are untouched.
    expect(days).toEqual(['02 9:00 PM', '09 8:30 PM', '23 9:00 PM', '30 9:00 PM']);

    const [first] = await shown();
    // With recurr 1 the whole repetition goes. The day that was changed alone has left the series,
    // so it stays.
    await owner.set(Calendar.SET_CALENDAR_TIMESLOT_REQUEST, { mode: 'delete', id: first!.id, recurr: 1 });
    expect((await shown()).map(({ date }) => date)).toEqual(['2026-03-09']);
  });

  it('that overlaps another one is stored only when that is confirmed', async () => {
    const inHours = { ...weekly(), time_from: '7:00 pm' };
    // An overlap is answered with a description of what is in the way, and nothing is stored until
    // the same window is sent again with force_add.
    expect((await save(inHours)).result.cross_bloks).toContain('Available');
    expect(await shown()).toEqual([]);
    expect((await save({ ...inHours, force_add: 1 })).result).toEqual({});
    expect(await shown()).toHaveLength(5);
  });
});
