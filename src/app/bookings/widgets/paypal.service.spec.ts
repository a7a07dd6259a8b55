/*
 * Checks how a payment ends when the checkout is closed early, the order is refused or costs
 * nothing, or the server never confirms the money. A helper fakes the server, the window and the
 * alerts around the real service, then offers a way to pay and a count of requests by a part of
 * their path.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AlertService } from '#core/feedback/alert.service';
import { SignOnWindow } from '#core/native/sign-on-window';
import { serve } from '../../../testing/service';
import { PaypalService } from './paypal.service';

const ORDER = { order_id: '7', amount: 20, currency: 'AUD', return_url: 'https://a.example/ok', cancel_url: 'no' };

/** `page` is the last one that the checkout shows. */
function start(page: string, isPaid: () => unknown, order: object = ORDER) {
  const asked = serve({ client_pay_pall_setup_order: order, client_pay_pall_check_pay: isPaid });
  // Waits for the address as the service hands it over before the order exists; without an address
  // no page is shown.
  const open: SignOnWindow['open'] = async (address, isLast) => ((await address) && isLast(page) ? page : undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: SignOnWindow, useValue: { open } },
      { provide: AlertService, useValue: { info: async () => undefined, confirm: async () => false } },
    ],
  });
  const service = TestBed.inject(PaypalService);
  return {
    pay: async () => (await service.paynowPayment({ amount: 20 }))?.status,
    count: (action: string) => asked.filter(({ path }) => path.includes(action)).length,
  };
}

afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});

// The empty list in the third row is truthy in JavaScript, yet it must not pass for a payment.
it.each([
  ['closed after paying', true, ORDER, 'success', 0],
  ['closed before paying', false, ORDER, 'canceled', 1],
  ['closed before paying, with an empty answer', [], ORDER, 'canceled', 1],
  ['refused', false, { error: 'No' }, undefined, 0],
  ['for no money', false, { ...ORDER, amount: 0 }, 'failed', 0],
])('a checkout that is %s', async (_, isPaid, order, status, cancels) => {
  const { pay, count } = start('', () => isPaid, order);
  expect([await pay(), count('cancel_order')]).toEqual([status, cancels]);
});

it('gives up on an unconfirmed payment, and makes no second order for it unasked', async () => {
  // Only setTimeout is faked, which lets the loop below run through the two minutes of waiting at
  // once.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  let isPaid = false;
  const { pay, count } = start(ORDER.return_url, () => isPaid);
  let status: string | undefined;
  void pay().then((result) => (status = result));
  while (!status) await vi.advanceTimersByTimeAsync(2000);
  // One check comes before the first wait and one after each of the 60 waits, which makes 61.
  expect([status, count('check_pay')]).toEqual(['failed', 61]);
  // The faked confirm answers no, so the open doubt about the first order stops this attempt
  // before it orders.
  expect(await pay()).toBeUndefined();
  // Paid late: that is no success of this attempt, which may be for a second one.
  isPaid = true;
  expect([await pay(), count('setup_order')]).toEqual([undefined, 1]);
});
