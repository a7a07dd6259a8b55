import type { Page } from '@playwright/test';
import type { Demo } from '../../demo/start';
import { Client } from '#core/models/clients/client';
import { holdRequest } from '../support/hold-request';
import { laterOn } from '../support/later';
import { button, dialog, expectOnePage, leavePage, notice, tapBack } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-05 12:00' });
test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

const editor = (page: Page) => page.locator('app-clients-details');
const writes = (demo: Demo) => demo.requests.filter(({ verb }) => verb === 'set').map(({ action }) => action);

async function startNew(page: Page): Promise<void> {
  await page.goto('/clients-list');
  await page.locator('ion-segment-button', { hasText: 'Active leads' }).click();
  await page.locator('app-clients-list ion-fab-button').click();
  await page.getByLabel('First name').fill('Nora');
  await page.getByLabel('Last name').fill('Quist');
  await expectOnePage(page);
}

test('a client is added with login, groups and a custom field', async ({ page, demo }) => {
  const group = demo.db.client_groups.all()[0]!;
  await startNew(page);
  await page.getByRole('button', { name: /^Groups/ }).click();
  await expect(page.getByPlaceholder('Enter search text')).toBeFocused();
  await page.getByRole('checkbox', { name: group.name }).click();
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await button(page, 'More info').click();
  await button(page, '+ Add custom field').click();
  await button(page, 'Rename Custom Field').click();
  await page.getByLabel('Field label').fill('Locker');
  await button(page, 'Keep label').click();
  await page.getByRole('textbox', { name: 'Locker' }).fill('17');
  await page.getByRole('switch', { name: 'Client Login' }).click();
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Email is invalid');
  await page.getByRole('textbox', { name: 'Email' }).last().fill('nora@example.com');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Client has been added');
  await expect(page.locator('app-clients-list').getByText('Nora Quist')).toBeVisible();

  const nora = demo.db.clients.find({ first: 'Nora', last: 'Quist' })!;
  expect(nora).toMatchObject({ status: 'lead', sent_activation_email_date: '2026-03-05' });
  expect(demo.db.group_members.where({ client_id: nora.id })).toMatchObject([{ group_id: group.id }]);
  const field_id = demo.db.custom_fields.find({ label: 'Locker' })!.id;
  expect(demo.db.custom_field_values.where({ client_id: nora.id, field_id })).toMatchObject([{ value: '17' }]);
  const sent = writes(demo);
  expect([sent[0], sent.slice(1, 3).sort(), sent.slice(3).sort()]).toEqual([
    'client',
    ['save_client_groups', 'send_activation_email'],
    ['client_billing_address', 'edit_client_fields'],
  ]);
});

test('a photo shows before its new client is saved', async ({ page, demo }) => {
  await startNew(page);
  const [chooser, buffer] = [page.waitForEvent('filechooser'), await page.screenshot()];
  await button(page, 'Change photo').click();
  await button(page, 'Photo Library').click();
  await (await chooser).setFiles({ name: 'nora.png', mimeType: 'image/png', buffer });
  await expect(editor(page).locator('app-person-header img')).toBeVisible();
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Client has been added');
  expect(demo.db.clients.find({ first: 'Nora', last: 'Quist' })?.photo).toBeTruthy();
});

test('an early save keeps the custom fields, and saving again after a failure makes no second client', async ({
  page,
  demo,
}) => {
  const fields = demo.db.custom_fields.all().length;
  demo.on(Client.GET_CUSTOM_FIELDS_REQUEST, { delay: 2000 });
  demo.on(Client.API_REQUEST, { refuse: 'Not today', times: 1 });
  demo.on(Client.SAVE_CLIENT_GROUPS, { refuse: '', times: 1 });
  demo.on(Client.BILLING_ADDRESS_REQUEST, { fail: 500, times: 1 });
  demo.on(Client.SEND_ACTIVATION_EMAIL, { fail: 500, times: 1 });
  await startNew(page);
  await page.getByRole('switch', { name: 'Client Login' }).click();
  await page.getByRole('textbox', { name: 'Email' }).last().fill('nora@example.com');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Not today');
  expect(writes(demo)).toEqual(['client']);
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText(/may be missing: .*groups.*, billing address/);
  await button(page, 'Save').click();
  await button(page, 'Send again').click();
  await expect(notice(page)).toContainText('Client has been added');
  expect(demo.db.clients.where({ last: 'Quist', first: 'Nora' })).toHaveLength(1);
  expect(demo.db.custom_fields.all()).toHaveLength(fields);
});

