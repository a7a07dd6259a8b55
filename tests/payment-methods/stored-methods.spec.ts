import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { button, dialog, expectDialogs, notice, openedPdf } from '../support/parts';
import { expect, test } from '../support/test';
import { fill, typeCard } from './capture';
import { openGateway, press, tab, yes } from './gateway-page';

test('a trainer verifies a bank account, makes it the default and removes it', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@lakeside', 'stripe');
  const account = demo.db.payment_methods.find({ ...own, kind: 'ach' })!;
  const card = page.locator('app-method-card');
  await expect(card).toContainText('4242');

  await button(page, 'Verify').click();
  await fill(page, { 'Amount of first': '32', 'Amount of second': '44' });
  await dialog(page).getByRole('button', { name: 'Verify' }).click();
  await expect(dialog(page)).toContainText('You have 2 attempts left.');
  await fill(page, { 'Amount of second': '45' });
  // Verified, though no answer comes: there is nothing to send again.
  demo.on(PaymentGateway.VERIFICATE_BY_STRIPE, { lose: true, times: 1 });
  await dialog(page).getByRole('button', { name: 'Verify' }).click();
  await expectDialogs(page, 0);
  await expect(button(page, 'Verify')).toHaveCount(0);

  await press(page, 'Set as default');
  await expect(card).toContainText('6789');
  expect(account).toMatchObject({ is_default: 1, need_stripe_js_verification: 0 });

  await press(page, 'Remove payment method');
  await expect(page.locator('ion-alert')).toContainText("remove Reggie Palmer's stored bank account details?");
  await yes(page);
  await expect(card).toContainText('4242');
  expect(demo.db.payment_methods.get(account.id)).toBeUndefined();
});

test('with both gateways, removing one method leads to the other, then to adding one', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@bridge', 'stripe-gocardless');
  await press(page, 'Remove payment method');
  await yes(page);
  await expect(tab(page, 'Bank payments')).toBeVisible();

  expect(await openedPdf(page, () => press(page, 'View mandate'))).toMatch(/^%PDF/);

  await press(page, 'Remove Bank Account');
  await yes(page);
  await expect(page.getByText('No payment details stored yet')).toBeVisible();
  expect(demo.db.recurring_payments.where({ ...own, state: 'running' })).toEqual([]);

  await button(page, 'Add Card (Stripe)').click();
  await typeCard(page, '4111111111111111');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('app-method-card')).toContainText('1111');
  await expect(tab(page, 'Stripe')).toBeVisible();

  // Not to a page that still offers to add a card.
  await page.goBack();
  await expect(page).toHaveURL(/\/tabs\/dashboard/);
});

test("an error of Stripe is told, and does not hide the client's mandate at GoCardless", async ({
  app,
  demo,
  page,
}) => {
  await openGateway({ app, demo, page }, 'bank@bridge', 'transactions');
  demo.on(PaymentGateway.MANAGE_STRIPE_REQUEST, { refuse: 'Stripe is busy' });
  await page.locator('ion-segment-button', { hasText: 'GoCardless' }).click();
  await expect(notice(page)).toHaveText('Stripe is busy');
  await expect(button(page, 'View mandate')).toBeVisible();
});

test('with both gateways, a failed read is tried again and does not count as no method', async ({
  app,
  demo,
  page,
}) => {
  await openGateway({ app, demo, page }, 'regular@bridge', 'transactions');
  const own = demo.db.clients.find({ email: 'regular@bridge.example' })!;
  demo.db.payment_methods.remove({ client_id: own.id, gateway: 'gocardless' });
  demo.on(PaymentGateway.MANAGE_STRIPE_REQUEST, { fail: 500, times: 1 });
  await page.locator('ion-segment-button', { hasText: 'Stripe' }).click();
  await expect(page.getByText('The service has a problem')).toBeVisible();
  await expect(page.getByText('No payment details stored yet')).toHaveCount(0);
  await button(page, 'Try again').click();
  await expect(page.locator('app-method-card')).toContainText('4242');
});

