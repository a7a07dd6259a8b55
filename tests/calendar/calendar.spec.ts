import type { Page } from '@playwright/test';
import { Event } from '#core/models/calendar/event';
import { button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';

// A Thursday.
test.use({ now: '2026-03-05 12:00' });

const view = (page: Page, name: string) => page.locator('ion-segment-button', { hasText: name }).click();
const title = (page: Page) => page.locator('app-calendar h2[aria-live]');
/** In the visible view and period; the others are rendered beside them, inert. */
const row = (page: Page, name: string) =>
  page.locator('app-event-item-component:not([inert] *)', { hasText: name }).filter({ visible: true });
const hour = (page: Page, name: string) =>
  page.locator('app-day-view:not([inert] *)').getByRole('button', { name, exact: true });
/** Of the visible month. */
const dayOfMonth = (page: Page, name: string) =>
  page.locator('app-month-grid:not([inert] *)').getByRole('button', { name, exact: true });
const toggle = (page: Page, name: string) => dialog(page).locator('ion-toggle', { hasText: name });

/** Does something with an event of the week. The head of the week leads to the day, such as "Mon 02". */
async function choose(page: Page, day: string, name: string, action: string): Promise<void> {
  await button(page, day).click();
  const heading = page.locator(`[data-day$="${day.slice(-2)}"]:not([inert] *)`);
  await heading.locator('+ app-event-rows').getByRole('button', { name }).click();
  await dialog(page).getByText(action, { exact: true }).click();
}

/** Swipes to the next period. */
async function swipe(page: Page): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: 500 }] });
  await send('touchStart', 340);
  for (const x of [320, 240, 160, 80]) await send('touchMove', x);
  await send('touchEnd');
}

