import { ReconcileClient, ReconcileData } from '#calendar/data/event.service';
import {
  changeForm,
  isByStored,
  isPaying,
  isShortOfCredit,
  openForm,
  ReconcileForm,
  reconcileParams,
} from './reconcile-form';
import { shapeReconcile } from './reconcile-shape';

const TODAY = '2026-03-05';
const record = (id: string) => ({ [id]: { id, package_name: id, membership_name: id, count_classes: 5 } });
const both = { packages: { ...record('p1'), ...record('p2') }, memberships: record('m1') };
const bookedPackage = { ...both, is_booked: 1, client_package_id: 'p2' };
const card = {
  clientpay_type: 'stripe',
  clientpay_text: 'Card',
  client_payment_types: { stripe: '', eft: '', cash: '' },
};

function open(members: object = {}, isCancelled = false) {
  const entry = {
    id: '7',
    event_id: '3',
    firstlast: 'Ann Lee',
    charged: '20.00',
    client_balance: 0,
    client_payment_types: { eft: 'EFT', cash: 'Cash' },
    ...members,
  } as unknown as ReconcileClient;
  const data = {
    event_clients: [entry],
    attendance: [],
    payment_categories: { 2: 'Training', 9: '' },
    payment_category_id_from_teplate: '',
  } as unknown as ReconcileData;
  const price = String;
  const view = shapeReconcile(data, { isClass: true, isCancelled, hideBookingPrices: false, price });
  const client = view.clients[0]!;
  return { client, form: openForm(client, view, isCancelled, TODAY) };
}

type Changes = readonly Partial<ReconcileForm>[];
const absent = { attendance: 'no show' };

/** What is posted for money and credit, besides the ids and the attendance. */
function posted(members: object, changes: Changes, isCancelled = false) {
  const { client, form } = open(members, isCancelled);
  const last = changes.reduce<ReconcileForm>((now, change) => changeForm(now, change, client, TODAY), form);
  const { cid, eid, event_cost, email_receipt, reconcile_attendance, ...rest } = reconcileParams(last, client, 60);
  return rest;
}

const cash = { 'new-payment': 1, payment_amount: 20, payment_date_f: TODAY, type: 'cash', category_id: '2' };

