import { PersonalInfo } from '#core/models/clients/personal-info';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { openFor } from '../support/open-for';
import { answer, button, dialog, notice, tap } from '../support/parts';
import { expect, test } from '../support/test';
import { fill, save, traces } from './capture';
import { openGateway, press, tab, yes } from './gateway-page';

const ACCOUNT = {
  'BSB, first half': '082',
  'BSB, second half': '082',
  'Account number': '55779911',
  'Account name': 'R',
};

test('a mandate is replaced, for this client alone', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@westgate', 'gocardless');
  const others = () => demo.db.payment_methods.all().filter(({ client_id }) => client_id !== own.client_id);
  const before = structuredClone(others());
  await press(page, 'Replace Bank Account');
  await yes(page);
  await expect(dialog(page).getByLabel('Account Number')).toHaveValue('');
  await fill(page, {
    'Account Number': '55779911',
    'Branch code': '200000',
    Address: '1 High St',
    City: 'Town',
    Zip: 'N1',
  });
  await tap(page, 'Back');
  await answer(page, 'No');
  await save(page);
  await button(page, 'Confirm').click();
  await expect(notice(page)).toHaveText('Bank Account has been replaced successfully');
  await expect(page.locator('app-stored-method-panel')).toContainText('Pending submission');
  expect(demo.db.payment_methods.where(own)).toMatchObject([{ last_digits: '9911' }]);
  expect(others()).toEqual(before);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(await traces(page)).not.toContain('55779911');
});

test('a card that was replaced shows as such, although the answer was lost', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@dunes', 'ezidebit');
  await press(page, 'Update payment method');
  await dialog(page).locator('ion-segment-button', { hasText: 'Bank Account' }).click();
  await fill(page, ACCOUNT);
  demo.on(PaymentGateway.MANAGE_EZIDEBIT_BANK_ACCOUNT_REQUEST, { lose: true, times: 1 });
  await save(page);
  await expect(page.locator('app-method-card')).toContainText('9911');
  expect(demo.db.payment_methods.where(own)).toMatchObject([{ kind: 'bank', last_digits: '9911' }]);
});

test('a client replaces a DebitSuccess card', async ({ app, demo, page }) => {
  await app.signIn('paid@ferny.example');
  await app.open('/setting-payment-methods');
  await button(page, 'Update payment method').click();
  await fill(page, { 'Name on card': 'Paid Client', 'Card number': '5555555555554444' });
  await fill(page, { Mobile: '21555123', Street: '1 High St', Suburb: 'Ponsonby', State: 'AKL', Postcode: '1011' });
  for (const box of await dialog(page).getByRole('checkbox').all()) await box.check();
  await save(page);
  await expect(page.locator('app-method-card')).toContainText('4444');
  const client_id = demo.db.clients.find({ email: 'paid@ferny.example' })!.id;
  expect(demo.db.payment_methods.where({ client_id })).toMatchObject([{ last_digits: '4444' }]);
  expect(await traces(page)).not.toContain('5555555555554444');
});

test('a trainer adds a US account from the panel, and a refused reload is told', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'new@lakeside', 'stripe');
  await press(page, 'Add bank account (ACH)');
  await fill(page, { 'Account name': 'New Client', 'Account number': '000123456789', 'Routing number': '110000000' });
  demo.on(PaymentGateway.MANAGE_STRIPE_REQUEST, { refuse: 'Stripe is busy', times: 1 });
  await button(page, 'Manually add bank account').click();
  await button(page, 'Got it').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByText('Stripe is busy')).toBeVisible();
  await press(page, 'Try again');
  await expect(button(page, 'Verify bank account')).toBeVisible();
  await expect(button(page, 'New recurring payment')).toHaveCount(0);
  expect(demo.db.payment_methods.where(own)).toMatchObject([{ last_digits: '6789' }]);
});

for (const [what, failure, text] of [
  ['refused', { refuse: 'Not now' }, 'Not now'],
  ['not loaded', { fail: 500 }, 'The service has a problem'],
] as const) {
  test(`a client whose rights are ${what} is told, and may edit after another try`, async ({ app, demo, page }) => {
    await app.signIn('new@dunes.example');
    demo.on(PersonalInfo.GET_ENDPOINT, { ...failure, times: 1 });
    await app.open('/setting-payment-methods');
    await expect(page.getByText(text)).toBeVisible();
    await expect(page.getByText('No card/bank details stored yet')).toBeVisible();
    await expect(button(page, 'Add payment method')).toHaveCount(0);
    await button(page, 'Try again').click();
    await expect(button(page, 'Add payment method')).toBeVisible();
    await expect(page.getByText(text)).toHaveCount(0);
  });
}

test.describe('staff', () => {
  /** Ines may not take payments; here she works for another business. */
  async function asInes(
    { app, demo, page }: Parameters<typeof openGateway>[0],
    email: string,
    gateway: string,
    ...rights: string[]
  ) {
    const client = demo.db.clients.find({ email: `${email}.example` })!;
    const ines = demo.db.trainers.find({ email: 'ines@northside.example' })!;
    const { business_id } = client;
    Object.assign(ines, { business_id, permissions: [...ines.permissions, 'CLIENTS', ...rights] });
    Object.assign(demo.db.logins.find({ person_id: ines.id })!, { business_id });
    await app.signIn(ines.email);
    await openFor(page, client, `/clients-payments/${gateway}`);
  }

  test('without the right to take payments start none', async ({ app, demo, page }) => {
    await asInes({ app, demo, page }, 'regular@dunes', 'ezidebit', 'CLIENTS_FINANCE');
    await expect(button(page, 'Update payment method')).toBeVisible();
    await expect(page.getByRole('button', { name: /^New / })).toHaveCount(0);
    await tab(page, 'Card payments').click();
    await expect(page.locator('app-transaction-item-component').first()).toBeVisible();
    await expect(page.getByRole('button', { name: /^New / })).toHaveCount(0);

    await asInes({ app, demo, page }, 'new@ferny', 'debitsuccess');
    await press(page, 'Add payment method');
    await expect(dialog(page)).toContainText('Billing details');
    await expect(dialog(page)).not.toContainText('Recurring payment');
  });

  test('from whom payment methods are hidden do not reach the page', async ({ app, demo, page }) => {
    await asInes({ app, demo, page }, 'regular@lakeside', 'stripe', 'HIDE_PAYMENT_INTEGRATION_TAB');
    await expect(page).not.toHaveURL(/stripe/);
    await expect(page.locator('app-stored-method-panel')).toHaveCount(0);
  });
});
