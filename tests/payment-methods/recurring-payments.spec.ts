import type { Page } from '@playwright/test';
import { Client } from '#core/models/clients/client';
import { laterOn } from '../support/later';
import { button, dialog, notice, expectDialogs } from '../support/parts';
import { expect, test } from '../support/test';
import { fill } from './capture';
import { openGateway, tab, yes } from './gateway-page';

const row = (page: Page, name: string) => page.locator('app-recurring-payment-card', { hasText: name });
const periods = (page: Page) => dialog(page).locator('app-period-rows').getByRole('group');

async function choose(page: Page, name: string, entry: string): Promise<void> {
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page
    .locator(':not([inert] *)')
    .and(row(page, name).getByRole('button', { name: 'More' }))
    .press('Enter');
  await dialog(page).getByRole('button', { name: entry, exact: true }).first().click();
}

test.use({ now: '2030-01-15 09:00' });

test('a new schedule is stored as it was previewed', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'paid@westgate', 'gocardless');
  await button(page, 'New recurring payment').click();
  await fill(page, {
    'Payment name': 'Coaching',
    'Start date': '2030-01-31',
    'Payment term': '3',
    'Payment amount': '49.899',
  });
  await dialog(page).locator('app-payment-term select').selectOption({ label: 'months' });
  await expect(periods(page).nth(1)).toContainText('28 February, 2030 - 30 March, 2030');
  await fill(page, { 'Start date': '2029-01-31' });
  await expect(notice(page)).toHaveText('Start date is not in the past');
  await expect(periods(page)).toHaveCount(3);
  await fill(page, { 'Start date': '2030-01-31' });
  await periods(page).nth(1).getByRole('button', { name: 'Skip period' }).click();
  await expect(periods(page).first()).toContainText('£49.90');

  demo.on(Client.RECURRING_PAYMENT_REQUEST, { refuse: 'Not now', times: 1 });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Unable to add recurring payments');
  await button(page, 'Save').click();
  await expect(row(page, 'Coaching')).toBeInViewport();
  const { id } = demo.db.recurring_payments.find(own)!;
  expect(demo.db.periods.where({ of_id: id }).map(({ from, amount, deleted }) => [from, amount, deleted])).toEqual([
    ['2030-01-31', '49.90', 0],
    ['2030-02-28', '49.90', 1],
    ['2030-03-31', '49.90', 0],
  ]);
});

test('a new amount reaches the open periods, and a retry takes the former one', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@lakeside', 'stripe');
  await tab(page, 'Recurring payments').click();
  await choose(page, 'Personal training', 'Edit');
  await fill(page, { 'Payment amount': '65' });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Payment amount has been updated successfully');
  await button(page, 'Retry').click();
  await expect(page.locator('ion-alert')).toContainText('$60.00?');
  await yes(page);
  await expect(periods(page).nth(2)).toContainText('$60.00 (Paid)');
  await periods(page).nth(3).getByRole('button', { name: 'Skip period' }).click();
  await yes(page);
  await expect(button(page, 'Restore period')).toBeVisible();
  await periods(page).nth(4).getByRole('button', { name: 'Change amount' }).click();
  await periods(page).nth(4).locator('input').fill('30');
  await button(page, 'Save amount').click();
  await expect(periods(page).nth(4)).toContainText('$30.00');

  const { id } = demo.db.recurring_payments.find({ ...own, name: 'Personal training' })!;
  expect(demo.db.periods.where({ of_id: id }).slice(2, 5)).toMatchObject([
    { amount: '60.00', state: 'paid' },
    { amount: '65.00', deleted: 1 },
    { amount: '30.00' },
  ]);
  await button(page, 'Restore period').click();
  await yes(page);
  await expect(notice(page)).toContainText('Period was restored successfully');
  await button(page, 'Back').last().click();
  await expect(row(page, 'Personal training')).toContainText('$65.00');
  await expect(button(page, 'Failed payment')).toHaveCount(0);
});

test('the amount of a schedule follows a colleague until another is typed', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@dunes', 'ezidebit');
  await tab(page, 'Recurring payments').click();
  await choose(page, 'Personal training', 'Edit');
  const schedule = demo.db.recurring_payments.find({ ...own, name: 'Personal training' })!;
  const field = dialog(page).locator('app-field', { hasText: 'Payment amount' }).locator('input');
  await expect(field).toHaveValue('60');
  schedule.amount = '66.00';
  await laterOn(page, demo, '2030-01-15 09:10');
  await expect(field).toHaveValue('66');
  await field.fill('70');
  await field.blur();
  schedule.amount = '68.00';
  const loaded = page.waitForResponse('**/recurring_payments/');
  await laterOn(page, demo, '2030-01-15 09:20');
  await loaded;
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Payment amount has been updated successfully');
  expect(schedule.amount).toBe('70.00');
});

