import { recordsOf } from '../../demo/records/db';
import { addMethod, BANK, CARD } from '../../demo/sample/payment-methods';
import { button, notice } from '../support/parts';
import { expect, test } from '../support/test';
import {
  answerTo,
  bookingsOf,
  giveEliACard,
  NOW,
  openPaypal,
  paymentsOf,
  radio,
  tapClass,
  tapClassAnew,
  toPaypal,
  turnFormsOff,
} from './booking';

test.use({ now: NOW });
test.beforeEach(({ demo }) => turnFormsOff(demo));

for (const [gateway, method] of [
  ['gocardless', { ...BANK, mandate_status: 'active' }],
  ['ezidebit', CARD],
  ['debitsuccess', CARD],
] as const) {
  test(`a class is charged once at ${gateway}, although the answer is lost`, async ({ app, page, demo }) => {
    const { northside, eli, workshop } = demo.sample;
    northside.payment_gateway = gateway;
    addMethod(recordsOf(demo.db, northside.id), eli.id, 'Eli Marsh', { ...method, gateway });
    await tapClass(app, 'eli', workshop);
    demo.on('client_do_class_booking', { lose: true, times: 1 });
    await button(page, 'Confirm booking').click();
    await answerTo(page, 'purchase this class for $35.00?');
    await expect(notice(page).locator('.toast-danger')).toBeVisible();
    await button(page, 'Confirm booking').click();
    await expect(page).toHaveURL(/my-booking/);
    expect(paymentsOf(demo, eli)).toEqual([expect.stringContaining(`35.00 ${gateway}`)]);
  });
}

for (const reason of ['Paysmart', 'its own choice']) {
  test(`a business that takes only PayPal because of ${reason} charges no card`, async ({ app, page, demo }) => {
    const { northside, eli, workshop } = demo.sample;
    giveEliACard(demo);
    if (reason === 'Paysmart') northside.payment_gateway = 'paysmart';
    else northside.client_area_settings.clientpay_onceoff_allowed = 'paypal';
    await tapClass(app, 'eli', workshop);
    await radio(page, 'Paypal').click();
    await expect(page.getByRole('radio')).toHaveCount(1);
    await button(await toPaypal(page, 'Confirm booking'), 'Pay').click({ noWaitAfter: true });
    await expect(page).toHaveURL(/my-booking/);
    expect(paymentsOf(demo, eli)).toEqual(['35.00 paypal']);
  });
}

test('three classes of a series are paid at PayPal, at the second attempt', async ({ app, page, demo }) => {
  giveEliACard(demo);
  await tapClass(app, 'eli', demo.sample.morningFlow);
  await button(page, 'Book multiple classes').click();
  for (let index = 0; index < 3; index++) {
    if (index) await page.locator('app-event-classes-booking app-event-item-component time').nth(index).click();
    await expect(radio(page, /Pay with card/)).toHaveCount(index ? 0 : 1);
    await radio(page, 'Paypal').click();
  }
  for (const choice of ['Cancel', 'Pay']) {
    await button(page, 'Make a payment $60.00').click();
    const popup = await openPaypal(page, () => answerTo(page, 'for $60.00?'));
    await button(popup, choice).click({ noWaitAfter: true });
    await expect
      .poll(() => demo.db.paypal_orders.find({ state: choice === 'Pay' ? 'paid' : 'cancelled' }))
      .toBeTruthy();
  }
  await expect(page).toHaveURL(/my-booking/);
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['60.00 paypal']);
  expect(bookingsOf(demo, demo.sample.eli)).toHaveLength(3);
});

test('after a restart at PayPal, the card is not charged for the same class unasked', async ({ app, page, demo }) => {
  giveEliACard(demo);
  await tapClass(app, 'eli', demo.sample.workshop);
  await radio(page, 'Paypal').click();
  await toPaypal(page, 'Confirm booking');
  await tapClassAnew(app, demo.sample.workshop);
  await button(page, 'Confirm booking').click();
  await answerTo(page, 'is not confirmed yet', 'Cancel');
  await expect(page.locator('ion-alert')).toHaveCount(0);
  expect(paymentsOf(demo, demo.sample.eli)).toEqual([]);
});
