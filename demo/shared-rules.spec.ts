import { inflateSync } from 'node:zlib';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Event } from '#core/models/calendar/event';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Membership } from '#core/models/services/membership';
import { Services } from '#core/models/services/services';
import { Workout } from '#core/models/training/workout';
import { Db, tablesOf } from './records/db';
import type { DiscountRecord } from './records/discounts';
import type { OfferRecord } from './records/services';
import { balanceOf } from './rules/payments/money';
import { refundPayment, takePayment } from './rules/payments/payments';
import { orderFor, payOrder } from './rules/payments/paypal-orders';
import { addSchedule, catchUpPeriods, nextCharge, periodsOf } from './rules/payments/periods';
import { pdf } from './rules/pdf';
import { sellMembership, sellPackage, sellProduct, STORED } from './rules/services/sales';
import { assignPlan, trainingDays } from './rules/training/assignments';
import { Demo } from './start';
import { startWithBuyer } from './testing/buyer';
import { Caller } from './testing/caller';

let demo: Demo;
let db: Db;
let owner: Caller;
let client_id: string;
beforeEach(async () => void ({ demo, db, owner, client_id } = await startWithBuyer()));
afterEach(() => demo.stop());

const setCard = (last_digits: string) => (db.payment_methods.find({ client_id })!.last_digits = last_digits);
const paid = () => db.payments.where({ client_id, status: '' }).map(({ amount }) => amount);
const count = () => tablesOf(db).reduce((total, table) => total + table.all().length, 0);
const aPackage = () => ({ ...db.packages.all()[0]!, total_cost: '99.99', allow_limit_discount: 0 });
const weekly = () => ({
  ...db.memberships.all()[0]!,
  ...({ payment_amount: '30.00', term_period: '7', term_count: 4, unlimited_membership: 0 } as const),
});
const passDays = (days: number) => {
  demo.clock.move({ days });
  catchUpPeriods(db, demo.clock);
};

function addCode({ id: service_id }: OfferRecord, details: Partial<DiscountRecord> = {}) {
  const { id: discount_id } = db.discounts.add({
    ...({
      name: 'Spring',
      promocode: 'SPRING',
      discount: '10',
      type: 'percent',
      is_active: 1,
      is_archived: 0,
    } as const),
    ...{ order: 0, allow_limit_discount: 0, start_date: '', end_date: '', ...details },
  });
  db.service_discounts.add({ discount_id, service_id, service_type: 'package', is_enabled: 1 });
}