test('a schedule is paused, resumed, cancelled and deleted', async ({ app, demo, page }) => {
  const own = await openGateway({ app, demo, page }, 'regular@dunes', 'ezidebit');
  const locker = demo.db.recurring_payments.find({ ...own, name: 'Locker' })!;
  await tab(page, 'Recurring payments').click();
  await choose(page, 'Locker', 'Pause');
  await dialog(page).getByText('Set pause date range').click();
  await button(page, 'Pause').click();
  await expect(row(page, 'Locker')).toContainText('(until 05 February, 2030)');
  expect(locker).toMatchObject({ pause_date_from: '2030-01-15', pause_date_to: '2030-02-06' });

  await choose(page, 'Locker', 'Resume');
  await yes(page);
  await expect(row(page, 'Locker')).not.toContainText('(paused)');
  await choose(page, 'Towel service', 'Remove pause');
  await yes(page);
  await expect(row(page, 'Towel service')).not.toContainText('will be paused');

  await choose(page, 'Locker', 'Cancel');
  await yes(page);
  await expect(row(page, 'Locker')).toContainText('(cancelled)');
  await choose(page, 'Locker', 'Delete');
  await yes(page);
  await expect(row(page, 'Locker')).toHaveCount(0);
  expect(demo.db.recurring_payments.get(locker.id)).toBeUndefined();
});

test('a refused amount leaves the periods as they will be charged', async ({ app, demo, page }) => {
  await openGateway({ app, demo, page }, 'regular@lakeside', 'stripe');
  await tab(page, 'Recurring payments').click();
  await choose(page, 'Personal training', 'Edit');
  demo.on(Client.RECURRING_PAYMENT_AMOUNT_REQUEST, { refuse: 'Not now' });
  await fill(page, { 'Payment amount': '65' });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Unable to change payment amount');
  await expect(periods(page).nth(3)).toContainText('$60.00');
});

test('after a lost answer the screen shows what the server did', async ({ app, demo, page }) => {
  const { client_id } = await openGateway({ app, demo, page }, 'regular@lakeside', 'stripe');
  const { id } = demo.db.payment_categories.of(demo.db.clients.get(client_id)!.business_id).add({ name: 'Dues' });
  await tab(page, 'Recurring payments').click();
  await choose(page, 'Nutrition coaching', 'Resume');
  demo.on(Client.MANAGE_RECURRING_PAYMENT_REQUEST, { lose: true, times: 1 });
  await yes(page);
  await expect(row(page, 'Nutrition coaching')).not.toContainText('(paused)');

  await choose(page, 'Personal training', 'Edit');
  demo.on(Client.RETRY_CHARGE_REQUEST, { lose: true, times: 1 });
  await button(page, 'Retry').click();
  await yes(page);
  await expect(periods(page).nth(2)).toContainText('$60.00 (Paid)');
  await expect(button(page, 'Retry')).toHaveCount(0);

  demo.on(Client.RECURRING_PAYMENT_CATEGORY_REQUEST, { lose: true, times: 1 });
  const category = dialog(page).getByRole('combobox', { name: 'Payment category' });
  await category.selectOption(id);
  await expect(notice(page)).toContainText('The service has a problem');
  await expect(category).toHaveValue(id);
  demo.on(Client.MANAGE_RECURRING_PAYMENT_REQUEST, { lose: true, times: 1 });
  await button(page, 'Cancel').click();
  await yes(page);
  await expectDialogs(page, 0);
  await expect(row(page, 'Personal training')).toContainText('(cancelled)');
});

test('a charge that failed and was paid later cannot be retried', async ({ app, demo, page }) => {
  await page.route(`**/${Client.RECURRING_PAYMENTS_REQUEST}/`, async (route) => {
    const answer = await (await route.fetch()).text();
    await route.fulfill({ body: answer.replace(/"paid":"?0"?(?=[^}]*"failed":"?1)/, '"paid":1') });
  });
  await openGateway({ app, demo, page }, 'regular@lakeside', 'stripe');
  await tab(page, 'Recurring payments').click();
  await choose(page, 'Personal training', 'Edit');
  await expect(periods(page).nth(2)).toContainText('(Failed)');
  await expect(button(page, 'Retry')).toHaveCount(0);
});

test('a retried charge cannot be retried from a list that failed to load again', async ({ app, demo, page }) => {
  await openGateway({ app, demo, page }, 'regular@lakeside', 'stripe');
  await tab(page, 'Recurring payments').click();
  await choose(page, 'Personal training', 'Edit');
  demo.on(Client.RECURRING_PAYMENTS_REQUEST, { fail: 500, times: 1 });
  await button(page, 'Retry').click();
  await yes(page);
  await expect(periods(page).nth(2)).toContainText('$60.00 (Paid)');
  await page.goBack();
  await expectDialogs(page, 0);

  await expect(page.getByText('The service has a problem')).toBeVisible();
  await expect(page.locator('.is-stale').filter({ has: row(page, 'Personal training') })).toBeVisible();
  await button(page, 'Try again').click();
  await choose(page, 'Personal training', 'Edit');
  await expect(periods(page).nth(2)).toContainText('$60.00 (Paid)');
  await expect(button(page, 'Retry')).toHaveCount(0);
});
