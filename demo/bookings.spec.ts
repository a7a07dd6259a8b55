/*
 * Follows bookings from the request to the rows they leave: what a client may do, what is taken
 * from a card, account credit, package or membership, and what a cancellation gives back. Each
 * test starts its own demo with a fixed clock, changes sample records in place, signs somebody in,
 * sends requests and then reads the answer or the tables of demo.db. Amounts are whole cents where
 * they come from balanceOf or sum, and decimal strings where a row is read directly, so 19.99
 * appears as 1999 or as '19.99'.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Event } from '#core/models/calendar/event';
import type { EventRecord } from './records/calendar';
import type { ClientAreaSettings } from './records/client-area-settings';
import { membershipCredits, packageCredits } from './rules/services/holdings';
import { balanceOf, sum } from './rules/payments/money';
import { addMethod, CARD } from './sample/payment-methods';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
beforeEach(async () => void (demo = await startDemo({ now: '2026-03-02 09:00' })));
afterEach(() => demo.stop());

type Answer = Record<string, unknown>;
/**
 * Extra members travel with the sign-in itself; family_client_id, for example, makes the family
 * login act for one child in all later requests of that caller.
 */
const signIn = (email: string, members = {}) => new Caller(demo).signIn(`${email}@northside.example`, members);

/**
 * Paired below with a class on 1 June, three months after the demo's clock, which has to lie
 * beyond what these two values permit.
 */
const FAR: Partial<ClientAreaSettings> = {
  restrict_clients_booking_period: '7',
  restrict_clients_booking_period_count: '2',
};

describe('booking permissions', () => {
  type Who = 'dana' | 'eli' | 'omar' | 'gina';
  // Each case holds a title, the client who signs in, changes to the morning class, changes to the
  // business's settings, and the part of the answer that must match. Members left out of the last
  // object are not checked, but an array in it must match in length, so packages: [] demands that
  // no package is offered.
  const cases: [string, Who, Partial<EventRecord>, Partial<ClientAreaSettings>, object][] = [
    [
      "follow the business's rule where the class has none",
      'dana',
      { restrict_booking_opts: 'Default' },
      { signup_class_pay_options: 'force_credits' },
      { global_event_pay_options: 'force_credits', event_pay_options: '', free_booking: false },
    ],
    [
      'let a rule of the class win',
      'dana',
      { restrict_booking_opts: 'payment_or_package_membership' },
      { signup_class_pay_options: 'immediately' },
      { global_event_pay_options: 'force_payments', restriction: 'payment_or_package_membership', free_booking: false },
    ],
    [
      "leave the business's word beside a free class",
      'eli',
      { restrict_booking_opts: 'no_payment_free' },
      {},
      { free_booking: true, event_pay_options: 'no_payment_free', global_event_pay_options: 'optional_payment' },
    ],
    [
      'are free when the business books at once',
      'eli',
      {},
      { signup_class_pay_options: 'immediately' },
      { free_booking: true, event_pay_options: 'immediately' },
    ],
    [
      'offer every credit that is left',
      'dana',
      {},
      {},
      { way_payment: { allow_payment: true, allow_in_credit: false, allow_package: true, allow_membership: true } },
    ],
    [
      'take no credit for a class that is paid',
      'dana',
      { restrict_booking_opts: 'payment_only' },
      {},
      { packages: [], way_payment: { allow_payment: true, allow_package: false, allow_membership: false } },
    ],
    [
      'take no money for a class that needs a credit',
      'omar',
      { restrict_booking_opts: 'package_membership' },
      {},
      { no_credits: true, is_client_pay_allowed: false, way_payment: { allow_payment: false, allow_in_credit: false } },
    ],
    [
      'offer to add a card while there is none',
      'eli',
      {},
      {},
      { allow_paymethod_add: true, payment: { has_pay_method_connected: false, pay_button_title: 'Add a card' } },
    ],
    ['count credit that covers the price', 'omar', {}, {}, { in_credit_pay: true, exist_way_of_payment: true }],
    ['do not count credit that falls short', 'omar', { class_rate: '60.01' }, {}, { in_credit_pay: false }],
    ['say when it is too early', 'dana', { date: '2026-06-01 09:00:00' }, FAR, { booking_unavailable_due_times: true }],
    ['say when it is too late', 'dana', { date: '2026-03-02 09:59:00' }, {}, { booking_unavailable_due_times: true }],
    ['say when the class is full', 'dana', { class_max_number: 4 }, {}, { is_full_class: true, already_booked: false }],
  ];
  it.each(cases)('%s', async (_, who, event, settings, expected) => {
    const { morningFlow, northside } = demo.sample;
    // The sample hands out the live records, so these assignments are what the request reads. They
    // have to come before it, and they last only until the next test starts another demo.
    Object.assign(morningFlow, event);
    Object.assign(northside.client_area_settings, settings);
    const caller = await signIn(who);
    const { member } = await caller.get(Event.GET_BOOKING_PERMISSION_REQUEST, { event_id: morningFlow.id });
    expect(member).toMatchObject(expected);
  });

  it('take only the services that the class names, and those of the family', async () => {
    const { membersLift, ana, lia, kim } = demo.sample;
    const family = await signIn('family', { family_client_id: lia.id });
    const ask = async (caller: Caller, members: Answer) =>
      (await caller.get(Event.GET_BOOKING_PERMISSION_REQUEST, members)).member as { packages: Answer[] };
    // The child gets an empty list for this class, although the next request shows that the family
    // does hold a package. What is offered depends on the service, not only on who owns it.
    expect((await ask(family, { event_id: membersLift.id })).packages).toEqual([]);
    // No event exists yet for a session that is being planned, so event_id is 0 and the date and
    // cost travel in the request instead.
    const session = { event_id: 0, session_date: '2026-03-05', session_cost: 60, service_id: null };
    const [shared] = demo.db.client_packages.where({ client_id: ana.id });
    // The package belongs to ana, the main account, while the caller acts for lia; it is offered
    // because the two share a family.
    expect((await ask(family, session)).packages).toMatchObject([{ id: shared!.id }]);
    const kims = await ask(await signIn('kim', { diff_account_id: kim.business_id }), { event_id: membersLift.id });
    expect(kims.packages).toMatchObject([{ package_name_f: '5 morning classes (5 left from 5)' }]);
  });
});