test('with both gateways, an empty list for the mandate is none', async ({ app, demo, page }) => {
  const action = PaymentGateway.GC_GET_SETTING_FOR_SCHEME_REQUEST;
  await page.route(`**/${action}/`, async (route) => {
    const json = (await (await route.fetch()).json()) as { result: Record<string, object> };
    const record = { ...Object.values(json.result)[0], gocardless_info: [] };
    await route.fulfill({ json: { ...json, result: { [Object.keys(json.result)[0]!]: record } } });
  });
  await openGateway({ app, demo, page }, 'new@bridge', 'stripe-gocardless');
  await expect(page.getByText('No payment details stored yet')).toBeVisible();
});

test('a refused removal keeps the method; without one the tabs go', async ({ app, demo, page }) => {
  await openGateway({ app, demo, page }, 'regular@dunes', 'ezidebit');
  await expect(page.getByText('Fees charged to client')).toBeVisible();
  demo.on(PaymentGateway.MANAGE_EZIDEBIT_REQUEST, { refuse: 'Not now', times: 1 });
  await press(page, 'Remove payment method');
  await yes(page);
  await expect(notice(page)).toContainText('Unable to remove Ezidebit');

  await press(page, 'Remove payment method');
  await yes(page);
  await expect(button(page, 'Add payment method')).toBeVisible();
  await expect(tab(page, 'Card payments')).toHaveCount(0);
});

test('a payment from the panel shows among the past payments', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@lakeside', 'stripe');
  await button(page, 'New payment').click();
  await fill(page, { 'Payment amount': '77.70' });
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await yes(page);
  await expect(tab(page, 'Payments')).toHaveAttribute('aria-selected', 'true');
  await expect(page.locator('app-transaction-item-component', { hasText: '77.70' })).toBeVisible();
  expect(demo.db.payments.find({ ...own, amount: '77.70' })?.type).toBe('stripe');

  await page.locator('ion-fab').getByRole('button').click();
  await fill(page, { 'Payment amount': '88.80' });
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await yes(page);
  await expect(page.locator('app-transaction-item-component', { hasText: '88.80' })).toBeVisible();
});

test.describe("a client's own page", () => {
  for (const [email, shown, edit] of [
    ['regular@lakeside', '4242', 'New card'],
    ['bank@bridge', 'View mandate', 'Replace Bank Account'],
    ['bank@dunes', '6789', 'Update payment method'],
    ['paid@ferny', '4242', 'Update payment method'],
  ] as const) {
    test(`of ${email} can be changed unless the business forbids it`, async ({ app, demo, page }) => {
      await app.signIn(`${email}.example`);
      await app.open('/setting-payment-methods');
      await expect(button(page, edit)).toBeVisible();
      await expect(page.getByRole('button', { name: /Remove|New payment/ })).toHaveCount(0);

      demo.db.businesses.find({ webaddr: email.split('@')[1]! })!.client_area_settings.restrict_edit_pay_method = true;
      await page.reload();
      await expect(page.locator('app-stored-method-panel')).toContainText(shown);
      await page.waitForLoadState('networkidle');
      await expect(button(page, edit)).toHaveCount(0);
    });
  }

  test('only shows at Paysmart, and offers both gateways where there are two', async ({ app, page }) => {
    await app.signIn('paid@orchard.example');
    await app.open('/setting-payment-methods');
    await expect(page.locator('app-method-card')).toContainText('6789');
    await expect(page.locator('app-stored-method-panel').getByRole('button')).toHaveCount(0);

    await app.signIn('new@bridge.example');
    await app.open('/setting-payment-methods?returnUrl=tabs/payments');
    await button(page, 'Add new card/bank account').click();
    await typeCard(page, '4111111111111111');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(page).toHaveURL(/\/tabs\/payments$/);
  });
});