test.describe('the owner', () => {
  test.beforeEach(async ({ app }) => {
    await app.signIn('owner@northside.example');
    await app.open('/tabs/calendar');
  });

  test('leafs through days, weeks and months, with and without a network', async ({ page, context }) => {
    await expect(row(page, 'Charlotte Dunn')).toBeVisible();
    await swipe(page);
    await expect(title(page)).toHaveText('Friday, 06 March 2026');
    await expect(row(page, 'Morning Flow')).toBeVisible();

    // Two steps at once: the day must keep its scroll position while the next days are rendered.
    await button(page, 'Next').dblclick();
    await expect(title(page)).toHaveText('Sunday, 08 March 2026');
    await expect(page.locator('app-day-view')).toHaveCount(3);
    await expect(hour(page, '12 AM')).not.toBeInViewport();
    await button(page, 'Previous').dblclick();

    await view(page, 'Week');
    await expect(row(page, 'Charlotte Dunn')).toBeVisible();
    await expect(page.getByText('Workshop: Mobility')).toBeAttached();
    await context.route('**/hapi/**', (route) => route.abort());
    await button(page, 'Next').click();
    await expect(row(page, 'Workshop: Mobility')).toBeVisible();
    await swipe(page);
    await expect(title(page)).toHaveText('16 Mar – 22 Mar 2026');
    await expect(page.locator('app-face:not([inert] *)').filter({ visible: true })).toContainText('connection');
    await context.unrouteAll();
    await page.locator('app-face:not([inert] *) ion-button').filter({ visible: true }).click();
    await expect(row(page, 'Yoga Basics').first()).toBeVisible();

    await view(page, 'Month');
    await dayOfMonth(page, '28').last().click();
    await expect(row(page, 'Yoga in the Garden')).toBeVisible();
  });

  test('filters by all that an event has, and finds the filter again', async ({ page, demo }) => {
    const { dana } = demo.sample;
    await view(page, 'Week');
    await button(page, 'Trainers').click();
    await dialog(page).getByText('Tom Reyes', { exact: true }).click();
    await button(page, 'Apply').click();
    await expect(row(page, 'Lunch Strength').first()).toBeVisible();

    await button(page, 'Filters').click();
    for (const [kind, choice] of [
      ['Categories', 'Strength'],
      ['Locations', 'Main studio'],
      ['Clients', `${dana.first} ${dana.last}`],
    ] as const) {
      await dialog(page).locator('app-list-row', { hasText: kind }).click();
      const isClients = kind === 'Clients';
      if (!isClients) await dialog(page).locator('ion-checkbox', { hasText: 'All ' }).click();
      await dialog(page).getByText(choice, { exact: true }).click();
      await button(page, isClients ? 'Apply' : 'Back')
        .last()
        .click();
      await expect(dialog(page).locator('app-list-row', { hasText: kind })).toContainText(choice);
    }
    await dialog(page).getByText('Remember/save the filter after refresh').click();
    await button(page, 'Apply filters').click();

    const expectFiltered = async () => {
      await expect(row(page, 'Power Hour')).toBeVisible();
      await expect(row(page, 'Yoga Basics')).toHaveCount(0);
      await expect(page.locator('app-calendar .count').last()).toHaveText('3');
    };
    await expectFiltered();
    await page.reload();
    await view(page, 'Week');
    await expectFiltered();
    await button(page, 'Filters').click();
    await button(page, 'Clear filter').click();
    await button(page, 'Apply filters').click();
    await expect(row(page, 'Yoga Basics').first()).toBeAttached();
  });

  test('cancels a class, is told whose refund failed, and repeats it', async ({ page, demo }) => {
    const { openClass } = demo.sample;
    const booking = demo.db.event_clients.find({ event_id: openClass.id, booked_by_client: 1 })!;
    const { first, last } = demo.db.clients.get(booking.client_id)!;
    const name = `${first} ${last}`;
    demo.on(Event.REVERSE_EVENT_CLIENT_CREDIT, { refuse: 'The card has expired', times: 1 });
    await view(page, 'Week');

    for (const paid_by of ['payment', '']) {
      await choose(page, 'Mon 02', 'Power Hour', 'Cancel');
      await toggle(page, name).click();
      await button(page, 'Cancel').click();
      if (paid_by) {
        await expect(page.locator('ion-alert')).toContainText(name);
        await button(page, 'OK').click();
      }
      await expect(row(page, 'Power Hour')).toContainText('Canceled');
      expect([openClass.cancelled, booking.paid_by]).toEqual([1, paid_by]);

      await choose(page, 'Mon 02', 'Power Hour', 'Uncancel');
      await button(page, 'Uncancel').click();
      await expect(row(page, 'Power Hour')).not.toContainText('Canceled');
      expect(openClass.cancelled).toBe(0);
    }
  });

  test('removes one class, and then the rest of its series', async ({ page, demo }) => {
    const left = () => demo.db.events.where({ description: 'Morning Flow' }).length;
    await view(page, 'Week');
    const series = left();
    await choose(page, 'Fri 06', 'Morning Flow', 'Remove');
    await button(page, 'Remove').click();
    await expect(row(page, 'Morning Flow')).toHaveCount(0);
    expect(left()).toBe(series - 1);

    await button(page, 'Next').click();
    await choose(page, 'Fri 13', 'Morning Flow', 'Remove');
    await toggle(page, 'Also remove future recurring class?').click();
    await button(page, 'Remove').click();
    await expect(row(page, 'Morning Flow')).toHaveCount(0);
    expect(left()).toBe(0);
  });

  test('sees what became of a removal whose answer was lost', async ({ page }) => {
    await view(page, 'Week');
    await page.route('**/data/delete/event/', async (route) => {
      await route.fetch();
      await route.abort();
    });
    await choose(page, 'Fri 06', 'Morning Flow', 'Remove');
    await button(page, 'Remove').click();
    await expect(notice(page)).toContainText('may have gone through');
    await expect(row(page, 'Morning Flow')).toHaveCount(0);
  });

  test('is told what did not load again, and can turn to another day meanwhile', async ({ page, demo }) => {
    const failure = page.locator('app-reload-failed');
    const tapDay = (name: string) => dayOfMonth(page, name).first().click();
    await view(page, 'Month');
    // Beyond the weeks that the day view has loaded: it shows its events only with the whole month.
    await tapDay('17');
    await expect(page.getByText('17 March, Tuesday').filter({ visible: true })).toBeVisible();
    await expect(row(page, 'Pilates Core')).toBeVisible();
    demo.on('calendar_events', { fail: 503 });
    await row(page, 'Pilates Core').click();
    await dialog(page).getByText('Cancel', { exact: true }).click();
    await button(page, 'Cancel').click();
    await expect(failure).toBeVisible();

    await page.evaluate(() => Object.defineProperty(navigator, 'onLine', { configurable: true, value: false }));
    await tapDay('3');
    await expect(page.getByText('03 March, Tuesday').filter({ visible: true })).toBeVisible();
    await expect(failure).toBeVisible();

    demo.on('calendar_events', {});
    demo.on('calendar_blocked_frames', { fail: 503, times: 1 });
    await failure.getByRole('button').click();
    // A view that was rendered ahead rests while it is hidden.
    await expect(page.locator('.is-stale').filter({ visible: true })).toHaveCount(0);
    await expect(failure).toBeVisible();
    await failure.getByRole('button').click();
    await expect(failure).toHaveCount(0);
  });

  test('unreconciles a class, and returns the credits of the chosen clients', async ({ page, demo }) => {
    const yoga = demo.db.events.find({ description: 'Yoga Basics', date: '2026-03-02 07:00:00' })!;
    const credits = () => demo.db.event_clients.where({ event_id: yoga.id, paid_by: 'membership' });
    expect(credits()).toHaveLength(5);
    await view(page, 'Week');
    await choose(page, 'Mon 02', 'Yoga Basics', 'Unreconcile');
    await dialog(page).locator('ion-toggle').first().click();
    await button(page, 'Unreconcile class?').click();
    await expect(notice(page)).toHaveText('Class has been unreconciled');
    expect(yoga.reconcile_status).toBe('1');
    expect(credits()).toHaveLength(1);
  });

  test('opens at today on the next morning', async ({ page }) => {
    await expect(title(page)).toHaveText('Thursday, 05 March 2026');
    await page.clock.setFixedTime(new Date('2026-03-06 07:00'));
    await page.evaluate(() => document.dispatchEvent(new globalThis.Event('visibilitychange')));
    await expect(title(page)).toHaveText('Friday, 06 March 2026');
    await expect(row(page, 'Morning Flow')).toBeVisible();
  });

  test('starts a new booking at the tapped hour', async ({ page }) => {
    await hour(page, '3 PM').click();
    await expect(page).toHaveURL('/event');
    await expect(page.getByLabel('Time')).toHaveValue('15:00');
  });
});