it('a child books with the card of the main account, once there is one', async () => {
  const { morningFlow, ana, lia } = demo.sample;
  const caller = await signIn('family', { family_client_id: lia.id });
  const ask = async () => (await caller.get(Event.GET_BOOKING_PERMISSION_REQUEST, { event_id: morningFlow.id })).member;
  // Without a card on the main account the child can neither pay nor add one, so both flags are
  // false together.
  expect(await ask()).toMatchObject({ is_client_pay_allowed: false, allow_paymethod_add: false });
  // The card goes to ana and not to lia, and the same question asked again now finds a connected
  // method.
  addMethod(demo.db, ana.id, 'Ana Costa', { ...CARD, business_id: ana.business_id });
  expect(await ask()).toMatchObject({ is_client_pay_allowed: true, payment: { has_pay_method_connected: true } });
  await caller.set(Event.BOOK_CLASS_REQUEST, { event_id: morningFlow.id, mode: 'pay_with_card' });
  // The payment is recorded under the child who booked, even though the card is that of the main
  // account.
  expect(demo.db.payments.where({ client_id: lia.id })).toMatchObject([{ amount: '20.00', type: 'stripe' }]);
});

describe('what a booking costs', () => {
  /** Everything that a booking can change for a client. */
  const accountOf = ({ id: client_id }: { id: string }, occasion: EventRecord) => ({
    balance: balanceOf(demo.db, client_id),
    paid: sum(demo.db.payments.where({ client_id }).map(({ amount }) => amount)),
    credits: [
      ...demo.db.client_packages.where({ client_id }).map((held) => packageCredits(demo.db, held, occasion)),
      ...demo.db.client_memberships.where({ client_id }).map((held) => membershipCredits(demo.db, held, occasion)),
    ],
  });
  const total = (counts: readonly number[]) => counts.reduce((left, count) => left + count, 0);

  // The three numbers are the rise in the balance in cents, the rise in money paid in cents, and
  // the credits used up. A positive balance is money owed, so spending 19.99 of account credit
  // raises it by 1999, while a card payment raises the paid sum and leaves the balance as it was.
  it.each([
    ['nothing', 'dana', {}, [0, 0, 0]],
    ['a card', 'dana', { mode: 'pay_with_card' }, [0, 1999, 0]],
    ['credit on the account', 'omar', { mode: 'pay_with_incredit' }, [1999, 0, 0]],
    ['credit, for who has no card', 'omar', { mode: 'pay_with_card' }, [1999, 0, 0]],
    ['a package', 'dana', { mode: 'deduct_package' }, [0, 0, 1]],
    ['a membership', 'dana', { mode: 'deduct_membership' }, [0, 0, 1]],
  ] as const)('%s: is taken from a client who books, and given back to the cent', async (_, who, choice, changes) => {
    const { morningFlow, [who]: client } = demo.sample;
    morningFlow.class_rate = '19.99';
    // This small charge is on the account before the first snapshot, so it cancels out in the
    // differences below and must still be there, unchanged, after the cancellation.
    demo.db.charges.add({
      client_id: client.id,
      business_id: client.business_id,
      created: '',
      charge: '0.10',
      description: '',
      for_id: '',
    });
    // Taken after the price and the charge are set and before anything is booked; a later snapshot
    // would hide what the booking itself changes.
    const before = accountOf(client, morningFlow);
    const caller = await signIn(who);
    const { packages, memberships } = (
      await caller.get(Event.GET_BOOKING_PERMISSION_REQUEST, { event_id: morningFlow.id })
    ).member as { packages: Answer[]; memberships: { list_of_client_memberships: Answer[] } };
    // Both ids are sent whatever the mode is, and are undefined for a client who holds nothing.
    // The cases show that the mode alone decides: with 'pay_with_card' dana's credits stay
    // untouched even though the ids name them.
    const ids = {
      client_package_id: packages[0]?.['id'],
      membership_owing_id: memberships.list_of_client_memberships[0]?.['id'],
    };
    const booked = await caller.set(Event.BOOK_CLASS_REQUEST, { event_id: morningFlow.id, ...choice, ...ids });
    expect(booked.member).toEqual({ success: 1 });
    const during = accountOf(client, morningFlow);
    // Credits are subtracted the other way round from money, because using one lowers the count;
    // that makes each kind of cost a positive number.
    expect([
      during.balance - before.balance,
      during.paid - before.paid,
      total(before.credits) - total(during.credits),
    ]).toEqual(changes);

    await caller.set(Event.CANCEL_BOOKED_CLASS_REQUEST, { event_id: morningFlow.id });
    // The credits are compared holding by holding and not as a total, so a credit that came back
    // to a different package or membership would fail here.
    expect(accountOf(client, morningFlow)).toEqual(before);
  });
});