test('edited custom fields are saved with those that another trainer has added, and once', async ({ page, demo }) => {
  const { northside, dana } = demo.sample;
  const labels = () => demo.db.custom_fields.where({ business_id: northside.id }).map(({ label }) => label);
  await openProfile(page, 'Dana Marsh');
  await button(page, 'Edit').click();
  await button(page, 'More info').click();
  await page.getByRole('textbox', { name: 'Shoe size' }).fill('40');
  await button(page, '+ Add custom field').click();
  demo.db.custom_fields.add({ business_id: northside.id, label: 'Belt', show_on_client_side: 0 });

  // No result says nothing about the fields that there are.
  await page.route(`**/${Client.GET_CUSTOM_FIELDS_REQUEST}/`, (route) => route.fulfill({ json: { message: '' } }), {
    times: 1,
  });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('That did not work');
  expect(writes(demo)).toEqual([]);
  demo.on(Client.API_REQUEST, { lose: true, times: 1 });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('has a problem');
  await button(page, 'Save').click();
  await expect(editor(page)).toHaveCount(0);
  expect(labels()).toEqual(['Shoe size', 'How did you find us?', 'Belt', 'Custom Field']);
  expect(
    demo.db.custom_field_values
      .where({ client_id: dana.id })
      .map(({ value }) => value)
      .sort(),
  ).toEqual([...['', '', '40', 'A friend']]);
});

test('what a colleague changes while a client is edited stays', async ({ page, demo }) => {
  const { dana, northside } = demo.sample;
  const masters = demo.db.client_groups.find({ name: 'Masters' })!;
  const theirs = {
    email: 'dana@new.example',
    medical_conditions: 'Asthma',
    billing_city: 'York',
    status: 'lead',
  } as const;
  await openProfile(page, 'Dana Marsh');
  await button(page, 'Edit').click();
  await button(page, 'More info').click();
  await expect(page.getByRole('textbox', { name: 'Shoe size' })).toBeVisible();
  Object.assign(dana, theirs);
  demo.db.group_members.add({ business_id: northside.id, client_id: dana.id, group_id: masters.id });
  await editor(page).getByLabel('Emergency contact').fill('Rui');
  await editor(page).getByRole('button', { name: 'Save' }).click();
  await expect(editor(page)).toHaveCount(0);
  expect(dana).toMatchObject({ ...theirs, emergency_contact: 'Rui' });
  expect(demo.db.group_members.find({ client_id: dana.id, group_id: masters.id })).toBeDefined();

  // The profile shows it too, and what changes later once the phone is taken up again.
  await expect(page.getByRole('combobox', { name: 'Status' })).toHaveValue('lead');
  Object.assign(dana, { status: 'active' });
  await laterOn(page, demo, '2026-03-06 08:00');
  await expect(page.getByRole('combobox', { name: 'Status' })).toHaveValue('active');
});

test('a client set inactive stays so with the next saves, whatever answers were lost', async ({ page, demo }) => {
  const { dana } = demo.sample;
  const masters = demo.db.client_groups.find({ name: 'Masters' })!;
  await openProfile(page, 'Dana Marsh');
  demo.on(Client.CLIENT_STATUS, { lose: true, times: 1 });
  await page.getByRole('combobox', { name: 'Status' }).selectOption('inactive');
  demo.on(Client.GET_CLIENT_INFO_REQUEST, { fail: 503, times: 1 });
  await button(page, 'Set inactive now').click();
  await button(page, 'Try again').click();
  await expect(button(page, 'Delete')).toBeVisible();

  await button(page, 'Edit').click();
  await editor(page).getByLabel('Mobile').fill('0499 999');
  await page.getByRole('button', { name: /^Groups/ }).click();
  await page.getByRole('checkbox', { name: masters.name }).click();
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  demo.on(Client.API_REQUEST, { lose: true, times: 1 });
  demo.on(Client.SAVE_CLIENT_GROUPS, { lose: true, times: 1 });
  // By the end of the save the client has loaded again.
  demo.on(Client.BILLING_ADDRESS_REQUEST, { delay: 1500 });
  for (const told of ['has a problem', 'may be missing: groups']) {
    await editor(page).getByRole('button', { name: 'Save' }).click();
    await expect(notice(page)).toContainText(told);
  }
  await tapBack(page);
  await button(page, 'Edit').click();
  await expect(page.getByRole('button', { name: /^Groups/ })).toContainText(masters.name);
  await editor(page).getByLabel('Emergency contact').fill('Rui');
  await editor(page).getByRole('button', { name: 'Save' }).click();
  await expect(editor(page)).toHaveCount(0);
  expect(dana).toMatchObject({ status: 'inactive', phone1: '0499 999', emergency_contact: 'Rui' });
  expect(demo.db.group_members.find({ client_id: dana.id, group_id: masters.id })).toBeDefined();
});

test('an editor that was left during a slow save opens again with what was saved', async ({ page }) => {
  await openProfile(page, 'Dana Marsh');
  await button(page, 'Edit').click();
  await editor(page).getByLabel('Emergency contact').fill('Rui');
  await expectOnePage(page);
  const { release, sent } = await holdRequest(page, Client.API_REQUEST);
  await editor(page).getByRole('button', { name: 'Save' }).click();
  await sent;
  await leavePage(page, () => page.goBack());
  await expect(editor(page)).toHaveCount(0);
  release();
  await expect(notice(page)).toHaveText('Client has been changed');
  await button(page, 'Edit').click();
  await expect(editor(page).getByLabel('Emergency contact')).toHaveValue('Rui');
});

