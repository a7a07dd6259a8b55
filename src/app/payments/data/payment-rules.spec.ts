/*
 * Checks the rules around one payment: which types a form offers, what a menu allows, how much can
 * be refunded, and how a statement row is shown. Small builders fill in an ordinary payment or
 * row, and each case states only what differs from it. The models are made anew for each case, so
 * the tests can run in any order.
 */
import { formatPrice } from '#core/format/money';
import { StripeRecord } from '#core/models/payments/gateway-records';
import { Payment } from '#core/models/payments/payment';
import { Transaction } from '#core/models/payments/transaction';
import { paymentListChanges, statementChanges } from './payment-menu-rules';
import { isRefundable } from './payment-steps';
import { clientOffer, firstOffer, storedMethodName, usableStripeSource } from './payment-type-rules';
import { amountText, amountTone, badgeOf, hintsOf, linesOf } from './transaction-display';

const types = (...values: string[]) => values.map((value) => ({ value, title: value }));
/**
 * Two manual types and two gateway types; the counts below depend on this mix.
 */
const ALL = types('cash', 'cheque', 'ezidebit_credit_card', 'paysmart_credit_card');
/**
 * Lists the names that are switched on, in the order in which the rule's object declares them.
 * Reordering its members would break the expected texts.
 */
const allowed = (changes: object) =>
  Object.entries(changes)
    .flatMap(([name, isOn]) => (isOn ? name : []))
    .join(' ');

// A stored Ezidebit card joins the two manual types, which makes three, while a Paysmart card is
// not added and leaves two. A new payment starts on the first of two manual types, but on none
// when there is just one.
describe('the payment types on offer', () => {
  it.each([
    [
      'an existing gateway payment',
      firstOffer(ALL, { id: '1', type_id: 'ezidebit_credit_card' }),
      4,
      'ezidebit_credit_card',
      true,
    ],
    ['an existing manual payment', firstOffer(ALL, { id: '1', type_id: 'cheque' }), 2, 'cheque', false],
    ['a new payment', firstOffer(ALL, {}), 2, 'cash', false],
    ['a new payment with one manual type', firstOffer(types('cash'), {}), 1, '', false],
    ['a stored card', clientOffer(ALL, 'ezidebit_credit_card'), 3, 'ezidebit_credit_card', true],
    ['a Paysmart card', clientOffer(ALL, 'paysmart_credit_card'), 2, 'cash', false],
    ['no stored method', clientOffer(ALL, ''), 2, 'cash', false],
    ['no manual type', clientOffer(types('debitsuccess_credit_card'), ''), 0, '', false],
  ])('%s', (_, offer, count, type_id, isTypeLocked) => {
    expect(offer).toMatchObject({ type_id, isTypeLocked });
    // The list holds one entry more than the types counted in the table, even when that count is
    // 0.
    expect(offer.types).toHaveLength(count + 1);
  });

  // The last row has a card as well, but it does not stand in for the bank account that awaits
  // verification.
  it.each([
    [{ cards: [{}] }, 'card'],
    [{ cards: [] }, ''],
    [{ card_details: { stripe_source_type: 'ach', need_stripe_js_verification: '0' } }, 'ach'],
    [{ cards: [{}], card_details: { stripe_source_type: 'ach', need_stripe_js_verification: true } }, ''],
  ])('at Stripe, %j can be charged as "%s"', (methods, source) =>
    expect(usableStripeSource(methods as StripeRecord)).toBe(source),
  );

  it('rewords the title of a stored method', () => {
    expect(storedMethodName({ value: 'x', title: 'Credit Card (Ezidebit)' }, '')).toBe('card in Ezidebit');
  });
});

describe('the menu of a payment', () => {
  // The fields are spread last, so a row can also take the type away by setting it to undefined.
  const payment = (fields: object) => new Payment({ id: '1', type_id: 'cash', type: {}, ...fields });
  // The capitals check that the search for "stripe" ignores case.
  const stripe = { description: 'STRIPE payment', amount: '0' };

  // Removal compares cents: 8.99 refunded of 9 is 899 against 900, so the last payment must stay.
  // The one before it passes because 900 covers an amount of 0.
  it.each([
    [{}, {}, 'edit refund remove'],
    [{ status: 'pending' }, {}, 'edit remove'],
    [{ type: undefined, type_id: '' }, {}, 'remove'],
    [{ type_id: 'ezidebit_credit_card' }, {}, 'edit'],
    [{ type_id: 'stripe' }, stripe, 'edit refund'],
    [{ refunded: '1' }, { ...stripe, refund_status: 'succeeded', refunded_amount: '9' }, 'edit remove'],
    [{ refunded: '1' }, { ...stripe, amount: '9', refund_status: 'succeeded', refunded_amount: '8.99' }, 'edit'],
  ])('in a statement: %j, %j', (fields, row, entries) => {
    expect(allowed(statementChanges(payment(fields), new Transaction(row)))).toBe(entries);
  });

  it('in the list, refunds a second time only with Ezidebit connected', () => {
    // Both keys are needed for Ezidebit to count as connected. Even then a PayPal payment is
    // refused, as its type is ruled out separately.
    const ezidebit = { clientpay_ezidebit_digital_key: 'a', clientpay_ezidebit_public_key: 'b' };
    expect(paymentListChanges(payment({ refunded: 1 }), {}).refund).toBe(false);
    expect(paymentListChanges(payment({ refunded: 1 }), { ezidebit }).refund).toBe(true);
    expect(paymentListChanges(payment({ type_id: 'paypal' }), { ezidebit }).refund).toBe(false);
  });
});

