import { User } from '#core/models/account/user';
import { EventLocation } from '#core/models/calendar/event-location';
import { ExpensesCategory } from '#core/models/payments/expenses-category';
import { Setting } from '#core/models/settings/setting';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { answer, button, dialog, notice } from '../support/parts';
import { expect, test as base } from '../support/test';
import type { BusinessRecord } from '../../demo/records/business';
import { OWNER, row, tab, toggle } from './support';

const test = base.extend<{ business: BusinessRecord }>({
  business: async ({ app, demo }, use) => {
    await app.signIn(OWNER);
    await use(demo.db.businesses.find({ business_name: 'Northside Studio' })!);
  },
});

test('country, currency and time zone are saved as shown', async ({ app, page, demo, business }) => {
  demo.db.gateway_settings.remove({ business_id: business.id });
  business.timezone = '';
  await app.signIn(OWNER);
  await app.open('/setting-account');
  await row(page, 'Timezone').click();
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(row(page, 'Timezone')).toContainText('No timezone selected');
  for (const [picker, search] of [
    ['Timezone', 'Auckland'],
    ['Country', 'New Zealand'],
  ] as const) {
    await row(page, picker).click();
    await dialog(page).getByRole('searchbox').fill(search);
    await dialog(page).getByText(search).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  await expect(row(page, 'Currency')).toContainText('NZD');
  await button(page, 'Save').click();
  await expect(page).toHaveURL('/setting-menu');
  expect(business).toMatchObject({ timezone: 'Pacific/Auckland', country_id: '554', currency: 'NZD' });
});

test('a changed e-mail address is the one that the next save sends', async ({ app, page, demo, business }) => {
  const email = 'mara@northside.example';
  await app.open('/setting-personal');
  await button(page, 'Change email').click();
  await page.getByLabel('Enter current password').fill(PASSWORD);
  await page.getByLabel('Enter new email address').fill(email);
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.getByLabel('First name').fill('Marah');
  await button(page, 'Save').click();
  await expect(page.getByRole('heading', { name: 'Marah Ellison' })).toBeVisible();
  const sent = demo.requests.findLast(({ action }) => action === User.UPDATE_USER_PROFILE_REQUEST);
  expect(sent?.body).toMatchObject({ personal: { email } });
  expect(demo.db.logins.find({ email })?.business_id).toBe(business.id);
});

test('list changes are sent at once, switches with Save', async ({ app, page, demo, business }) => {
  await app.open('/setting-miscellaneous');
  await button(page, 'Chat').click();
  await toggle(page, "Disable the 'Chat' feature").click();
  await expect(toggle(page, /Disable email notifications/)).toBeDisabled();

  await button(page, 'Manage Class Categories').click();
  await button(page, 'Add category').click();
  await page.getByPlaceholder('Manage Class Categories name').fill('Aqua');
  await answer(page, 'Submit');
  await button(page, 'Aqua').click();
  await row(page, 'Background color').click();
  await button(page, '#0B8043').click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(demo.db.event_categories.find({ name: 'Aqua' })).toMatchObject({ is_class: 1, color: '#0B8043' });
  await button(page, 'Manage Class Categories').click();

  for (const [title, add, yes] of [
    ['Manage locations', 'Add location', 'OK'],
    ['Manage Payment Categories', 'Add category', 'Yes'],
    ['Manage Expenses Categories', 'Add category', 'Yes'],
  ] as const) {
    await button(page, title).click();
    await button(page, add).click();
    await page.getByPlaceholder(`${title} name`).fill('Rooftop');
    await answer(page, 'Submit');
    await button(page, 'Rooftop').click();
    await button(page, 'Delete').click();
    await answer(page, yes);
    await expect(button(page, 'Rooftop')).toBeHidden();
    await button(page, title).click();
  }
  const { locations, payment_categories, expense_categories } = demo.db;
  expect(
    [locations, payment_categories, expense_categories].flatMap((table) => table.all().map(({ name }) => name)),
  ).not.toContain('Rooftop');

  await button(page, 'Save').click();
  await expect(page).toHaveURL('/setting-menu');
  expect(business.settings).toMatchObject({ disable_chat: 1, disable_chat_email_notifications: 1 });
});

test('notices are saved only when both requests of the SMS tab succeed', async ({ app, page, demo, business }) => {
  await app.open('/setting-notifications');
  await page.getByRole('combobox', { name: 'Hour' }).selectOption({ label: '07:00 am' });
  await row(page, '1 trainer selected').click();
  await dialog(page).getByRole('checkbox', { name: 'Tom Reyes' }).click();
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await tab(page, 'SMS text reminders');
  await toggle(page, 'SMS the client directly when their Package has finished').click();
  await page.getByLabel('From', { exact: true }).fill('20:00');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('The second value must be greater than the first value');
  await page.getByLabel('From', { exact: true }).fill('09:15');

  demo.on(`set ${Setting.CODE}`, { refuse: 'Not now', times: 1 });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('An error occurred. Please try again!');
  await button(page, 'Save').click();
  await expect(page).toHaveURL('/setting-menu');
  const stored = business.notification_settings;
  expect(stored).toMatchObject({
    email_reminder_prior_hours: '31',
    sms_packages_finished_to_client: '1',
    sms_time_restrict_from: '09:15:00',
  });
  expect(JSON.parse(stored['email_when_buying_from_store']!)).toHaveLength(2);
});

test('SMS switches are saved from the e-mail tab too, but only when they were changed', async ({
  app,
  page,
  demo,
  business,
}) => {
  const save = async () => {
    await button(page, 'Save').click();
    await expect(page).toHaveURL('/setting-menu');
  };
  await app.open('/setting-notifications');
  await save();
  expect(demo.requests.map(({ body }) => body['mode'])).not.toContain('sms_notifications');

  await app.open('/setting-notifications');
  await tab(page, 'SMS text reminders');
  await toggle(page, 'SMS the client directly when their Package has finished').click();
  await tab(page, 'Email reminders');
  await save();
  expect(business.notification_settings['sms_packages_finished_to_client']).toBe('1');
});

test('refused expense categories are not shown as an empty list, and the rest of the page works', async ({
  app,
  page,
  demo,
  business,
}) => {
  demo.on(ExpensesCategory.CODE, { refuse: 'Not now', times: 1 });
  await app.open('/setting-miscellaneous');
  await button(page, 'Manage Expenses Categories').click();
  await expect(page.getByText('Not now')).toBeVisible();
  await button(page, 'Try again').click();
  const [category] = demo.db.expense_categories.where({ business_id: business.id });
  await expect(button(page, category!.name)).toBeVisible();

  category!.name = 'Renamed elsewhere';
  await page.locator('app-setting-miscellaneous ion-refresher').dispatchEvent('ionRefresh');
  await expect(button(page, 'Renamed elsewhere')).toBeVisible();
});

test('an entry whose answer was lost shows in its list', async ({ app, page, demo, business }) => {
  await app.open('/setting-miscellaneous');
  await button(page, 'Manage locations').click();
  await page.route(`**/set/${EventLocation.EVENT_LOCATION_REQUEST}/`, async (route) => {
    await route.fetch();
    await route.abort();
  });
  await button(page, 'Add location').click();
  await page.getByPlaceholder('Manage locations name').fill('Rooftop');
  await answer(page, 'Submit');
  await expect(notice(page)).toContainText('this may have gone through');
  await expect(button(page, 'Rooftop')).toBeVisible();
  expect(demo.db.locations.where({ name: 'Rooftop', business_id: business.id })).toHaveLength(1);
});
