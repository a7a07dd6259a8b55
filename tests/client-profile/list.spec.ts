import type { Page } from '@playwright/test';
import { addClient } from '../../demo/rules/clients/clients';
import { Client } from '#core/models/clients/client';
import { button, dialog, leavePage } from '../support/parts';
import { expect, test } from '../support/test';

const rows = (page: Page) => page.locator('app-slide:not([inert]) app-list-row .title');
const search = (page: Page, text: string) => page.getByPlaceholder('Search client').fill(text);

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('of 5,000 clients only what shows is drawn, and a search finds any of them', async ({ app, page, demo }) => {
  const { business_id } = demo.sample.dana;
  for (let index = 0; index < 5000; index++)
    addClient(demo.db, demo.clock, {
      business_id,
      first: 'Zoë',
      last: `No${index}`,
      email: `z${index}+gym@mail.example`,
    });
  await app.open('/tabs/clients');
  await button(page, 'Client Management').click();
  await expect(rows(page).nth(14)).toBeAttached();
  const drawn = await rows(page).count();
  expect(drawn).toBeLessThanOrEqual(30);
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(rows(page).nth(drawn)).toBeAttached();

  await search(page, 'z4999+gym@');
  await expect(rows(page)).toHaveText(['Zoë No4999']);
  await page.locator('ion-segment-button', { hasText: 'Inactive' }).click();
  await expect(page.locator('app-slide:not([inert])').getByText('No client found')).toBeVisible();
  await expect(page.locator('ion-fab')).toBeHidden();
});

test('family members stand under their main account, and a badge does not open the client', async ({ app, page }) => {
  await app.open('/clients-list');
  await search(page, 'family@');
  await expect(rows(page)).toHaveText(['Ana Costa']);
  await button(page, 'Family').click();
  await expect(rows(page)).toHaveText(['Ana Costa', 'Lia Costa', 'Teo Costa']);
  await page.getByRole('img', { name: 'Not Vaccine Verified' }).first().click();
  await expect(page.getByRole('tooltip')).toHaveText('Not Vaccine Verified');
  await button(page, 'Family').click();
  await expect(rows(page)).toHaveCount(1);
  await rows(page).click();
  await expect(page).toHaveURL(/clients-setting$/);
});

test('the way back leads to the client who was opened last, also from a second one further down', async ({
  app,
  page,
}) => {
  await app.open('/clients-list');
  for (const index of [0, 20]) {
    const client = page.locator('app-slide:not([inert]) app-list-row').nth(index);
    await client.scrollIntoViewIfNeeded();
    await client.click();
    await expect(page).toHaveURL(/clients-setting$/);
    await expect(page.getByRole('heading', { level: 1 }).last()).toBeFocused();
    await leavePage(page, () => page.goBack());
    await expect(client.getByRole('button').first()).toBeFocused();
    await expect(client).toBeInViewport();
  }
});

test('groups filter the list, but not a search', async ({ app, page }) => {
  await app.open('/clients-list');
  await button(page, 'Groups').click();
  await dialog(page).getByRole('switch', { name: 'Runners' }).click();
  await button(page, 'Apply').click();
  await expect(rows(page)).toHaveCount(9);
  await search(page, 'gina h');
  await expect(rows(page)).toHaveText(['Gina Holt']);
  await search(page, '');
  await expect(rows(page)).toHaveCount(9);
});

test('a refused list is not shown as empty, and a pull reloads it', async ({ app, page, demo }) => {
  demo.on(Client.CODE, { refuse: 'Not now', times: 1 });
  await app.open('/clients-list');
  await button(page, 'Try again').click();
  await search(page, 'dana@');
  await expect(rows(page)).toHaveText(['Dana Marsh']);
  demo.sample.dana.last = 'Reed';
  await page.locator('app-slide:not([inert]) ion-refresher').dispatchEvent('ionRefresh');
  await expect(rows(page)).toHaveText(['Dana Reed']);
});

test('a swipe changes the tab, also after a tap on another', async ({ app, page }) => {
  await app.open('/clients-list');
  await page.locator('ion-segment-button', { hasText: 'Inactive' }).click();
  await rows(page).first().hover();
  await expect(page.locator('app-slide').last()).toBeInViewport({ ratio: 0.99 });
  const scroll = () =>
    page.locator('.slides').evaluate((slides) => {
      slides.scrollBy(-slides.clientWidth, 0);
      return slides.scrollLeft / slides.clientWidth;
    });
  // What scrolls by itself, as to a focused field, goes back.
  expect(await scroll()).toBeCloseTo(1, 1);
  await expect(page.locator('app-slide').last()).toBeInViewport({ ratio: 0.99 });
  // So does one that was cut off just before its end, where the browser does not snap.
  await page.locator('.slides').evaluate((slides) => {
    slides.style.scrollSnapType = 'none';
    slides.scrollBy(-7, 0);
  });
  await expect(page.locator('app-slide').last()).toBeInViewport({ ratio: 0.99 });
  await page.locator('.slides').dispatchEvent('pointerdown');
  await scroll();
  // The next tap comes before the tab has followed.
  for (const event of ['pointerdown', 'pointerup']) await page.locator('.slides').dispatchEvent(event);
  await expect(page.getByRole('tab', { selected: true })).toHaveAccessibleName('Active leads');
});
