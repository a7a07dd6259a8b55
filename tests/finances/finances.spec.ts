import { rows } from '../payments/statement';
import { answer, button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';

test('payments are filtered, edited and removed', async ({ app, page, demo }) => {
  const { id } = demo.db.payments.find({ notes: 'Deposit' })!;
  const category = demo.db.payment_categories.of(demo.sample.northside.id).add({ name: 'Retreats' });
  demo.db.payments.get(id)!.category_id = category.id;
  const cards = page.locator('app-payment-card');
  await app.signIn('owner@northside.example');
  await page.goto('/tabs/finances');
  await button(page, 'Payments').click();
  await button(page, 'Filter').click();
  await page.getByLabel('Payment category').selectOption('Retreats');
  await page.getByLabel('From date').fill(demo.clock.day(-19));
  await page.getByLabel('To date').fill(demo.clock.day());
  await button(page, 'Save').click();
  await expect(cards).toHaveText([/\+\$120.00/]);
  expect(demo.requests.findLast(({ action }) => action === 'payments')?.body).toMatchObject({
    filter_to: `${demo.clock.day()} 23:59:59`,
  });

  await cards.getByRole('button').click();
  await button(page, 'Edit').click();
  await expect(page.getByLabel('Payment amount')).toBeDisabled();
  await page.getByLabel('Payment notes').fill('First instalment');
  await button(page, 'Save').click();
  await expect(cards).toContainText('First instalment');

  await cards.getByRole('button').click();
  await button(page, 'Remove').click();
  await expect(page.locator('ion-alert')).toContainText("it will not be refunded on Stripe's side");
  await answer(page, 'Yes');
  await expect(page.getByText('No payments to display')).toBeVisible();
  expect(demo.db.payments.get(id)).toBeUndefined();
});

test('transactions page on, and are searched', async ({ app, page }) => {
  await app.signIn('owner@northside.example');
  await page.goto('/finances/transactions');
  await rows(page).nth(19).scrollIntoViewIfNeeded();
  await expect(rows(page).nth(25)).toBeAttached();
  await page.getByRole('searchbox').fill('training weekend');
  await expect(rows(page)).toHaveText([/- \$240.00/]);
});

test('staff who see only assigned clients, and have none, send no requests', async ({ app, page, demo }) => {
  for (const client of demo.db.clients.where({ trainer_id: demo.sample.jonas.id })) client.trainer_id = '';
  await app.signIn('jonas@northside.example');
  await page.goto('/finances/payments');
  await expect(page.getByText('No payments to display')).toBeVisible();
  await page.goto('/finances/transactions');
  await expect(page.getByText('No transactions yet')).toBeVisible();
  expect(demo.requests.filter(({ action }) => ['payments', 'transactions'].includes(action))).toEqual([]);
  await button(page, 'New transaction').click();
  await expect(dialog(page).getByRole('heading', { name: 'New charge' })).toBeVisible();
});

test('staff who see only assigned clients can filter only by them', async ({ app, page, demo }) => {
  const { jonas } = demo.sample;
  jonas.permissions = jonas.permissions.filter((key) => key !== 'ONLY_SHOW_ASSIGNED_CLIENTS_INFO');
  const own = demo.db.clients.where({ trainer_id: jonas.id }).map(({ first, last }) => `${first} ${last}`);
  await app.signIn('jonas@northside.example');
  for (const [path, ...taps] of [
    ['/finances/transactions', 'Filter by client'],
    ['/finances/payments', 'Filter', 'Select clients'],
  ] as const) {
    await page.goto(path);
    for (const tap of taps) await page.getByRole('button', { name: tap }).first().click();
    await expect(dialog(page).getByRole('checkbox')).toHaveCount(own.length);
    for (const name of own) await expect(dialog(page).getByRole('checkbox', { name })).toBeVisible();
  }
});

test('new notes leave the amount of a refunded payment alone', async ({ app, page, demo }) => {
  const payment = demo.db.payments.find({ notes: 'Deposit' })!;
  const refund = { amount: '0.00', refunded_amount: '120.00', refunded: 1 };
  Object.assign(payment, { type: 'cash', date: `${demo.clock.day()} 00:00:00`, ...refund });
  await app.signIn('owner@northside.example');
  await page.goto('/finances/payments');
  await page.locator('app-payment-card', { hasText: 'Deposit' }).getByRole('button').click();
  await button(page, 'Edit').click();
  await page.getByLabel('Payment notes').fill('Given back');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Payment has been updated!');
  expect(demo.requests.findLast(({ verb, action }) => verb === 'set' && action === 'payment')?.body).toMatchObject({
    amount: 0,
    refunded_amount: 120,
  });
});

test.describe('expenses', () => {
  test.use({ now: '2026-03-02 09:00' });

  test('a fortnightly expense is booked on its days, until the series is removed', async ({ app, page, demo }) => {
    const booked = () => demo.db.expenses.where({ supplier: 'Suds', repeat_type: '' }).map(({ date }) => date);
    await app.signIn('owner@northside.example');
    await page.goto('/finances/expenses');
    await button(page, 'New expense').click();
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('Please input expense amount');
    await dialog(page)
      .getByRole('textbox', { name: /^Amount/ })
      .fill('42.5');
    await page.getByLabel('Supplier/Vendor').fill('Suds');
    await page.getByRole('switch', { name: 'Recurring expense' }).click();
    await dialog(page).getByRole('combobox', { name: 'Repeat' }).selectOption('Fortnightly');
    await page.getByRole('switch', { name: 'No end date' }).click();
    await button(page, 'Save').click();
    await expect(page.locator('app-list-row', { hasText: 'Suds' })).toContainText(/Rent.*\$42\.50/);

    demo.clock.move({ days: 15 });
    await page.locator('ion-segment-button', { hasText: 'Upcoming' }).click();
    const series = page.locator('app-list-row', { hasText: /Fortnightly, Monday.*Suds/ });
    await series.getByRole('button', { name: 'More' }).click();
    await button(page, 'Remove').click();
    await answer(page, 'Yes');
    await expect(series).toHaveCount(0);
    expect(booked()).toEqual(['2026-03-02', '2026-03-16']);
  });
});