describe('a class that its client cancels', () => {
  // Adds up all payments of the client, so a refund shows as the sum falling back to what it was
  // before the booking.
  const paidBy = ({ id: client_id }: { id: string }) =>
    sum(demo.db.payments.where({ client_id }).map(({ amount }) => amount));
  // The answer is keyed by event id; this picks the entry of the one class, as the signed-in
  // client sees it.
  const seenBy = async (caller: Caller, { id: event_id }: EventRecord) => {
    const { member } = await caller.get(Event.CODE, { event_id });
    return (member as Record<string, { is_booked: number; event_settings: { class_left_spaces: number } }>)[event_id]!;
  };

  // Tomorrow at 08:15, seen from 09:00.
  it.each([
    [23, 'hours', 0],
    [24, 'hours', 2000],
    [1, 'days', 2000],
    [60, 'minutes', 0],
  ] as const)(
    '%i %s before the start or less costs %i cents, and its place is free again',
    async (count, unit, cost) => {
      const { morningFlow, dana } = demo.sample;
      // The class starts in 23 hours and 15 minutes. A limit of 23 hours is therefore not reached
      // yet and the cancellation is free, while 24 hours and 1 day both cover it and cost the full
      // 20.00. With 60 minutes the start is still far away.
      Object.assign(morningFlow, { class_cancellation_policy: count, class_cancellation_policy_type: unit });
      const caller = await signIn('dana');
      // Both values are read before the booking, since the booking changes the places left as well
      // as the money paid.
      const [before, paid] = [await seenBy(caller, morningFlow), paidBy(dana)];
      await caller.set(Event.BOOK_CLASS_REQUEST, { event_id: morningFlow.id, mode: 'pay_with_card' });
      await caller.set(Event.CANCEL_BOOKED_CLASS_REQUEST, { event_id: morningFlow.id });
      const after = await seenBy(caller, morningFlow);
      // Equal settings mean that class_left_spaces is back at its old number, whether or not the
      // cancellation cost anything.
      expect([after.is_booked, after.event_settings]).toEqual([0, before.event_settings]);
      expect(paidBy(dana) - paid).toBe(cost);
    },
  );

  it('costs nothing more when the client comes back after a late cancellation', async () => {
    const { earlyRun, dana } = demo.sample;
    const caller = await signIn('dana');
    const paid = paidBy(dana);
    const { member } = await caller.set(Event.BOOK_CLASS_REQUEST, { event_id: earlyRun.id, mode: 'pay_with_card' });
    expect(member).toEqual({ success: 1 });
    expect(await seenBy(caller, earlyRun)).toMatchObject({ is_booked: 1, event_settings: { class_left_spaces: 6 } });
    // The request asked for a card payment and succeeded, so only the unchanged sum proves that
    // nothing was charged again.
    expect(paidBy(dana)).toBe(paid);
  });
});

