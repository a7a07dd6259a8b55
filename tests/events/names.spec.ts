/*
 * Checks that the calendar treats names and descriptions as text, and that it still opens when
 * newer JavaScript functions are missing. The tests change the demo data or the page before
 * opening the calendar; openMonday then switches to the week and returns the Monday event.
 */
import type { Page } from '@playwright/test';
import { button, dialog } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-05 12:00' });

async function openMonday(page: Page) {
  await page.locator('ion-segment-button', { hasText: 'Week' }).click();
  await button(page, 'Mon 02').click();
  return page.locator('app-event-item-component', { hasText: 'Power Hour' });
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('a name is never a link or an image', async ({ app, page, demo }) => {
  const last = '<a href="/planted"><img src="/planted.png"></a>';
  demo.sample.kim.last = last;
  demo.sample.openClass.description = 'Power Hour <ten years> &amp; <i>up</i>';
  demo.sample.openClass.big_description = 'Mat &amp; towel';
  await app.open('/tabs/calendar');
  const event = await openMonday(page);
  // The entity is decoded and the i tag dropped, while the words in angle brackets are no tag and
  // stay.
  await expect(event).toContainText('Power Hour <ten years> & up');

  await event.getByRole('button', { name: 'Description' }).click();
  await expect(page.locator('ion-alert')).toContainText('Mat & towel');
  await button(page, 'OK').click();

  await event.click();
  await dialog(page).getByText('Reconcile', { exact: true }).click();
  await page.locator('app-reconcile').getByText(`Kim ${last}`).click();
  await expect(dialog(page).locator('ion-title')).toContainText(`Kim ${last}`);
  await expect(page.locator('[href*=planted], [src*=planted]')).toHaveCount(0);
});

test('the calendar works without the JavaScript functions that iOS 16 lacks', async ({ app, page }) => {
  // Init scripts run before the page's own scripts, so this has to precede the opening.
  await page.addInitScript('delete Map.groupBy; delete Object.groupBy; delete Promise.withResolvers');
  await app.open('/tabs/calendar');
  await expect(await openMonday(page)).toBeVisible();
});
