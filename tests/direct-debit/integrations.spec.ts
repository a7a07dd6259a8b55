/*
 * Connects, configures and disconnects payment providers as the owner of a business, a different
 * demo business for each situation. A test signs in and reaches the page through open, and works
 * on one provider at a time through card and tap. A successful save or disconnect normally sends
 * the app back to the settings menu, so reopen waits for that before it loads the page again and
 * the test sees what was stored. Records taken from demo.db are live: they show later changes, and
 * a test can alter them to play a colleague.
 */
import type { Page } from '@playwright/test';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { StorageKeys } from '#core/base/storage-keys';
import { yes } from '../payment-methods/gateway-page';
import type { App } from '../support/app';
import { button, dialog, notice, tapBack } from '../support/parts';
import { expect, test } from '../support/test';

const SAVED = 'Your profile changes successfully saved';

const card = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/**
 * Labels such as "Options" and "Disconnect" occur on several cards, so the search stays within one
 * provider's card.
 */
const tap = (page: Page, provider: string, name: string) =>
  card(page, provider).getByRole('button', { name, exact: true }).click();

async function open(app: App, page: Page, business: string): Promise<void> {
  await app.signIn(`owner@${business}.example`);
  await page.goto('/setting-payment-integration');
}

/**
 * The app leaves for the menu by itself. Both waits let it finish, so that opening the page again
 * neither races with that move nor cuts a save short.
 */
async function reopen(page: Page): Promise<void> {
  await expect(page).toHaveURL(/setting-menu$/);
  await page.locator('app-setting-payment-integration').waitFor({ state: 'detached' });
  await page.goto('/setting-payment-integration');
}

test('DebitSuccess disables the other providers, saves its fees, and removes the stored methods when disconnected', async ({
  app,
  demo,
  page,
}) => {
  await open(app, page, 'ferny');
  // While one provider is connected, the other four cards can't be used.
  await expect(page.locator('app-gateway-card[inert]')).toHaveCount(4);
  await tap(page, 'Debitsuccess', 'Options');
  await card(page, 'Debitsuccess').locator('ion-toggle').click();
  await page.locator('#debitsuccess-client-charge').fill('12.5');
  // A colleague changes the other fee meanwhile.
  const { options } = demo.db.gateway_settings.find({ gateway: 'debitsuccess' })!;
  // Changes the stored record after the page has read it, so the page still holds the old late fee
  // when it saves.
  Object.assign(options, { clientpay_debitsuccess_late_fee: '7.00' });
  await tap(page, 'Debitsuccess', 'Save');
  await expect(notice(page)).toHaveText(SAVED);
  // The typed 12.5 is stored as 12.50, and the late fee stays at the colleague's 7.00 instead of
  // the value the page had loaded.
  expect(demo.db.gateway_settings.find({ gateway: 'debitsuccess' })?.options).toMatchObject({
    clientpay_debitsuccess_client_charge: '12.50',
    clientpay_debitsuccess_late_fee: '7.00',
  });

  await reopen(page);
  await tap(page, 'Debitsuccess', 'Disconnect');
  await yes(page);
  await expect(page).toHaveURL(/setting-menu$/);
  expect(demo.db.businesses.find({ webaddr: 'ferny' })?.payment_gateway).toBe('');
  expect(demo.db.payment_methods.where({ gateway: 'debitsuccess' })).toEqual([]);
});

// Registers the same test once for each provider, each with a business that uses it.
for (const [business, provider] of [
  ['dunes', 'Ezidebit'],
  ['orchard', 'PaySmart'],
] as const) {
  test(`the option of ${provider} goes back when refused, and is saved at once otherwise`, async ({
    app,
    demo,
    page,
  }) => {
    await open(app, page, business);
    await tap(page, provider, 'Options');
    // Only the first change is refused, so the second tap on the same toggle goes through.
    demo.on('clientpay_settings', { refuse: 'Not now', times: 1 });
    await card(page, provider).locator('ion-toggle').click();
    await expect(notice(page)).toHaveText('Not now');
    await expect(card(page, provider).getByRole('switch')).not.toBeChecked();

    await card(page, provider).locator('ion-toggle').click();
    // Nobody taps "Save" here: the toggle alone stores the option and leads back to the menu.
    await reopen(page);
    await tap(page, provider, 'Options');
    await expect(card(page, provider).getByRole('switch')).toBeChecked();
  });
}