describe('selling', () => {
  const buy = () => sellPackage(db, demo.clock, { client_id, pay: STORED, promocode: 'spring' }, aPackage());

  it.each<[Partial<DiscountRecord>, string[]]>([
    [{ end_date: '2026-03-02' }, ['89.99']],
    [{ type: 'amount', discount: '5.00' }, ['94.99']],
    [{ type: 'amount', discount: '150.00' }, []],
  ])('with the discount %o takes %o', (code, payments) => {
    addCode(aPackage(), code);
    buy();
    expect([paid(), balanceOf(db, client_id)]).toEqual([payments, 0]);
  });

  it.each<[string, Partial<DiscountRecord>, (() => unknown)?]>([
    ['expired', { end_date: '2026-03-01' }],
    ['not valid yet', { start_date: '2026-03-03' }],
    ['not valid for', { is_archived: 1 }],
    ['not valid for', {}, () => db.service_discounts.remove({})],
    ['used already', { allow_limit_discount: 1 }, () => buy()],
    ['declined', {}, () => setCard('0002')],
  ])('changes nothing when it is refused: %s', (reason, code, prepare) => {
    addCode(aPackage(), code);
    prepare?.();
    const before = count();
    expect(buy).toThrow(reason);
    expect(count()).toBe(before);
  });

  it('takes a product from the stock, and turns a top-up into credit', () => {
    const sell = (name: string) => sellProduct(db, demo.clock, { client_id, pay: STORED }, db.products.find({ name })!);
    db.products.find({ name: 'Towel' })!.stock_quantities = 1;
    sell('Towel');
    expect(() => sell('Towel')).toThrow('sold out');
    sell('Balance top-up');
    expect([paid(), balanceOf(db, client_id)]).toEqual([['18.00', '50.00'], -5000]);
  });

  it('through PayPal delivers what is still there, and else leaves credit', () => {
    const towel = db.products.find({ name: 'Towel' })!;
    towel.stock_quantities = 1;
    const request = { type: 'product', product_id: towel.id, discount_id: false, discount_code: false };
    const orders = [1, 2].map(() => orderFor(db, demo.clock, db.clients.get(client_id)!, request));
    for (const order of orders) payOrder(demo.db, demo.clock, order);
    expect([db.client_products.where({ client_id }).length, balanceOf(db, client_id)]).toEqual([1, -1800]);
  });

  it('charges a membership that is paid at once for all its periods', () => {
    const held = sellMembership(db, demo.clock, { client_id, pay: STORED }, weekly(), { upfront_paid: 1 });
    passDays(14);
    expect([paid(), balanceOf(db, client_id), periodsOf(db, held)]).toEqual([['120.00'], 0, []]);
  });

  it.each([
    [{}, '2026-03-09'],
    [{ pause_date_from: '2026-03-05', pause_date_to: '2026-03-12' }, '2026-03-16'],
    [{ schedule_cancellation_date: '2026-03-09' }, undefined],
    [{ upfront_paid: 1 }, undefined],
  ] as const)('announces a payment for the day that charges it: %o', (change, day) => {
    Object.assign(sellMembership(db, demo.clock, { client_id }, weekly()), change);
    const next = nextCharge(db, demo.clock, client_id)?.from;
    passDays(28);
    const charged = db.charges.where({ client_id }).map(({ created }) => created.slice(0, 10));
    expect([next, charged.find((date) => date > '2026-03-02')]).toEqual([day, day]);
  });

  it("lists what was sold in the client's summary", async () => {
    const sale = { client_id: demo.sample.omar.id };
    const held = sellPackage(db, demo.clock, sale, aPackage(), { type: 'finished' });
    const product = sellProduct(db, demo.clock, sale, db.products.find({ name: 'T-shirt' })!);
    const summary = async (email: string) =>
      (await (await new Caller(demo).signIn(email)).get(Event.GET_STORE_SUMMARY_REQUEST)).member;
    expect(await summary('omar@northside.example')).toMatchObject({
      packages_history: { [held.id]: { owing: '99.99' } },
      products: { [product.id]: { name: 'T-shirt', product_price: '35.00' } },
    });
    expect(await summary('dana@northside.example')).not.toHaveProperty(['products', product.id]);
  });
});

it('keeps the address that was entered for an account at GoCardless', async () => {
  const client = await new Caller(demo).signIn('new@westgate.example');
  const entered = { address: '1 High St', city: 'Town', zip: '1000' };
  const account = { account_number: '55779911', branch_code: '200000', client_email: 'neil@ward.example' };
  await client.set(PaymentGateway.GC_ADD_BANK_ACCOUNT_REQUEST, { ...account, ...entered });
  const { member } = await client.get(PaymentGateway.GC_GET_SETTING_FOR_SCHEME_REQUEST);
  expect(member).toMatchObject({ client: { ...entered, email: 'neil@ward.example' } });
});

it('refunds no more than is left of a payment', () => {
  const payment = takePayment(db, demo.clock, { client_id, amount: '50.00' });
  refundPayment(payment, '20.10', 'Moved away');
  expect(() => refundPayment(payment, '29.91', '')).toThrow('more than');
  refundPayment(payment, '29.90', 'Moved away');
  expect(payment).toMatchObject({ type: 'stripe', amount: '0.00', refunded_amount: '50.00', refunded: 1 });
});