describe('what a trainer enters is posted', () => {
  it.each<[string, object, Changes, object]>([
    ['as it opens', {}, [], { amount: 20 }],
    ['with another amount', {}, [{ charged: 12.505 }], { amount: 12.51 }],
    ['with no amount', {}, [{ charged: null }], { amount: 0 }],

    ['the only package', { packages: both.packages }, [], { amount: 0, client_package_id: 'p1' }],
    ['a package', both, [{ deduct: 'package' }], { amount: 0, client_package_id: 'p1' }],
    [
      'another package',
      both,
      [{ deduct: 'package' }, { client_package_id: 'p2' }],
      { amount: 0, client_package_id: 'p2' },
    ],
    ['a package and back', both, [{ deduct: 'package' }, { deduct: null }], { amount: 20 }],
    [
      'a membership in place of a package',
      both,
      [{ deduct: 'package' }, { deduct: null }, { deduct: 'membership' }],
      { amount: 0, membership_owing_id: 'm1' },
    ],
    ['the package of the booking', bookedPackage, [], { amount: 20, client_package_id: 'p2' }],

    ['absent, still charged', {}, [absent], { amount: 20 }],
    ['absent, not charged', {}, [absent, { noCharge: false }], { amount: 0, nocharge: 1 }],
    ['absent, charged after all', {}, [absent, { noCharge: false }, { noCharge: true }], { amount: 20 }],
    [
      'absent, not charged, then present',
      {},
      [absent, { noCharge: false }, { attendance: 'attended' }],
      { amount: 20 },
    ],
    ['absent, charged a part', {}, [absent, { noCharge: false }, { charged: 5 }], { amount: 5 }],
    [
      'absent, charged with a package',
      both,
      [absent, { noCharge: false }, { deduct: 'package' }],
      { amount: 0, client_package_id: 'p1' },
    ],
    ['absent, booked, not charged', bookedPackage, [absent, { noCharge: false }], { amount: 0, nocharge: 1 }],
    [
      'absent, booked, charged after all',
      bookedPackage,
      [absent, { noCharge: false }, { deduct: 'membership' }, { noCharge: true }],
      { amount: 20, client_package_id: 'p2' },
    ],

    ['a payment', {}, [{ newPayment: true }], { amount: 20, ...cash }],
    [
      'a payment in cash, though the business does not list it',
      { client_payment_types: { eft: 'EFT' } },
      [{ newPayment: true }],
      { amount: 20, ...cash },
    ],
    ['a payment taken back', {}, [{ newPayment: true }, { newPayment: false }], { amount: 20 }],
    [
      'a credit in place of a payment',
      both,
      [{ newPayment: true }, { deduct: 'package' }, { deduct: null }],
      { amount: 20 },
    ],
    [
      'no payment beside the credit of the booking',
      bookedPackage,
      [absent, { noCharge: false }, { newPayment: true }, { noCharge: true }],
      { amount: 20, client_package_id: 'p2' },
    ],
    [
      'a payment without a charge',
      {},
      [absent, { noCharge: false }, { newPayment: true }],
      { amount: 0, nocharge: 1, ...cash },
    ],
    [
      'the stored card',
      card,
      [{ paymentDate: '2026-03-01' }, { newPayment: true }, { payment_type: 'cash' }, { payment_type: 'stripe' }],
      { amount: 20, ...cash, type: 'stripe' },
    ],
    [
      'another way than the stored card',
      card,
      [{ newPayment: true }, { payment_type: 'eft' }, { paymentDate: '2026-03-01' }],
      { amount: 20, ...cash, type: 'eft', payment_date_f: '2026-03-01' },
    ],
    [
      'the stored card after all',
      card,
      [{ newPayment: true }, { payment_type: 'eft' }, { paymentDate: '2026-03-01' }, { payment_type: 'stripe' }],
      { amount: 20, ...cash, type: 'stripe' },
    ],
    [
      'a stored method that is not among the listed types',
      { clientpay_type: 'gocardless' },
      [{ newPayment: true }],
      { amount: 20, ...cash, type: 'gocardless' },
    ],
  ])('%s', (_, members, changes, expected) => {
    expect(posted(members, changes)).toEqual(expected);
  });

  it('for a cancelled event', () => {
    expect(open({}, true).form).toMatchObject({ attendance: 'cancelled', noCharge: true });
    expect(posted(bookedPackage, [{ noCharge: false }], true)).toEqual({ amount: 0, nocharge: 1 });
  });

  it.each([
    [undefined, undefined],
    [null, undefined],
    [0, false],
  ])('with the receipt only where it has a value: %s', (email_receipt, expected) => {
    const { client, form } = open({ email_receipt });
    expect(reconcileParams(form, client, 60).email_receipt).toBe(expected);
  });

  it('with who and where', () => {
    const { client, form } = open({ checkin_attendance: 'cancelled', email_receipt: 1 });
    expect(reconcileParams(form, client, 60)).toEqual({
      cid: '7',
      eid: '3',
      reconcile_attendance: 'cancelled',
      amount: 20,
      event_cost: 60,
      email_receipt: true,
    });
  });
});

it('charges the stored card only when that is on the screen', () => {
  const { client, form } = open({ ...card, ...both });
  expect([isByStored(form, client), isPaying(form)]).toEqual([true, false]);
  const paying = changeForm(form, { newPayment: true }, client, TODAY);
  expect([isPaying(paying), isPaying({ ...paying, deduct: 'package' })]).toEqual([true, false]);
});

it.each([
  ['too little credit', { trainers_enable_reconcile_strict_credits: 1, client_balance: 19 }, undefined, true],
  ['enough', { trainers_enable_reconcile_strict_credits: 1, client_balance: 20 }, undefined, false],
  ['enough for a part', { trainers_enable_reconcile_strict_credits: 1, client_balance: 5 }, 5, false],
  ['nothing to pay', { trainers_enable_reconcile_strict_credits: 1, client_balance: -5 }, 0, false],
  ['paid', { trainers_enable_reconcile_strict_credits: 1, booked_paid: 1 }, undefined, false],
  ['a business that is not strict', { client_balance: -5 }, undefined, false],
])('a client can be short of credit: %s', (_, members, charged, expected) => {
  expect(isShortOfCredit(open(members).client, charged)).toBe(expected);
});
