import { Event } from '#core/models/calendar/event';
import { Caller } from '../../demo/testing/caller';
import { laterOn } from '../support/later';
import { dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { choose, dialogsOpen, dragLastToTop, press } from './screen';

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

test('Save on the forms tab keeps the edits of the other tab, or shows why it cannot', async ({ page, demo }) => {
  const tab = (hasText: string) => page.locator('ion-segment-button', { hasText });
  await page.getByRole('switch', { name: 'Hide Workout' }).click();
  await tab('Client Form Setup').click();
  demo.on('my_website_settings', { refuse: 'Not now', times: 1 });
  await press(page, 'Save');
  await expect(notice(page)).toContainText('Not now');
  await expect(tab('Settings')).toHaveClass(/segment-button-checked/);

  await tab('Client Form Setup').click();
  await press(page, 'Save');
  await expect(page).toHaveURL(/setting-menu/);
  expect(demo.sample.northside.client_area_settings.hide_workout).toBe(true);
});

test('forms are reordered, and a refused switch goes back', async ({ page, demo }) => {
  await page.locator('ion-segment-button', { hasText: 'Client Form Setup' }).click();
  const first = page.getByRole('switch', { name: 'New Clients', exact: true }).first();
  demo.on('update_form_setting', { refuse: 'Not now' });
  await first.click();
  await expect(notice(page)).toContainText('Not now');
  await expect(first).toBeChecked();

  await page.locator('app-form-setup').getByText('Add Communication Preferences').scrollIntoViewIfNeeded();
  await dragLastToTop(page.locator('app-client-forms'));
  await expect(notice(page).last()).toContainText('Settings saved');
  expect(demo.db.forms.all().map(({ name, order }) => [name, order])).toEqual([
    ['Health questions', 1],
    ['Waiver', 2],
    ['Goals', 0],
  ]);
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
  await dragLastToTop(page.locator('sort-store'));
  await expect(page.locator('sort-store app-list-row').first()).toHaveText('Memberships');
  await press(page, 'Save');
  await dialogsOpen(page, 0);
  expect(demo.sample.northside.store_types_order).toEqual(['memberships', 'products', 'packages']);

  await page.locator('ion-segment-button', { hasText: 'Client Form Setup' }).click();
  await press(page, 'Edit default client sign up form');
  await page.getByRole('checkbox', { name: 'Mobile phone' }).click();
  await page.getByRole('checkbox', { name: 'Occupation' }).click();
  await press(page, 'Save');
  await dialogsOpen(page, 0);
  const keys = demo.sample.northside.sign_up_fields.map(({ key }) => key);
  expect([keys.includes('phone1'), keys.includes('occupation')]).toEqual([false, true]);
});

test('what a colleague changes while the settings, the sign-up fields or a form are edited stays', async ({
  page,
  demo,
}) => {
  const { northside } = demo.sample;
  const goals = demo.db.forms.find({ name: 'Goals' })!;
  await page.locator('ion-segment-button', { hasText: 'Client Form Setup' }).click();
  await press(page, 'Edit default client sign up form');
  await page.getByRole('checkbox', { name: 'Mobile phone' }).waitFor();
  northside.sign_up_fields = [];
  await page.getByRole('checkbox', { name: 'Occupation' }).click();
  await press(page, 'Save');
  await dialogsOpen(page, 0);
  expect(northside.sign_up_fields.map(({ key }) => key)).toEqual(['occupation']);

  await page.locator('app-client-forms').getByRole('button', { name: 'More', exact: true }).last().click();
  await choose(page, 'Edit');
  await expect(dialog(page).getByLabel('Enter member form name')).toHaveValue('Goals');
  Object.assign(goals, { enable_existing_members: 1 });
  await dialog(page).getByLabel('Enter member form name').fill('Aims');
  await press(page, 'Save');
  await dialogsOpen(page, 0);
  expect(goals).toMatchObject({ name: 'Aims', enable_existing_members: 1 });

  await page.locator('ion-segment-button', { hasText: 'Settings' }).click();
  await page.getByRole('switch', { name: 'Hide Workout' }).click();
  Object.assign(northside.client_area_settings, { hourly_session_rate: '80.00' });
  await laterOn(page, demo, '2026-03-03 08:00');
  await press(page, 'Save');
  await expect(page).toHaveURL(/setting-menu/);
  expect(northside.client_area_settings).toMatchObject({ hide_workout: true, hourly_session_rate: '80.00' });
});

test('the settings are asked for once, and an empty answer cannot be saved', async ({ app, page, demo }) => {
  const action = 'my_website_settings';
  expect(demo.requests.filter((request) => request.verb === 'get' && request.action === action)).toHaveLength(1);
  const json = { result: { [action]: [] }, message: action };
  await page.route(`**/get/${action}/`, (route) => route.fulfill({ json }), { times: 1 });
  await app.open('/setting-client-area');
  await expect(page.getByText('This could not be loaded')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Save' })).toBeDisabled();
  await press(page, 'Try again');
  await expect(page.getByRole('switch', { name: 'Enable Client Area' })).toBeChecked();
});

test('after a lost answer the settings load again, and can be saved', async ({ page, demo }) => {
  await page.getByRole('switch', { name: 'Hide Workout' }).click();
  demo.on('set my_website_settings', { lose: true, times: 1 });
  await press(page, 'Save');
  await expect(notice(page)).toContainText('An error occurred');
  await press(page, 'Save');
  await expect(page).toHaveURL(/setting-menu/);
  expect(demo.sample.northside.client_area_settings.hide_workout).toBe(true);
});