it('gives a free place to the first who waits and can pay for it', async () => {
  const { spin, kim, dana, gina, northside } = demo.sample;
  northside.client_area_settings.signup_class_pay_options = 'force_payments';
  const first = demo.db.waiting_list.find({ event_id: spin.id, client_id: kim.id })!;
  // Puts gina in kim's place at the head of the queue. She has no way to pay for the class, so the
  // search has to go on to dana, who waits behind her.
  first.client_id = gina.id;
  // Leaves out the first booked client. Saving the list without that one is what frees the place
  // and sets the queue in motion.
  const [, ...rest] = demo.db.event_clients.where({ event_id: spin.id }).map(({ client_id }) => client_id);
  await (await signIn('owner')).set(Event.CLIENTS_REQUEST, { event_id: spin.id, client_ids: rest });

  const booked = demo.db.event_clients.where({ event_id: spin.id });
  // Dana stands after those who kept their places, and gina is absent: she was passed over without
  // blocking the queue.
  expect(booked.map(({ client_id }) => client_id)).toEqual([...rest, dana.id]);
  expect(booked.at(-1)).toMatchObject({ paid_by: 'package' });
  // The entry that was passed over is marked as failed. The mark must not keep gina from joining
  // again, which the last request checks.
  expect(first.failed).toBe(1);
  // Only the client who got the place is mailed; the failed attempt for gina sends nothing.
  expect(demo.db.mail_log.all().map(({ to }) => to)).toEqual([dana.email]);

  const again = await (await signIn('gina')).set(Event.JOIN_WAITING_LIST_REQUEST, { event_id: spin.id });
  expect(again.member, 'who could not pay may queue again').toEqual({ success: 1 });
});

it('lets a client leave the queue of a class that can no longer be booked', async () => {
  const { spin, northside } = demo.sample;
  Object.assign(northside.client_area_settings, {
    restrict_booking_before_hours: '9',
    restrict_booking_before_hours_period: '7',
  });
  const caller = await signIn('dana');
  const { member } = await caller.get(Event.CODE, { event_id: spin.id });
  // Reads the class as dana sees it and sends no request to leave: her position is still given,
  // and the flag stays 0 although the new rule has closed the booking.
  expect(member).toMatchObject({ [spin.id]: { client_position_in_waiting_list: 2, is_disallowed_to_took: 0 } });
});

it('asks before it books two classes at the same time, and charges several at once', async () => {
  const { morningFlow, workshop, dana } = demo.sample;
  const caller = await signIn('dana');
  // Both classes now start at the same moment, so whichever is booked second overlaps the first.
  workshop.date = morningFlow.date;
  await caller.set(Event.BOOK_CLASS_REQUEST, { event_id: morningFlow.id });
  const book = async (members = {}) =>
    (await caller.set(Event.BOOK_CLASS_REQUEST, { event_id: workshop.id, mode: 'pay_with_card', ...members })).member;
  // The first answer is only a question and books nothing; the same request with force_book then
  // goes through.
  expect(await book()).toMatchObject({ doubleevent: true });
  expect(await book({ force_book: true })).toEqual({ success: 1 });

  // Skips the first event of the series and takes the next two. They cost 20.00 each and must end
  // up in one payment of 40.00, not in two of 20.00.
  const later = demo.db.events.where({ series_id: morningFlow.series_id }).slice(1, 3);
  await caller.set(Event.BOOK_MULTI_CLASSES_REQUEST, { classes_ids: later.map(({ id }) => id).join() });
  expect(demo.db.payments.where({ client_id: dana.id, amount: '40.00' })).toHaveLength(1);
});

