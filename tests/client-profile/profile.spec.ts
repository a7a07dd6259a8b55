import type { Page } from '@playwright/test';
import { Client } from '#core/models/clients/client';
import { holdRequest } from '../support/hold-request';
import { openFor } from '../support/open-for';
import { openWith } from '../support/open-with';
import { button, dialog, notice } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-05 12:00' });
test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

const back = (page: Page, from: string) => page.locator(from).getByRole('button', { name: 'Back' }).first().click();
const tab = (page: Page, title: string) => page.locator('ion-segment-button:visible', { hasText: title });

test('a family is switched to and fro, and gains and loses a member', async ({ page, demo }) => {
  demo.on(Client.GET_FAMILY_ACCOUNTS_REQUEST, { delay: 400 });
  await openProfile(page, 'Ana Costa');
  const account = page.getByRole('combobox', { name: 'Family account' });
  await account.selectOption({ label: 'Lia' });
  await expect(button(page, 'Finances')).toBeHidden();
  await button(page, 'Notes').click();
  await expect(page.locator('app-clients-notes ion-title')).toContainText('Lia Costa');
  await back(page, 'app-clients-notes');
  await account.selectOption({ label: 'Ana (master account)' });

  await button(page, 'Family Accounts').click();
  const members = page.locator('app-family-list app-list-row');
  await expect(members).toHaveText([/Lia Costa/, /Teo Costa/]);
  await button(page, 'New family member').click();
  await page.getByLabel('First name').fill('Rui');
  await button(page, 'Save').click();
  await expect(page.getByLabel('Last name')).toHaveAttribute('aria-invalid', 'true');
  await page.getByLabel('Last name').fill('Costa');
  await button(page, 'Save').click();
  await expect(members).toHaveCount(3);
  await members.filter({ hasText: 'Teo' }).click();
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(members).toHaveText([/Lia Costa/, /Rui Costa/]);
  await back(page, 'app-clients-family-account');
  await expect(account.getByRole('option')).toHaveText(['Ana (master account)', 'Lia', 'Rui']);
  expect(demo.db.clients.where({ parent_family_account_id: demo.sample.ana.id })).toHaveLength(2);
});

test('a client changes their own family only while the business allows it', async ({ app, page, demo }) => {
  await app.signIn('dana@northside.example');
  await app.open('/setting-family-account');
  await page.locator('app-face').getByRole('button', { name: 'New family member' }).click();
  await page.getByLabel('First name').fill('Lia');
  await page.getByLabel('Last name').fill('Marsh');
  await button(page, 'Save').click();
  await page.getByRole('button', { name: /Lia Marsh/ }).click();
  await button(page, 'Edit').click();
  await page.getByLabel('Relationship').fill('Niece');
  await button(page, 'Save').click();
  await expect(page.locator('app-family-list')).toContainText('Niece');

  demo.db.businesses.get(demo.sample.dana.business_id)!.client_area_settings.disallow_clients_adding_family_members =
    true;
  await page.reload({ waitUntil: 'networkidle' });
  await expect(page.locator('app-family-list')).toContainText('Niece');
  await expect(page.getByRole('button', { name: /Lia Marsh|New family member/ })).toHaveCount(0);
});

