import type { Page } from '@playwright/test';
import type { App } from '../support/app';
import { holdRequest } from '../support/hold-request';
import { button, dialog, notice, tab, tapBack } from '../support/parts';
import { expect, test } from '../support/test';
import { answerTo, bookingsOf, giveEliACard, NOW, paymentsOf, radio, toPaypal, turnFormsOff } from './booking';

test.use({ now: NOW });
test.beforeEach(({ demo }) => turnFormsOff(demo));

async function openSessions(app: App, who: string): Promise<void> {
  await app.signIn(`${who}@northside.example`);
  await app.open('/tabs/bookings');
  await tab(app.page, 'Sessions').click();
}

async function pickSlot(page: Page, label = 'Confirm'): Promise<void> {
  await page.locator('app-month-grid').getByRole('button', { name: '12', exact: true }).click();
  await page.locator('app-time-slots input:enabled').first().click();
  await button(page, label).click();
}

test('a business without locations can be booked', async ({ app, page, demo }) => {
  demo.db.locations.remove(() => true);
  demo.sample.northside.client_area_settings.default_location_id = '';
  await openSessions(app, 'omar');
  await pickSlot(page);
  await page.getByRole('radio', { name: 'In credit' }).click();
  await button(page, 'Book session').click();
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(bookingsOf(demo, demo.sample.omar).at(-1)).toMatchObject({ paid_by: 'incredit' });
});

test('a session is priced by its length, and a lost answer is not sent again unasked', async ({ app, page, demo }) => {
  giveEliACard(demo);
  await openSessions(app, 'eli');
  await page.getByLabel('Duration').fill('45');
  await pickSlot(page);
  demo.on('client_book_session', { lose: true, times: 1 });
  await button(page, 'Book session').click();
  await answerTo(page, 'purchase this session for $45.00?');
  await expect(notice(page).locator('.toast-danger')).toBeVisible();
  await button(page, 'Book session').click();
  await answerTo(page, 'Send again?', 'Cancel');
  await radio(page, 'Paypal').click();
  await button(page, 'Book session').click();
  await answerTo(page, 'Send again?', 'Cancel');
  await notice(page).waitFor({ state: 'detached' });
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['45.00 stripe']);
});

test('a rate that has risen meanwhile is named before it is charged', async ({ app, page, demo }) => {
  const settings = demo.sample.northside.client_area_settings;
  giveEliACard(demo);
  await openSessions(app, 'eli');
  await expect(page.getByText('$60.00').first()).toBeVisible();
  settings.hourly_session_rate = '70.00';
  await pickSlot(page);
  await expect(dialog(page)).toContainText('charged with $70.00');
  settings.hourly_session_rate = '80.00';
  await button(page, 'Book session').click();
  await answerTo(page, 'purchase this session for $80.00?');
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['80.00 stripe']);
});

test('in-credit funds are not taken for more than what showed', async ({ app, page, demo }) => {
  await openSessions(app, 'omar');
  await pickSlot(page);
  await page.getByRole('radio', { name: 'In credit' }).click();
  await expect(dialog(page)).toContainText('deducted with $60.00');
  demo.sample.northside.client_area_settings.hourly_session_rate = '59.00';
  await button(page, 'Book session').click();
  await answerTo(page, 'purchase this session for $59.00?', 'No');
  expect(bookingsOf(demo, demo.sample.omar).at(-1)).not.toMatchObject({ paid_by: 'incredit' });
  await button(page, 'Book session').click();
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(bookingsOf(demo, demo.sample.omar).at(-1)).toMatchObject({ paid_by: 'incredit' });
});

test('a session from a template is paid at PayPal', async ({ app, page, demo }) => {
  demo.sample.northside.client_area_settings.allow_clients_book_only_my_session_templates = true;
  await openSessions(app, 'eli');
  await dialog(page).locator('select').selectOption({ label: 'Tom Reyes' });
  await expect(dialog(page).getByText('Rehab')).toHaveCount(0);
  await dialog(page).getByText('Half an hour').click();
  await pickSlot(page);
  await radio(page, 'Paypal').click();
  await button(await toPaypal(page, 'Book session'), 'Pay').click({ noWaitAfter: true });
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['35.00 paypal']);
  const [booking] = bookingsOf(demo, demo.sample.eli);
  expect(demo.db.events.get(booking?.event_id)).toMatchObject({ trainer_id: demo.sample.tom.id, duration: 1800 });
});

test('a session is requested, and then listed as pending', async ({ app, page, demo }) => {
  demo.sample.northside.client_area_settings.allow_clients_book_without_approval = false;
  await openSessions(app, 'dana');
  await page.getByLabel('Duration').fill('45');
  await pickSlot(page, 'Request session');
  await page.getByLabel('Enter any comments').fill('Knee first');
  // The comments outlast a change of mind about the time.
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await pickSlot(page, 'Request session');
  await button(page, 'Send request').click();
  await button(page, '2 pending session requests').click();
  await expect(dialog(page)).toContainText('45 min');
  await expect(dialog(page)).not.toContainText('Booked in');
  expect(demo.db.session_requests.all().at(-1)).toMatchObject({ description: 'Knee first', duration: 45, status: '' });
});

test('where sessions are off, neither the tab nor the address leads to them', async ({ app, page, demo }) => {
  demo.sample.northside.client_area_settings.enable_session_booking = false;
  await app.signIn('dana@northside.example');
  await app.open('/booking-session');
  await expect(page).toHaveURL(/my-booking/);
  await expect(page.locator('app-bookings ion-segment-button')).toHaveText(['My Bookings', 'Classes']);
});

test('a business that offers only sessions leaves a way back to them', async ({ app, page, demo }) => {
  Object.assign(demo.sample.northside.client_area_settings, { hide_calendar: true, hide_classes: true });
  await app.signIn('dana@northside.example');
  await app.open('/tabs/bookings');
  await page.getByLabel('Duration').waitFor();
  await tapBack(page);
  await tab(page, 'Sessions').click();
  await expect(page).toHaveURL(/booking-session/);
});

test('where paying is optional and PayPal the only way, a session can be paid there', async ({ app, page, demo }) => {
  demo.sample.northside.payment_gateway = 'paysmart';
  await openSessions(app, 'eli');
  await pickSlot(page);
  await radio(page, 'Paypal').click();
  await button(await toPaypal(page, 'Book session'), 'Pay').click({ noWaitAfter: true });
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['60.00 paypal']);
});

test('the confirmation stays open until a slow booking is answered', async ({ app, page, demo }) => {
  await openSessions(app, 'dana');
  await pickSlot(page);
  await radio(page, 'Use Package').click();
  const held = await holdRequest(page, 'client_book_session');
  await button(page, 'Book session').click();
  await held.sent;
  await page.goBack();
  await expect(page).toHaveURL(/booking-session/);
  held.release();
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(bookingsOf(demo, demo.sample.dana).at(-1)?.client_package_id).toBeTruthy();
});