test('Stripe and GoCardless are disconnected one after the other', async ({ app, demo, page }) => {
  // This record is read again after each disconnect and shows which gateway is left.
  const business = demo.db.businesses.find({ webaddr: 'bridge' })!;
  await open(app, page, 'bridge');
  await tap(page, 'GoCardless', 'Options');
  await card(page, 'GoCardless').locator('select').selectOption('never');
  await tap(page, 'GoCardless', 'Save');
  await reopen(page);
  await tap(page, 'GoCardless', 'Options');
  await expect(card(page, 'GoCardless').locator('select')).toHaveValue('never');

  await tap(page, 'Stripe', 'Disconnect');
  // The button stays disabled until the checkbox is ticked, so one tap can't disconnect Stripe.
  await expect(button(page, 'Disconnect Stripe')).toBeDisabled();
  await dialog(page).locator('ion-checkbox').click();
  await button(page, 'Disconnect Stripe').click();
  await expect(notice(page)).toHaveText("You've disconnected stripe account");
  // With Stripe gone, the business falls back to the provider that is still connected.
  expect(business.payment_gateway).toBe('gocardless');

  await reopen(page);
  await tap(page, 'GoCardless', 'Disconnect');
  await yes(page);
  await expect(notice(page)).toHaveText("You've disconnected GoCardless");
  expect(business.payment_gateway).toBe('');
  // No schedule may keep running once the last gateway is gone.
  expect(demo.db.recurring_payments.of(business.id).where({ state: 'running' })).toEqual([]);
});

test('PayPal is switched on with a valid address, and off again', async ({ app, page }) => {
  await open(app, page, 'lakeside');
  await tap(page, 'PayPal', 'Connect with Paypal');
  // This address has no dot in its domain, which is enough for the app to turn it down.
  await page.getByLabel('PayPal email address').fill('till@lakeside');
  await tap(page, 'PayPal', 'Save');
  await expect(notice(page)).toHaveText('Paypal email invalid');
  await page.getByLabel('PayPal email address').fill('till@lakeside.example');
  // The phone is taken up again, and the settings load once more.
  const loaded = page.waitForResponse(/gocardless|merchant/);
  // The wait for the response was started before this event, so a quick answer can't be missed.
  // The address typed above must survive the reload, since it is saved right after.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await loaded;
  await tap(page, 'PayPal', 'Save');
  await reopen(page);
  await expect(card(page, 'PayPal')).toContainText('Connected (till@lakeside.example)');

  await tap(page, 'PayPal', 'Disconnect');
  await yes(page);
  await reopen(page);
  await expect(button(page, 'Connect with Paypal')).toBeVisible();
});

test('a disconnect whose answer was lost still ends the gateway on this device', async ({ app, demo, page }) => {
  await open(app, page, 'dunes');
  await tap(page, 'Ezidebit', 'Disconnect');
  // Set after the first tap and just before the confirmation, so that the loss meets the request
  // that disconnects.
  demo.on(PaymentGateway.SETTING_REQUEST, { lose: true, times: 1 });
  await yes(page);
  await expect(card(page, 'Ezidebit')).not.toContainText('Connected');
  await tapBack(page);
  // The function runs in the browser and can't see the test's imports, so the storage key is
  // handed over as an argument. The user kept on the device has to lose the gateway too, not just
  // the card on the screen.
  await expect
    .poll(() => page.evaluate((key) => localStorage.getItem(key), StorageKeys.USER_LOGINED_KEY))
    .toContain('"payment_gateway":""');
});

test('a GoCardless status counts also when it comes with an error', async ({ app, page }) => {
  const merchant = { status: 'Failed', error: 'The account was closed' };
  // This answer replaces the demo service's own and has to be in place before the page asks. Its
  // status and its error arrive together, and the offer to connect shows that the error did not
  // hide the status.
  await page.route(`**/${PaymentGateway.GC_MERCHANT_ACCOUNT_STATUS_REQUEST}/`, (route) =>
    route.fulfill({ json: { message: 'merchant', result: { merchant } } }),
  );
  await open(app, page, 'westgate');
  await expect(button(page, 'Connect with GocardGocardless')).toBeVisible();
});

test('a business without any details can open the page', async ({ app, page }) => {
  const json = { result: { clientpay_settings: { success: false } }, message: 'clientpay_settings' };
  // The settings come back as a bare failure without any details, and the cards have to appear all
  // the same.
  await page.route('**/data/set/clientpay_settings/', (route) => route.fulfill({ json }));
  await open(app, page, 'northside');
  await expect(card(page, 'Debitsuccess')).toBeVisible();
});