test('a client is made inactive, found under that tab, and deleted', async ({ page, demo }) => {
  await openProfile(page, 'Kim Lowe');
  const status = page.getByRole('combobox', { name: 'Status' });
  await status.selectOption('inactive');
  await dialog(page).getByText('Close', { exact: true }).click();
  await expect(status).toHaveValue('active');
  await status.selectOption('inactive');
  await button(page, 'Set inactive now').click();
  await expect(button(page, 'Delete')).toBeVisible();
  await back(page, 'app-clients-setting');
  await expect(page.getByRole('tab', { name: 'Inactive' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('button', { name: /Kim Lowe/ }).click();
  // The cached list has expired by then.
  await page.clock.setFixedTime(new Date('2026-03-05 12:30'));
  const reload = await holdRequest(page, Client.CODE);
  await button(page, 'Delete').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(notice(page)).toContainText('Client has been removed successfully');
  await expect(page.locator('app-clients-list .is-stale', { hasText: 'Kim Lowe' })).toBeVisible();
  reload.release();
  await expect(page.getByRole('button', { name: /Kim Lowe/ })).toHaveCount(0);
  expect(demo.db.clients.get(demo.sample.kim.id)).toBeUndefined();
});

test('the summary is asked for once, and leads to the bookings by day', async ({ page, demo }) => {
  await openProfile(page, 'Dana Marsh');
  await button(page, 'Summary').click();
  await expect(page.locator('app-summary-packages')).toContainText('PACKAGE');
  for (const kind of ['packages', 'memberships']) {
    await page.locator(`app-summary-${kind}`).getByRole('group', { name: 'Classes' }).first().click();
    await expect(dialog(page)).toContainText(kind === 'packages' ? 'Classes allocation' : 'Membership schedule');
    await expect(dialog(page).locator('app-placeholder')).toHaveCount(0);
    await back(page, 'ion-modal');
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  await tab(page, 'Bookings').click();
  await expect(page.getByText('Total bookings')).toBeVisible();
  await button(page, 'Go to Bookings').click();
  await tab(page, 'Past').click();
  const days = page.locator('app-events-by-day').last().getByRole('heading');
  const isNewestFirst = async () => {
    const [first, second] = (await days.allTextContents()).map((day) => Date.parse(`${day.split(',')[0]} 2026`));
    return !!first && !!second && first > second;
  };
  await expect.poll(isNewestFirst).toBe(true);
  expect(demo.requests.filter(({ action }) => action === Client.SUMMARY_REQUEST)).toHaveLength(1);
});

test('with two providers the last finance tab becomes the one that holds the method', async ({ app, page }) => {
  await app.signIn('owner@bridge.example');
  await openProfile(page, 'Paige Adams');
  await button(page, 'Finances').click();
  await expect(page).toHaveURL(/clients-payments\/transactions/);
  await tab(page, 'Stripe').click();
  await expect(page).toHaveURL(/clients-payments\/stripe$/);
  await back(page, 'app-clients-payments');
  await button(page, 'Services').click();
  await expect(page).toHaveURL(/clients-services\/packages/);
});

test('a visit is stored with the time that shows, however long the dialog was open', async ({ page, demo }) => {
  const { kim } = demo.sample;
  await openFor(page, kim, '/clients-onsite-check-in');
  await page.locator('app-face').getByRole('button', { name: 'New check-in record' }).click();
  await expect(page.getByLabel('Date')).toHaveValue('2026-03-05T12:00');
  await page.clock.setFixedTime(new Date('2026-03-05 12:07'));
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Check-in record has been added');
  expect(demo.db.kiosk_records.find({ client_id: kim.id })?.date).toBe('2026-03-05 12:00:00');
});

test('a visit without a date can be given one', async ({ page, demo }) => {
  const { kim } = demo.sample;
  const { business_id, id: client_id } = kim;
  const visit = demo.db.kiosk_records.add({ business_id, client_id, method: 'TRAINER', date: '', trainer_id: '' });
  Object.assign(visit, { date: undefined });
  await openFor(page, kim, '/clients-onsite-check-in');
  await page.locator('app-clients-onsite-check-in app-list-row').getByRole('button').click();
  await button(page, 'Edit').click();
  await page.getByLabel('Date').fill('2026-03-04T14:30');
  await button(page, 'Save').click();
  await expect(page.getByText('Mar 04, 2026 Wed - 2:30 PM')).toBeVisible();
  expect(visit.date).toBe('2026-03-04 14:30:00');
});

test('a visit is recorded by hand, corrected and removed', async ({ page, demo }) => {
  const stored = () => demo.db.kiosk_records.where({ client_id: demo.sample.kim.id });
  await openFor(page, demo.sample.kim, '/clients-onsite-check-in');
  await page.locator('app-face').getByRole('button', { name: 'New check-in record' }).click();
  await page.getByLabel('Date').fill('2026-03-05T12:01');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('not in the future');
  await page.getByLabel('Date').fill('2026-03-04T14:30');
  await button(page, 'Save').click();
  await page.getByText('Mar 04, 2026 Wed - 2:30 PM').click();
  await button(page, 'Edit').click();
  await page.getByLabel('Date').fill('2026-03-03T08:00');
  await button(page, 'Save').click();
  await page.getByText('Mar 03, 2026 Tue - 8:00 AM').click();
  expect(stored()).toMatchObject([{ date: '2026-03-03 08:00:00', method: 'TRAINER' }]);
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('No recorded check-in activity')).toBeVisible();
  expect(stored()).toEqual([]);
});

test('the last name that a colleague gives a family member while the first is edited stays', async ({ page, demo }) => {
  const { ana, lia } = demo.sample;
  await openFor(page, ana, '/clients-family-account');
  await page.getByRole('button', { name: 'Lia Costa' }).click();
  await button(page, 'Edit').click();
  await page.getByLabel('First name').fill('Amelia');
  lia.last = 'Costa-Reyes';
  await button(page, 'Save').click();
  await expect(page.getByRole('button', { name: 'Amelia Costa-Reyes' })).toBeVisible();
});

test("the browser's back button shows the client's tab, and the menu the active clients", async ({ page }) => {
  const selected = page.locator('app-clients-list').getByRole('tab', { selected: true });
  await page.goto('/tabs/clients');
  await page.locator('ion-tab-bar').waitFor();
  await openWith(page, '/clients-list', { status: 'lead' });
  await expect(selected).toHaveAccessibleName('Active leads');
  await page.goBack();
  await button(page, 'Client Management').click();
  await expect(selected).toHaveAccessibleName('Active clients');

  await page.getByPlaceholder('Search client').fill('Kim Lowe');
  await page.getByRole('button', { name: /Kim Lowe/ }).click();
  await page.getByRole('combobox', { name: 'Status' }).selectOption('lead');
  await expect(notice(page)).toContainText('Client has been changed');
  // The toast comes a moment before the page has the new status.
  await expect(page.getByRole('status', { name: 'Please wait' })).toHaveCount(0);
  await page.goBack();
  await expect(selected).toHaveAccessibleName('Active leads');
  await expect(page.getByRole('button', { name: /Kim Lowe/ })).toBeInViewport();
});

test('the first booking of a client is made in the calendar, with the client chosen', async ({ page, demo }) => {
  const { dana } = demo.sample;
  demo.db.event_clients.remove({ client_id: dana.id });
  await openFor(page, dana, '/clients-events');
  await button(page, 'New booking').click();
  await button(page, 'Add').click();
  // The client stays chosen after the editor was closed.
  await button(page, 'Close').click();
  await button(page, 'Add').click();
  await button(page, 'Book session').click();
  await expect.poll(() => demo.db.event_clients.where({ client_id: dana.id })).toHaveLength(1);
});