test('a status is saved at once, without the edits around it', async ({ page, demo }) => {
  await openProfile(page, 'Dana Marsh');
  await button(page, 'Edit').click();
  const status = editor(page).getByRole('combobox', { name: 'Status' });
  await page.getByLabel('First name').fill('Unsaved');
  demo.on(Client.API_REQUEST, { refuse: 'Not today', times: 1 });
  await status.selectOption('lead');
  await expect(notice(page)).toContainText('Not today');
  await expect(status).toHaveValue('active');
  await status.selectOption('lead');
  await expect(notice(page)).toContainText('Client has been changed');

  await status.selectOption('inactive');
  await page.getByRole('switch', { name: /future date/ }).click();
  await dialog(page).locator('input[type=date]').fill('2026-04-05');
  await button(page, 'Schedule client to Inactive').click();
  await expect(page.getByText('05 April, 2026')).toBeVisible();
  await expect(status).toHaveValue('lead');
  expect(demo.sample.dana).toMatchObject({ status: 'lead', force_status_former_at: '2026-04-05' });
  await page.getByText('Status will be set Inactive on').click();
  await expect(page.getByText('05 April, 2026')).toBeHidden();
  expect(demo.sample.dana.force_status_former_at).toBe('');

  await editor(page).getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { name: 'Dana Marsh' })).toBeVisible();
});

test('an edit shows in the read-only record, and a password stays off the device', async ({ page, demo }) => {
  await openProfile(page, 'Dana Marsh');
  await button(page, 'Edit').click();
  await page.getByLabel('Emergency contact').fill('Rui, 0400 111');
  demo.on(Client.CLIENT_RESTORE_PASSWORD, { fail: 503, times: 1 });
  for (const told of ['may have gone through', 'Password reset email sent']) {
    await page.getByRole('button', { name: /Send password reset email/ }).click();
    await button(page, 'Yes').click();
    if (told.startsWith('Password')) await button(page, 'Send again').click();
    await expect(notice(page)).toContainText(told);
  }
  await page.getByRole('switch', { name: 'or set custom password' }).click();
  await button(page, 'Generate password').click();
  await expect(page.getByPlaceholder('********')).toHaveValue(/^[a-z\d]{8}$/);
  const password = await page.getByPlaceholder('********').inputValue();
  await button(page, 'Save').click();
  await expect(editor(page)).toHaveCount(0);
  await button(page, 'Info').click();
  await expect(page.locator('app-clients-info')).toContainText('Rui, 0400 111');
  await expect(page.locator('app-clients-info').getByRole('textbox')).toHaveCount(0);
  expect(demo.sample.dana).toMatchObject({ emergency_contact: 'Rui, 0400 111', birthday_year: 1988 });
  const stored = JSON.stringify(await page.context().storageState({ indexedDB: true }));
  expect([stored.includes('Rui, 0400 111'), stored.includes(password)]).toEqual([true, false]);
});

test("a client added from a picker on a client's page does not take that client's place", async ({ page, demo }) => {
  await openProfile(page, 'Dana Marsh');
  await button(page, 'Bookings').click();
  await page.locator('app-event-item-component', { hasText: 'Yoga Basics' }).first().click();
  await dialog(page).getByText('Clients', { exact: true }).click();
  await dialog(page).locator('ion-fab-button').click();
  await page.getByLabel('First name').fill('Nora');
  await page.getByLabel('Last name').fill('Quist');
  await page.locator('app-client-selection-new-client').getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('checkbox', { name: 'Nora Quist' })).toBeChecked();
  await expect(page.locator('app-clients-events ion-title')).toContainText('Dana Marsh');
  expect(demo.db.clients.find({ first: 'Nora', last: 'Quist' })).toMatchObject({ status: 'active' });
});

test('after a lost answer a second save asks first, and the new client stands in the list', async ({ page, demo }) => {
  await startNew(page);
  demo.on(Client.API_REQUEST, { lose: true, times: 1 });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('may have gone through');
  await button(page, 'Save').click();
  await expect(page.getByText('Send again?')).toBeVisible();
  await button(page, 'Cancel').click();
  await expect(page.getByText('Send again?')).toBeHidden();
  expect(demo.db.clients.where({ first: 'Nora', last: 'Quist' })).toHaveLength(1);
  await editor(page).getByRole('button', { name: 'Back' }).click();
  await page.getByPlaceholder('Search client').fill('Nora Quist');
  await expect(page.locator('app-clients-list').getByText('Nora Quist')).toBeVisible();
});
