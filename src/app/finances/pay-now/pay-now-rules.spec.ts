import { describe, expect, it } from 'vitest';
import { ClientPaymentMethod } from '#core/models/payments/client-payment-method';
import { PaymentOnline } from '#payments/data/client-payments.service';
import { typeKey, wayToPay } from './pay-now-rules';

describe('paying an amount', () => {
  it.each([
    ['5.05', '5.05'],
    ['007', '7'],
    ['..5', '0.5'],
    ['1'.repeat(17), '1'.repeat(16)],
  ])('the keys %s give %s', (keys, amount) => expect(Array.from(keys).reduce(typeKey, '0')).toBe(amount));

  const TERMS = { isPaysmart: false, isOnceOffByPaypal: false, isAchAllowed: false, anyMethod: 'Any' };
  const UNVERIFIED = { cards: [{ id: '1' }], card_data: { source_type: 'ach', need_stripe_js_verification: 1 } };

  it.each([
    [0, 0, {}, { isPaysmart: true }, { way: 'none' }],
    [0, 1, {}, {}, { way: 'paypal' }],
    [1, 0, {}, { isPaysmart: true }, { way: 'paypal' }],
    [1, 1, {}, { isOnceOffByPaypal: true }, { way: 'paypal' }],
    [
      1,
      0,
      { bank_account_data: { account_no: '1' } },
      { isOnceOffByPaypal: true },
      { way: 'gateway', payWithCreditCard: true },
    ],
    [1, 1, { card_data: { ccnumber: '1' } }, {}, { way: 'choice', payWithCreditCard: true, method: 'Credit Card' }],
    [1, 1, UNVERIFIED, { isAchAllowed: true }, { way: 'choice', payWithCreditCard: false, method: 'Any' }],
  ])('gateway %d, PayPal %d, %j, %j', (allow_clientpay_payments, allow_paypal_payments, methods, terms, plan) => {
    const online = new PaymentOnline({ allow_clientpay_payments, allow_paypal_payments });
    expect(wayToPay(online, new ClientPaymentMethod(methods), { ...TERMS, ...terms })).toMatchObject(plan);
  });
});
