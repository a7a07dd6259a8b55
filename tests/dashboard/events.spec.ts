import type { Page } from '@playwright/test';
import { Event } from '#core/models/calendar/event';
import { StorageKeys } from '#core/base/storage-keys';
import { button, dialog, notice, tab } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-02 09:00' });

const rows = (page: Page) => page.locator('app-dashboard app-event-item-component');
const days = (page: Page) => page.locator('app-events-by-day h2');
const asked = (page: Page, action: string) =>
  page
    .waitForRequest((request) => (request.url() + request.postData()).includes(action))
    .then((request) => request.postData());

/** The owner taps a notification about this event. */
const notify = (page: Page, event_id: string) =>
  page.evaluate((event_id) => void window.testDoor.push.onNotification({ event_id }), event_id);

test('the owner lands on her own coming events, pages on, and keeps a filter for each list', async ({
  app,
  page,
  demo,
}) => {
  await app.signIn('owner@northside.example');
  await app.open('/tabs/dashboard');
  await expect(page).toHaveURL(/dashboard\/upcoming$/);
  await expect(days(page).first()).toHaveText('02 March, Monday');
  // The first rows, the rest of the page, and the next page.
  for (const count of [10, 20]) {
    await rows(page)
      .nth(count - 1)
      .scrollIntoViewIfNeeded();
    await expect(rows(page).nth(count)).toBeAttached();
  }

  await button(page, 'Filter by trainer').click();
  await dialog(page).getByText('Tom Reyes').click();
  const filtered = asked(page, Event.UPCOMING_REQUEST);
  await button(page, 'Apply').click();
  expect(await filtered).toContain(`"${demo.sample.tom.id}"`);
  await page.reload();
  await expect(page.locator('.add-count')).toHaveText('2');

  await tab(page, 'Past').click();
  await expect(page.locator('app-dashboard-past .add-count')).toHaveText('1');
  await expect(page.locator('app-dashboard-past h2').first()).toHaveText(/0[12] March|28 February/);

  const read = page.locator('app-dashboard-past app-event-item-component').nth(15);
  await read.scrollIntoViewIfNeeded();
  await tab(page, 'Summary').click();
  await expect(page).toHaveURL(/summary$/);
  await tab(page, 'Past').click();
  await expect(read).toBeInViewport();
});

test('a stored filter is ignored without the right to see all calendars', async ({ app, page, demo }) => {
  const { ines, tom } = demo.sample;
  await app.signIn('ines@northside.example');
  await page.addInitScript(([key, value]) => localStorage.setItem(key, value), [
    StorageKeys.TRAINER_FILTER_UPCOMING_KEY,
    JSON.stringify({ [ines.id]: [tom.id] }),
  ] as const);
  const request = asked(page, Event.UPCOMING_REQUEST);
  await app.open('/tabs/dashboard');
  expect(await request).toMatch(new RegExp(`"trainer_ids":\\["?${ines.id}"?\\]`));
  await expect(button(page, 'Filter by trainer')).toBeHidden();
});

test('a notification opens its event once, also one that is not listed', async ({ app, page, demo }) => {
  const far = demo.db.events.where({ trainer_id: demo.sample.tom.id }).at(-1)!;
  await app.signIn('owner@northside.example');
  await app.open('/tabs/dashboard/upcoming');
  await rows(page).first().waitFor();

  await notify(page, '99999999');
  await expect(notice(page)).toContainText('This event is not available');

  await tab(page, 'Reminders').click();
  await expect(page).toHaveURL(/reminders$/);
  await notify(page, far.id);
  await expect(page).toHaveURL(/\/event$/);
  await expect(page.locator('app-event input[type=date]').first()).toHaveValue(far.date.slice(0, 10));
  await page.goBack();
  await expect(rows(page).first()).toBeVisible();
  await tab(page, 'Past').click();
  await tab(page, 'Upcoming').click();
  await expect(page).toHaveURL(/upcoming$/);
});

test('an empty business is invited to book', async ({ app, page, demo }) => {
  demo.db.events.remove(() => true);
  await app.signIn('owner@northside.example');
  await app.open('/tabs/dashboard/past');
  await expect(page.getByText('No past bookings to reconcile')).toBeVisible();
  await tab(page, 'Upcoming').click();
  await button(page, 'New booking').click();
  await expect(page).toHaveURL(/tabs\/calendar$/);
});

test('a notification waits for the question about unsaved changes, then opens its event', async ({
  app,
  page,
  demo,
}) => {
  const [first, second] = demo.db.events.where({ trainer_id: demo.sample.tom.id }).slice(-2);
  const day = page.locator('app-event input[type=date]').first();
  const lookUps = () => demo.requests.filter(({ action }) => action === Event.UPCOMING_REQUEST).length;
  await app.signIn('owner@northside.example');
  await app.open('/tabs/dashboard/upcoming');
  await rows(page).first().waitFor();
  await notify(page, first!.id);
  await day.fill('2027-01-04');

  const before = lookUps();
  await notify(page, second!.id);
  await button(page, 'No').waitFor();
  expect(lookUps()).toBe(before);
  await button(page, 'No').click();
  await expect(day).toHaveValue(second!.date.slice(0, 10));
});

test('a notification leaves typed text in a dialog only after a question', async ({ app, page, demo }) => {
  await app.signIn('owner@northside.example');
  await app.open('/workout-planner');
  await button(page, 'Add exercise').click();
  const name = page.getByLabel('Exercise Name');
  await name.fill('Bear crawl');
  for (const answer of ['No', 'Yes']) {
    await expect(name).toHaveValue('Bear crawl');
    await notify(page, demo.sample.openClass.id);
    await button(page, answer).click();
  }
  await expect(page).toHaveURL(/\/event$/);
});

test('a notification asks once about all that is unsaved', async ({ app, page, demo }) => {
  await app.signIn('owner@northside.example');
  await app.open('/setting-client-area?tab=CLIENT_FORM_SETUP_TAB');
  await page.locator('app-list-row', { hasText: 'Goals' }).getByRole('button', { name: 'More' }).click();
  await button(page, 'Edit').click();
  await dialog(page).getByLabel('Enter member form name').fill('Aims');
  await button(page, 'By when?').click();
  await button(page, 'Edit').click();
  await page.getByRole('switch', { name: 'Required' }).click();
  await notify(page, demo.sample.openClass.id);
  await button(page, 'Yes').click();
  await expect(page).toHaveURL(/\/event$/);

  await app.open('/workout-planner?tab=plans');
  await page.getByText('Other', { exact: true }).click();
  await button(page, 'Add workout').click();
  await page.getByLabel('Workout title').fill('Friday');
  await notify(page, demo.sample.openClass.id);
  await button(page, 'No').click();
  await expect(page.getByLabel('Workout title')).toHaveValue('Friday');
});