describe('periods', () => {
  it('are charged and collected as they start, but for excluded and paused ones', () => {
    const held = sellMembership(db, demo.clock, { client_id, pay: STORED, excluded: ['2026-03-09'] }, weekly());
    Object.assign(held, { pause_date_from: '2026-03-16', pause_date_to: '2026-03-23' });
    passDays(40);
    expect(periodsOf(db, held).map(({ state }) => state)).toEqual(['paid', '', '', 'paid']);
    expect([paid(), balanceOf(db, client_id)]).toEqual([['30.00', '30.00'], 0]);
    expect(db.recurring_payments.find({ client_id })!.state).toBe('finished');
  });

  it('never run out for a rolling membership', () => {
    sellMembership(db, demo.clock, { client_id }, { ...weekly(), unlimited_membership: 1 });
    passDays(7 * 20);
    expect(balanceOf(db, client_id)).toBe(21 * 3000);
  });

  const terms = { name: 'Coaching', start_date: '2026-03-02', term_count: 4, term_period: '7', amount: '30.00' };
  describe.each([
    ['a membership', () => sellMembership(db, demo.clock, { client_id, isLinked: true }, weekly())],
    ['a recurring payment', () => addSchedule(db, demo.clock, { client_id, ...terms })],
  ])('of %s that have failed', (_, start) => {
    let period_id: string;
    beforeEach(() => {
      setCard('0002');
      period_id = periodsOf(db, start())[0]!.id;
    });
    const retry = async () => (await owner.set(Membership.RETRY_CHARGE_REQUEST, { item_id: period_id })).member;

    it('are paid once by a retry', async () => {
      expect(await retry()).toEqual({ error: 'Your card was declined.' });
      setCard('4242');
      expect(await retry()).toEqual({ success: expect.any(String) });
      expect(await retry()).toHaveProperty('error');
      expect(paid()).toEqual(['30.00']);
    });

    it.each([
      [undefined, ['30.00']],
      [Membership.STOP_AUTO_RETRIES, []],
      [Membership.SKIP_PAYMENT_PERIOD, []],
    ])('after %s bring in %o the next day', async (action, payments) => {
      if (action) await owner.set(action, { period_id });
      if (action === Membership.SKIP_PAYMENT_PERIOD) expect(balanceOf(db, client_id)).toBe(0);
      setCard('4242');
      passDays(1);
      expect(paid()).toEqual(payments);
    });
  });
});

describe('categories', () => {
  it('of services need the right of their kind, and leave their items without one', async () => {
    const ines = await new Caller(demo).signIn('ines@northside.example');
    const add = async (service: string) =>
      (await ines.set(Services.SERVICE_CATEGORY_REQUEST, { name: 'New', service })).member;
    expect([await add('workout'), await add('product')]).toEqual([
      { success: expect.any(String) },
      { error: 'No permission' },
    ]);
    const towel = db.products.find({ name: 'Towel' })!;
    expect(
      (await ines.delete(Services.SERVICE_CATEGORY_REQUEST, towel.service_category_id)).envelope.result,
    ).toBeUndefined();
    await owner.delete(Services.SERVICE_CATEGORY_REQUEST, towel.service_category_id);
    expect(towel.service_category_id).toBe('');
  });

  it('of payments and expenses answer with the new id', async () => {
    const { member } = await owner.set(PaymentCategory.PAYMENT_CATEGORY_REQUEST, { id: null, name: 'Gifts' });
    const { success: category_id } = member as { success: string };
    const payment = takePayment(db, demo.clock, { client_id, amount: '5.00', category_id });
    expect((await owner.delete(PaymentCategory.PAYMENT_CATEGORY_REQUEST, category_id)).envelope).toEqual({
      result: true,
    });
    expect(payment.category_id).toBe('');

    const expenses = async (body: object) =>
      ((await owner.set('expenses_categories', body)).member as { result: unknown }).result;
    const id = await expenses({ action: 'edit', id: null, name: 'Travel' });
    expect(await expenses({ action: 'get' })).toContainEqual({ id, name: 'Travel' });
    expect(await expenses({ action: 'delete', ids: [id] })).toBe(true);
    expect(db.expense_categories.get(id)).toBeUndefined();
  });
});

