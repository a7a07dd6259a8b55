import { answerTo, giveEliACard, NOW, paymentsOf, toPaypal, turnFormsOff } from '../bookings/booking';
import { typeCard } from '../payment-methods/capture';
import { rows } from '../payments/statement';
import { button, dialog, notice, tab } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: NOW });
test.beforeEach(({ demo }) => turnFormsOff(demo));

test('a client pays with a new card, and finds it in both statements', async ({ app, page, demo }) => {
  demo.sample.northside.client_area_settings.make_payment_and_charge_notes_mandatory = true;
  await app.signIn('eli@northside.example');
  await app.open('/tabs/payments');
  await button(page, 'Make Payment').click();
  await button(page, 'Pay').click();
  await expect(notice(page)).toHaveText('Amount must be above 0');
  for (const key of ['9', 'Clear', '1', '2', '.', '5']) await button(page, key).click();
  await button(page, 'Pay').click();
  await expect(notice(page)).toHaveText('Please enter the notes!');
  await page.getByLabel('Payment notes').fill('For March');
  await button(page, 'Pay').click();
  await button(page, 'Pay with Card').click();
  await typeCard(page, '4111111111111111');
  await button(page, 'Save').click();
  await answerTo(page, 'a payment of $12.5.');
  await expect(notice(page)).toHaveText('Payment processed successfully');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['12.50 stripe']);

  await button(page, 'Transactions').click();
  await expect(page.locator('app-statement-summary')).toHaveText(/Payments total\s*\$12.50\s*In credit/);
  await expect(rows(page)).toHaveText([/For March/]);
  await tab(page, 'Stripe').click();
  await expect(page.locator('app-clients-past-card-payments-component')).toContainText('12.50');
});

test('a payment whose answer was lost is not repeated unasked, from a new visit or after a restart', async ({
  app,
  page,
  demo,
}) => {
  giveEliACard(demo);
  const pay = async (amount: string) => {
    await button(page, amount).click();
    await button(page, 'Pay').click();
    await button(page, 'Pay with Credit Card').click();
  };
  await app.signIn('eli@northside.example');
  await app.open('/tabs/payments');
  await button(page, 'Make Payment').click();
  demo.on('save_client_payment', { lose: true, times: 1 });
  await pay('7');
  await answerTo(page, 'a payment of $7.');
  await expect(notice(page)).toContainText('may have gone through');
  await expect(page.locator('app-tiles')).toHaveText(/In credit\s*\$7.00/);

  await page.goBack();
  await button(page, 'Make Payment').click();
  await pay('8');
  await answerTo(page, 'may have gone through', 'Cancel');
  await page.reload();
  await pay('7');
  await answerTo(page, 'may have gone through', 'Cancel');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['7.00 stripe']);
  await button(page, 'Pay').click();
  await button(page, 'Pay with Credit Card').click();
  await answerTo(page, 'may have gone through', 'Send again');
  await answerTo(page, 'a payment of $7.');
  await expect(notice(page)).toHaveText('Payment processed successfully');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['7.00 stripe', '7.00 stripe']);
});

test('a business without a gateway is paid through PayPal', async ({ app, page, demo }) => {
  demo.on('client_load_paymethods', { refuse: 'No payment gateway' });
  await app.signIn('new@harbour.example');
  await app.open('/tabs/payments?tab=client-finances-paynow');
  await button(page, '8').click();
  await button(await toPaypal(page, 'Pay with Paypal'), 'Pay').click({ noWaitAfter: true });
  await expect(page).toHaveURL(/tabs\/payments$/, { timeout: 30_000 });
  expect(paymentsOf(demo, demo.db.clients.find({ email: 'new@harbour.example' })!)).toEqual(['8.00 paypal']);
  await button(page, 'Transactions').click();
  await expect(rows(page)).toHaveCount(1);
  await expect(page.locator('ion-segment')).toHaveCount(0);
});

test('a business can hide its totals and disallow custom amounts', async ({ app, page, demo }) => {
  const { client_area_settings } = demo.db.businesses.find({ webaddr: 'bridge' })!;
  Object.assign(client_area_settings, { hide_charges_payments: true, disallow_clients_custom_pay: true });
  await app.signIn('bank@bridge.example');
  await app.open('/client-finances-transactions');
  await expect(tab(page, 'Gocardless')).toHaveText('Gocardless');
  await expect(page.locator('app-statement-summary > div')).toHaveText(['£0.00Balanced']);
  await app.open('/client-finances-paynow');
  await expect(page.getByText('You can only make a payment when you are purchasing')).toBeVisible();
  await expect(button(page, 'Pay')).toHaveCount(0);
});

test('purchases list active and past items, without a menu', async ({ app, page, demo }) => {
  const { holder, eli } = demo.sample;
  for (const table of [demo.db.client_packages, demo.db.client_memberships, demo.db.client_products]) {
    for (const held of table.all()) if (held.client_id === holder.id) held.client_id = eli.id;
  }
  await app.signIn(eli.email);
  await app.open('/client-finances-my-purchases');
  const packages = page.locator('app-package-client-item');
  await expect(packages).toHaveText([/5 classes/, /A month of classes/]);
  await expect(button(page, 'More')).toHaveCount(0);
  await page.getByRole('tab', { name: 'History' }).click();
  await expect(packages).toHaveText([/10 sessions/]);
  await tab(page, 'Memberships').click();
  await expect(page.locator('app-membership-client-item')).toHaveCount(3);
  await expect(button(page, 'More')).toHaveCount(0);
  await tab(page, 'Products').click();
  await expect(page.locator('app-product-client-item')).toContainText('Assigned 27 Feb 2026');
});

test('a running schedule opens read-only', async ({ app, page }) => {
  await app.signIn('regular@lakeside.example');
  await app.open('/client-finances-recurring-payments');
  await button(page, 'Failed payment').first().click();
  await expect(page.getByRole('tooltip')).toContainText('At least 1 failed payment');
  await page.locator('app-recurring-payment-list button.body').first().click();
  await expect(dialog(page)).toContainText('Recurring payment schedule');
  await expect(dialog(page).locator('input:enabled, ion-footer ion-button')).toHaveCount(0);
});

for (const [business, lists] of [
  ['ferny', 0],
  ['orchard', 1],
] as const) {
  test(`the direct-debit account shows at ${business}`, async ({ app, page }) => {
    await app.signIn(`regular@${business}.example`);
    await app.open('/client-finances-recurring-payments');
    await expect(page.locator('app-method-card')).toBeVisible();
    await expect(page.locator('app-recurring-payment-list')).toHaveCount(lists);
  });
}