// The limits are tested to the cent: 0.99 is too little and 1 is enough, while 1250.51 is one cent
// too much. Text with a thousands separator must be read as a number.
it.each([
  [null, false],
  ['0.99', false],
  [1, true],
  ['1,250.50', true],
  [1250.51, false],
])('of a payment of 1,250.50, %s can be refunded: %s', (amount, isAllowed) => {
  expect(isRefundable(amount, new Payment({ amount: '1250.50' }))).toBe(isAllowed);
});

describe('a statement row', () => {
  const row = (fields: object) => new Transaction({ is_payment: true, amount: 40, ...fields });

  // A refunded amount is added back, so 40 with 10 refunded shows as $50.00. An amount that
  // arrives as markup loses its icon and keeps its own currency sign.
  it.each([
    [{ is_payment: false }, '- $40.00'],
    [{ refunded_amount: '10' }, '+ $50.00'],
    [{ payment_status: 'failed' }, '+ $40.00<span>(failed)</span>'],
    [{ amount: '&pound;5 <i class="fa-undo"></i>', status: 'Completed' }, '+£5 <br />(completed)'],
  ])('%j shows %s', (fields, text) =>
    expect(String(amountText(row(fields), (amount) => formatPrice(amount, '$')))).toBe(text),
  );

  // A refund that succeeded takes the place of the row's own status, and underscores become
  // spaces. Only the tone of a pending submission depends on GoCardless here.
  it.each([
    [{ status: 'Pending submission' }, true, 'Pending submission', 'warning'],
    [{ status: 'Pending submission' }, false, 'Pending submission', 'info'],
    [{ status: 'Failed', refund_status: 'succeeded' }, false, 'refunded', 'warning'],
    [{ status: 'Fatal_dishonour' }, false, 'Fatal dishonour', 'info'],
  ])('%j has its badge (GoCardless: %s)', (fields, hasGocardless, text, tone) => {
    expect(badgeOf(row(fields), true, hasGocardless)).toEqual({ text, tone });
  });

  // The amount and the badge get their tones separately: a failed payment has a red-flag amount
  // but a neutral badge.
  it.each([
    ['', 'success', 'success'],
    ['failed', 'danger', 'neutral'],
  ])('with the payment status "%s" has a %s amount and a %s badge', (payment_status, amount, badge) => {
    const payment = row({ payment_status });
    expect([amountTone(payment), badgeOf(payment, false, false).tone]).toEqual([amount, badge]);
  });

  it("turns the server's tooltip icon into a hint", () => {
    // The icon's words are in an attribute, so they must be read before the markup is dropped from
    // the status.
    const failed = row({ status: 'Failed <i class="bootstrap-tooltip" data-original-title="Card declined"></i>' });
    expect(badgeOf(failed, true, false).text).toBe('Failed');
    expect(hintsOf(failed).map(({ text }) => text)).toEqual(['Card declined']);
  });

  // An empty refund_data is enough; without details the hint falls back to a fixed word.
  it('marks a refund that the server says nothing about', () => {
    expect(hintsOf(row({ refund_data: {} })).map(({ text }) => text)).toEqual(['Refunded']);
  });
});

it('shows the words of a description that the server wrapped in markup', () => {
  // Tags go but their words stay, and the line break survives. The escaped "paid" must remain
  // escaped, or it would turn into a tag when shown.
  const description = '<span class="label">Stripe</span> for <a href="/invoices/7">invoice 7</a><br>&lt;paid&gt;';
  const row = new Transaction({ description, refund_status: 'succeeded' });
  expect(linesOf(row).map(String)).toEqual(['Stripe for invoice 7<br />&lt;paid&gt; (Refunded)']);
});
