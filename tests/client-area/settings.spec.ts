import { Event } from '#core/models/calendar/event';
import { Caller } from '../../demo/testing/caller';
import { notice } from '../support/parts';
import { expect, test } from '../support/test';
import { dialogsOpen, press } from './screen';

test.use({ now: '2026-03-02 09:00' });
test.beforeEach(async ({ app, page }) => {
  await app.signIn('owner@northside.example');
  await app.open('/setting-client-area');
  await page.getByRole('switch', { name: 'Enable Client Area' }).waitFor();
});

test('saved untouched, the stored record is the same', async ({ page, demo }) => {
  const before = structuredClone(demo.sample.northside);
  await press(page, 'Save');
  await expect(page).toHaveURL(/setting-menu/);
  expect(demo.sample.northside).toEqual(before);
});

test('a booking rule holds for clients, and the save keeps what the other tab has saved', async ({ page, demo }) => {
  await page.getByRole('switch', { name: 'Restrict clients from booking classes beyond' }).click();
  await page.locator('ion-segment-button', { hasText: 'Client Form Setup' }).click();
  await page.getByRole('switch', { name: 'Add Communication Preferences' }).click();
  await expect(notice(page)).toContainText('Changes has been saved');
  await page.locator('ion-segment-button', { hasText: 'Settings' }).click();
  await press(page, 'Save');
  await expect(page).toHaveURL(/setting-menu/);

  expect(demo.sample.northside.client_area_settings.need_add_communication_preferences).toBe(false);
  const dana = await new Caller(demo).signIn('dana@northside.example');
  const { member } = await dana.set(Event.BOOK_CLASS_REQUEST, { event_id: demo.sample.morningFlow.id });
  expect(member).toMatchObject({ error: 'Booking has not opened for this class yet' });
});

test('a refused name stays in its field, a free one gives the new address', async ({ page }) => {
  const name = page.getByRole('textbox', { name: 'Client Area name' });
  for (const [typed, told] of [
    ['harbour', 'this address is taken'],
    ['northstar', 'has been saved'],
  ] as const) {
    await press(page, 'Edit name');
    await name.fill(typed);
    await press(page, 'Save name');
    await expect(notice(page).last()).toContainText(told);
    await expect(name).toHaveValue(typed);
  }
  await expect(page.getByText('https://northstar.example')).toBeVisible();
});

test('the store order and the sign-up fields are stored', async ({ page, demo }) => {
  await page.getByRole('button', { name: 'Set the sorting display order' }).click();
  await page.locator('sort-store').getByText('Memberships').waitFor();
  await press(page, 'Save');
  await dialogsOpen(page, 0);
  expect(demo.sample.northside.store_types_order).toHaveLength(3);

  await page.locator('ion-segment-button', { hasText: 'Client Form Setup' }).click();
  await press(page, 'Edit default client sign up form');
  await page.getByRole('checkbox', { name: 'Mobile phone' }).click();
  await page.getByRole('checkbox', { name: 'Occupation' }).click();
  await press(page, 'Save');
  await dialogsOpen(page, 0);
  const keys = demo.sample.northside.sign_up_fields.map(({ key }) => key);
  expect([keys.includes('phone1'), keys.includes('occupation')]).toEqual([false, true]);
});
