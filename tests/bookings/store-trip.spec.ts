import type { Page } from '@playwright/test';
import type { App } from '../support/app';
import { browse, buyByCard } from '../store/shop';
import { button, dialog, leavePage, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { answerTo, bookingsOf, giveEliACard, NOW, paymentsOf, radio, row, tapClass, turnFormsOff } from './booking';

test.use({ now: NOW });
test.beforeEach(({ demo }) => {
  turnFormsOff(demo);
  giveEliACard(demo);
});

async function toItem(page: Page, rows: readonly string[], name: string): Promise<void> {
  await button(page, 'Buy from Store').click();
  await page
    .getByText(/\d available/)
    .first()
    .waitFor();
  await browse(page, rows, name);
}

async function buy(page: Page, rows: readonly string[], name: string): Promise<void> {
  await toItem(page, rows, name);
  await page.getByLabel('I accept the Terms').check();
  await buyByCard(page);
  await answerTo(page, 'purchase this package');
}

async function toConfirmation(app: App): Promise<void> {
  await app.signIn('eli@northside.example');
  await app.open('/booking-session');
  await app.page.getByLabel('Duration').fill('30');
  await radio(app.page, '10:30 AM').click();
  await button(app.page, 'Confirm').click();
}

test('a class is booked with the package bought on the way, although its answer was lost', async ({
  app,
  page,
  demo,
}) => {
  await tapClass(app, 'eli', demo.sample.membersLift);
  await button(page, 'Buy from Store').waitFor();
  await expect(button(page, 'Confirm booking')).toHaveCount(0);
  demo.on('client_store_buy_item', { lose: true, times: 1 });
  await buy(page, ['Packages'], '5 classes');
  await expect(notice(page).locator('.toast-danger')).toBeVisible();
  for (const path of [/package-list/, /booking-menu/, /event-class-booking/]) {
    await leavePage(page, () => page.goBack());
    await expect(page).toHaveURL(path);
  }
  await expect(radio(page, 'Use Package')).toBeChecked();
  await button(page, 'Confirm booking').click();
  await expect(page).toHaveURL(/my-booking/);
  expect(bookingsOf(demo, demo.sample.eli)[0]?.client_package_id).toBeTruthy();
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['85.00 stripe']);
});

test('the package bought on the way is chosen, and not the card that the page had preselected', async ({
  app,
  page,
  demo,
}) => {
  await tapClass(app, 'eli', demo.sample.morningFlow);
  await button(page, 'Book class').click();
  await expect(radio(page, /Pay with card/)).toBeChecked();
  await buy(page, ['Packages', 'Other'], '5 classes');
  await expect(radio(page, 'Use Package')).toBeChecked();
});

test('a purchase on the way is not hidden by ways to pay that did not load again', async ({ app, page, demo }) => {
  await tapClass(app, 'eli', demo.sample.membersLift);
  await button(page, 'Buy from Store').waitFor();
  demo.on('get_booking_permissions', { fail: 503, times: 1 });
  await buy(page, ['Packages'], '5 classes');
  await button(page, 'Try again').waitFor();
  await expect(notice(page).locator('.toast-danger')).toHaveCount(0);
  await button(page, 'Try again').click();
  await expect(radio(page, 'Use Package')).toBeChecked();
});

test('a series keeps its choices over the trip, and offers the new package', async ({ app, page, demo }) => {
  await tapClass(app, 'eli', demo.sample.morningFlow);
  await button(page, 'Book multiple classes').click();
  await radio(page, /Pay with card/).click();
  await page.locator('app-event-classes-booking app-event-item-component time').nth(1).click();
  await buy(page, ['Packages', 'Other'], '5 classes');
  await radio(page, 'Use Package').click();
  await button(page, 'Book class').click();
  await expect(row(page, 'Booked in')).toHaveCount(1);
  await button(page, 'Make a payment $20.00').click();
  await answerTo(page, 'purchase this class for $20.00?');
  await expect(page).toHaveURL(/my-booking/);
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['85.00 stripe', '20.00 stripe']);
  expect(bookingsOf(demo, demo.sample.eli)).toHaveLength(2);
});

test('a session keeps its time and length over the trip', async ({ app, page, demo }) => {
  await toConfirmation(app);
  await buy(page, ['Packages', 'Sessions'], '10 sessions');
  await expect(dialog(page)).toContainText('10:30 am - 11:00 am');
  await expect(radio(page, 'Use Package')).toBeChecked();
  await button(page, 'Book session').click();
  await expect(page.locator('app-time-slots')).toContainText('Booked in');
  expect(bookingsOf(demo, demo.sample.eli)).toMatchObject([{ client_package_id: expect.stringMatching(/\d/) }]);
});

test("a session is also kept when the browser's back button ends the trip", async ({ app, page }) => {
  await toConfirmation(app);
  await toItem(page, ['Packages', 'Other'], '5 classes');
  for (const path of [/package-list/, /categories/, /booking-menu/, /booking-session/]) {
    await leavePage(page, () => page.goBack());
    await expect(page).toHaveURL(path);
  }
  await expect(dialog(page)).toContainText('10:30 am - 11:00 am');
});
