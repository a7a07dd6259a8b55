import { expect, it } from 'vitest';
import { Environment } from '#core/base/environment';
import { checkoutAddress, CheckoutTrail, isPaypalV2Available, PaypalOrder } from './paypal-order';

const { BASE_URL } = Environment;
const order: PaypalOrder = {
  order_id: '7',
  amount: 20,
  currency: 'AUD',
  return_url: `${BASE_URL}/paid`,
  cancel_url: `${BASE_URL}/paid?cancel=true`,
  paypal_email: 'a+b@example.com',
};

it.each([
  ['6.5.3', true],
  ['6.10.0', true],
  ['7.0.0', true],
  ['6.5.2', false],
  ['5.9.9', false],
  [undefined, false],
])('version %s has the buttons: %s', (version, expected) => expect(isPaypalV2Available(version)).toBe(expected));

it.each([
  ['paid', ['https://pay.example/checkout/done', `${BASE_URL}/home`], true, true],
  ['paid, then closed', ['https://pay.example/checkout/done'], false, true],
  ['paid on pages that a browser hides', ['', order.return_url], true, true],
  ['cancelled', [order.cancel_url], true, false],
  ['back without paying', ['https://pay.example/review', `${BASE_URL}/login`], true, false],
  ['only opened, for an item with "done" in its name', [checkoutAddress(order, 'Well done', false)], false, false],
])('a web checkout that was %s', (_, pages, isEnded, isCompleted) => {
  const trail = new CheckoutTrail();
  expect([pages.some((page) => trail.visit(page, order)), trail.isCompleted]).toEqual([isEnded, isCompleted]);
});