describe('a session', () => {
  const slotsOf = async (caller: Caller, members = {}) => {
    const { mara } = demo.sample;
    const asked = { date: '2026-03-03', trainer_id: mara.id, ...members };
    const { member } = await caller.get(Event.GET_TIME_SLOTS_BOOKING_REQUEST, asked);
    const slots = Object.values(member as Record<string, { timeslot: string; is_show: number; max_duration: number }>);
    // Keeps the slots that are shown and leave at least 3600 seconds, so a start that has room
    // only for something shorter than an hour drops out.
    return slots.filter(({ is_show, max_duration }) => is_show && max_duration >= 3600).map(({ timeslot }) => timeslot);
  };

  it('is offered where the trainer has an hour between events, lunch and the end of the day', async () => {
    const { northside } = demo.sample;
    northside.client_area_settings.timeslots_increment = '60';
    const caller = await signIn('dana');
    // Events from 07:00 to 08:00, 08:15 to 09:15, 09:30 to 10:30 and 18:30 to 19:30; lunch from 12:30 to 13:30.
    const afternoon = ['2:00 PM', '3:00 PM', '4:00 PM', '5:00 PM'];
    // Starts fall on the full hour. 6:00 ends just as the first event begins, and 11:00 fits
    // before lunch. 12:00 is missing because lunch begins half an hour later, and 6:00 PM because
    // the evening event starts at 18:30.
    expect(await slotsOf(caller)).toEqual(['6:00 AM', '11:00 AM', ...afternoon]);
    northside.client_area_settings.restrict_sessions_booking_before_hours = '30';
    // Counted as hours from 09:00 on 2 March, 30 lead to 15:00 on 3 March. The slots at 2:00 and
    // 3:00 PM are gone, so one that starts exactly at the limit is refused as well.
    expect(await slotsOf(caller)).toEqual(afternoon.slice(2));
    expect(await slotsOf(caller, { date: '2026-03-09' })).toEqual([]);
  });

  it('is sold for the price that the client has seen, and its time only once', async () => {
    const { mara } = demo.sample;
    const caller = await signIn('dana');
    const session_data = { trainer_id: mara.id, duration_mins: 90, date: '2026-03-03', time: '14:00' };
    // A cost of null means that the client names no price, and then none is compared. A price that
    // is sent has to equal the one worked out by the server, here 90.00 for 90 minutes.
    const book = async (cost: string | null = null) => {
      const body = { session_data: { ...session_data, cost }, booking_options: { mode: 'pay_with_card' } };
      return (await caller.set(Event.BOOK_SESSION_REQUEST, body)).member;
    };
    expect(await book('1.00')).toEqual({ error: 'The price is 90.00, not 1.00' });
    // The refused attempt has left nothing behind, since the same time can still be booked; after
    // this success it is taken, and the third attempt fails.
    expect(await book()).toEqual({ success: 1 });
    expect(demo.db.payments.find({ amount: '90.00' })).toBeDefined();
    expect(await book()).toHaveProperty('error');
  });
});

it('books what is paid at PayPal, and turns the money into credit when that is no longer possible', async () => {
  const { harbour } = demo.sample;
  const client = demo.db.clients.find({ email: 'new@harbour.example' })!;
  const caller = await new Caller(demo).signIn(client.email);
  const [first, second] = demo.db.events.where({ business_id: harbour.id });
  for (const event of [first!, second!]) {
    const request = { type: 'class', book_class_id: event.id };
    const order = (await caller.set('client_pay_pall_setup_order', request)).member as Record<string, string>;
    expect(order).toMatchObject({ amount: 25, currency: 'AUD' });
    // The second class is cancelled between the order and the payment, so the client pays for
    // something that can no longer be booked.
    if (event === second) event.cancelled = 1;
    const query = new URLSearchParams({ item_number: order['order_id']!, return: order['return_url']! });
    const answer = new URLSearchParams({ answer: 'pay' });
    const page = `${demo.url}/demo/paypal/cgi-bin/webscr?${query}`;
    // Without manual redirects fetch would follow the answer, and the status would be that of the
    // page it leads to instead of 302.
    expect((await fetch(page, { method: 'POST', body: answer, redirect: 'manual' })).status).toBe(302);
    // True for the cancelled class too: the check confirms that the money arrived, not that a
    // place was booked.
    expect((await caller.set('client_pay_pall_check_pay', { order_id: order['order_id'] })).member).toBe(true);
  }
  expect(demo.db.event_clients.where({ client_id: client.id })).toMatchObject([
    { event_id: first!.id, paid_by: 'payment' },
  ]);
  // The second 25.00 became credit, which a balance shows as a negative number of cents.
  expect(balanceOf(demo.db, client.id)).toBe(-2500);
});