it.each([
  ['lakeside', PaymentGateway.MANAGE_STRIPE_REQUEST, ['cards', 0, 'card_last4']],
  ['dunes', PaymentGateway.MANAGE_EZIDEBIT_REQUEST, ['success', 'credit_card', 'ccnumber']],
  ['ferny', PaymentGateway.MANAGE_DEBITSUCCESS_REQUEST, ['success', 'clientpay_data', 'credit_card', 'ccnumber']],
  ['orchard', PaymentGateway.MANAGE_PAYSMART_REQUEST, ['success', 'clientpay_data', 'direct_debit', 'account_no']],
])('shows a stored method of %s to its owner alone', async (business, action, path) => {
  const { id } = demo.db.clients.find({ email: `paid@${business}.example` })!;
  const read = async (name: string) => {
    const caller = await new Caller(demo).signIn(`${name}@${business}.example`);
    return (await caller.set(action, { action: 'get', mode: 'get', client_id: id })).member;
  };
  expect(await read('owner')).toHaveProperty(path, demo.db.payment_methods.find({ client_id: id })!.last_digits);
  expect(await read('new')).not.toHaveProperty(path);
});

it('tells staff without the right only which gateways are connected', async () => {
  const ines = await new Caller(demo).signIn('ines@northside.example');
  const { member } = await ines.get(PaymentGateway.SETTING_REQUEST);
  expect(member).toMatchObject({ stripe: { is_connected: 1 }, ezidebit: { is_connected: 0 } });
  expect(member).not.toHaveProperty('ezidebit.clientpay_ezidebit_digital_key');
  expect((await ines.set(PaymentGateway.SETTING_REQUEST, { mode: 'get' })).envelope.error).toBe('No permission');
});

it('shifts one day of a training series, and deletes one or all from it on', async () => {
  const plan_id = db.workouts.all()[0]!.id;
  const rule = {
    'is-recurring': 1,
    repeatype: 'weekly',
    frequency: 1,
    repeat_days: ['1', '4'],
    end_date: '2026-03-16',
  };
  const [first] = assignPlan(db, { client_id, kind: 'workout', plan_id }, trainingDays(rule, '2026-03-02'));
  const shift = (shift_date: string) =>
    owner.set(Workout.SHIFT_TRAINING_ITEM, { is_workout_item: true, recurring_item_id: first!.id, shift_date });
  const remove = (assigned_date: string, is_recurring_deletion: string) =>
    owner.set('delete_training_item', { client_id, workout_id: plan_id, assigned_date, is_recurring_deletion });
  await shift('2026-03-03');
  expect((await shift('2026-02-30')).member).toHaveProperty('error');
  await remove('2026-03-05', '0');
  await remove('2026-03-12', '1');
  const days = db.training_assignments.where({ client_id }).map(({ assigned_date }) => assigned_date);
  expect(days).toEqual(['2026-03-03', '2026-03-09']);
});

it('keeps accents and currency signs in a PDF, and its title in a font of its own', async () => {
  const file = Buffer.from(await pdf('No', ['Łë ₹€ Ж'])).toString('latin1');
  const streams = Array.from(file.matchAll(/\nstream\n(.*?)\nendstream/gs), ([, packed = '']) =>
    inflateSync(Buffer.from(packed, 'latin1')).toString('latin1'),
  );
  // Each embedded font maps its glyphs back to the characters that it printed.
  const printed = streams
    .flatMap((stream) => /beginbfrange.*?\[<0000>(.*?)\]/s.exec(stream)?.[1] ?? [])
    .map((codes) => String.fromCodePoint(...codes.match(/\w+/g)!.map((code) => parseInt(code, 16))));
  expect(printed.sort()).toEqual(['No', 'ë €', 'Ł₹', 'Ж']);
});

it('continues a long text and a long table of a PDF on further pages', async () => {
  const pages = async (...blocks: Parameters<typeof pdf>[1] & {}) =>
    Buffer.from(await pdf('Invoice', blocks))
      .toString('latin1')
      .match(/\/Type \/Page\b/g)!.length;
  expect(await pages('Thank you')).toBe(1);
  expect(await pages('Keep your back straight. '.repeat(600))).toBeGreaterThan(2);
  expect(await pages({ rows: [['Keep your back straight. '.repeat(600), '3']] })).toBeGreaterThan(2);
  expect(await pages({ rows: Array.from({ length: 100 }, () => ['Session', '€45.00']), figures: 1 })).toBeGreaterThan(
    2,
  );
});