test('"Try again" loads the calendar after a first visit without a network', async ({ app, page, context }) => {
  await app.signIn('owner@northside.example');
  await context.route('**/hapi/**', (route) => route.abort());
  await app.open('/tabs/calendar');
  // The inert views have this button too.
  const again = page.locator('app-face:not([inert] *) ion-button').filter({ visible: true });
  await expect(again).toBeVisible();
  await context.unrouteAll();
  await again.click();
  await expect(row(page, 'Charlotte Dunn')).toContainText('Main studio');
});

test.describe('on a free Sunday at the end of a month', () => {
  test.use({ now: '2026-05-31 12:00' });

  test('days open at their working hours', async ({ app, page, demo }) => {
    const { id, ...flow } = demo.sample.morningFlow;
    demo.db.events.remove(({ date }) => date >= '2026-05-31' && date < '2026-06-02');
    for (const window of demo.db.windows.all()) window.except = [...window.except, '2026-05-31'];
    await app.signIn('owner@northside.example');
    await app.open('/tabs/calendar');
    await expect(page.locator('app-day-view:not([inert] *)')).toHaveText('No bookings');
    await expect(page.locator('app-day-view')).toHaveCount(3);
    await button(page, 'Next').click();
    await expect(hour(page, '9 AM')).toBeInViewport();
    await expect(hour(page, '12 AM')).not.toBeInViewport();

    // Somebody else books, and the calendar is old enough to be reloaded.
    demo.db.events.add({ ...flow, date: '2026-05-31 20:00:00' });
    await page.clock.setFixedTime(new Date('2026-05-31 12:15'));
    await button(page, 'Previous').click();
    await expect(row(page, 'Morning Flow')).toBeInViewport();
  });
});

test('staff see what is theirs, and do what they may', async ({ app, page, demo }) => {
  const { ines } = demo.sample;
  await app.signIn('ines@northside.example');
  await app.open('/tabs/calendar');
  await expect(row(page, '')).toContainText(['Track Running']);
  await expect(row(page, '')).not.toContainText('$');
  await expect(button(page, 'Trainers')).toHaveCount(0);
  await row(page, 'Track Running').click();
  const entries = ['Check-in', 'Message', 'Edit', 'Cancel', 'Remove', 'Close'];
  await expect(dialog(page).locator('app-menu ion-item')).toContainText(entries);

  ines.permissions = ines.permissions.filter((name) => name !== 'CALENDAR_OWN_EDIT');
  await app.signIn('ines@northside.example');
  await app.open('/tabs/calendar');
  await expect(row(page, 'Track Running')).toBeVisible();
  await expect(button(page, 'Add')).toHaveCount(0);
  await expect(hour(page, '3 PM')).toBeDisabled();
});
