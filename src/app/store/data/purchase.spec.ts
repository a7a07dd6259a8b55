/*
 * Checks the way from a chosen item to the request: `priceOf` sets the amounts, `purchaseOf`
 * settles which choices hold under the terms of the checkout, and `buyBody` turns the result into
 * fields. The helpers above the tests build a valid default for each input, so a test names just
 * what matters to it.
 */
import { describe, expect, it } from 'vitest';
import { StoreChoices, StoreMembership, StorePackage, StoreProduct } from '#core/models/services/store-item';
import { buyBody } from './buy-body';
import { priceOf } from './price';
import { Checkout, purchaseOf } from './purchase';

const choose = (choices: Partial<StoreChoices> = {}) => Object.assign(new StoreChoices(), choices);
/**
 * A fixed clock, 5 March 2024 as months count from 0, keeps the results independent of the day of
 * the run.
 */
const checkout = (terms: Partial<Checkout> = {}) => ({
  setting: {},
  isPaysmart: false,
  isOnceOffByPaypal: false,
  now: new Date(2024, 2, 5),
  ...terms,
});
const membership = (record: object = {}) =>
  new StoreMembership({
    id: '1',
    price: 20,
    membership_full_cost: '600.00',
    membership_enforce_start_date: '',
    ...record,
  });
const TENTH = { discount_id: '9', type: 'percent', discount: '10' };

describe('the price', () => {
  // Ten percent off 19.99 is 17.991, rounded to 17.99, which leaves a discount of 2. A code larger
  // than the price stops at 0, and one of an unknown type changes nothing.
  it.each([
    [19.99, 'percent', 10, 17.99, 2, false],
    [49.99, 'amount', 10, 39.99, 10, false],
    [50, 'amount', 60, 0, 50, true],
    [50, 'percent', 100, 0, 50, true],
    [50, 'voucher', 10, 50, 0, false],
  ])('of %d with a code of %s %d is %d', (price, type, discount, total, discountPrice, isFullDiscount) => {
    expect(priceOf(new StorePackage({ price }), { code: { type, discount } })).toEqual({
      price,
      total,
      discountPrice,
      isFullDiscount,
    });
  });

  it('of a membership paid at once is judged by the full cost', () => {
    const code = { type: 'amount', discount: 25 };
    // The same 25 off covers a period of 20 completely, but leaves 575 of the 600 for the whole
    // term.
    expect(priceOf(membership(), { code })).toMatchObject({ total: 0, isFullDiscount: true });
    expect(priceOf(membership(), { code, isPayNow: true })).toMatchObject({ total: 575, isFullDiscount: false });
  });
});

describe('a purchase', () => {
  const setting = { paypal_enabled: true, only_paypal: true, account_owner_trainer_has_pay_method_connected: true };

  // With the owner's method connected PayPal is a choice; without it, with Paysmart or for a
  // once-off by PayPal it is the only way. A price of 0 rules it out even then.
  it.each<[number, Partial<Checkout>, string]>([
    [5, {}, 'never'],
    [5, { setting }, 'choice'],
    [5, { setting: { ...setting, account_owner_trainer_has_pay_method_connected: false } }, 'only'],
    [5, { setting, isPaysmart: true }, 'only'],
    [5, { setting, isOnceOffByPaypal: true }, 'only'],
    [0, { setting, isOnceOffByPaypal: true }, 'never'],
  ])('of a product for %d under %j has PayPal: %s', (price, terms, paypal) => {
    expect(purchaseOf('product', new StoreProduct({ price }), choose(), checkout(terms)).paypal).toBe(paypal);
  });

  it('keeps only the choices that Paysmart is sent', () => {
    const choices = choose({ code: TENTH, isPayNow: true, startDate: '2099-01-01' });
    const at = (clientpay_is_empty: boolean) =>
      purchaseOf('membership', membership(), choices, checkout({ isPaysmart: true, setting: { clientpay_is_empty } }));
    // A client without a method keeps the code, 20 less a tenth being 18. With a stored one the
    // code is dropped and reported as lost. Paying at once is dropped in both cases.
    expect(at(true)).toMatchObject({ total: 18, isPayNow: false, isCodeLost: false, startDate: '2099-01-01' });
    expect(at(false)).toMatchObject({ total: 20, isPayNow: false, isCodeLost: true, isStartFree: false });
  });

  it('offers the whole term only where it has a price', () => {
    const offered = (membership_full_cost: string) =>
      purchaseOf('membership', membership({ membership_full_cost }), choose({ isPayNow: true }), checkout());
    expect(offered('600.00')).toMatchObject({ isAllowPayNow: true, total: 600 });
    // A full cost of zero withdraws the offer, and the total falls back to one period, although
    // the client had chosen to pay at once.
    expect(offered('0.00')).toMatchObject({ isAllowPayNow: false, isPayNow: false, total: 20 });
  });

  it('paid at once is sent with the price of a period, and the full cost beside it', () => {
    const choices = choose({ code: TENTH, promoCode: 'TENTH', isPayNow: true });
    const purchase = purchaseOf('membership', membership(), choices, checkout());
    // A tenth off 600 is what the client pays, while the body below carries a tenth off the
    // period's 20.
    expect(purchase.total).toBe(540);
    expect(buyBody(purchase)).toMatchObject({
      price: 20,
      total: 18,
      discount: 2,
      discount_id: '9',
      promocode: 'TENTH',
      membership_full_cost: '600.00',
      membership_once_off_purchase: true,
    });
  });

  // The count comes from the text of the duration, the length of a period from the number. "open"
  // holds no count, so there is no expiry date.
  it.each([
    [7, '4 weeks', '28 March, 2024'],
    [30, '6 months', '31 August, 2024'],
    [365, '1 year', '28 February, 2025'],
    [7, 'open', undefined],
  ])('of periods of %d for %s from 1 March 2024 expires on %s', (payment_period, duration_f, expiry) => {
    const item = membership({ payment_period, duration_f });
    const purchase = purchaseOf('membership', item, choose({ startDate: '2024-03-01' }), checkout());
    expect(buyBody(purchase).expiry_date).toBe(expiry);
  });
});
