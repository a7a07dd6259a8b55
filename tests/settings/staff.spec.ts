/*
 * Follows the management of staff through the browser: hiring, rights, pay rates, photo,
 * deactivation and removal. Records taken from the demo database, such as `noa`, `tom` or
 * `category`, are live objects. Tests read them after a save, and also change them while a form is
 * open, as a colleague at another device would. The steps within a test build on one another, so
 * their order matters.
 */
import { Trainer } from '#core/models/account/trainer';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { Caller } from '../../demo/testing/caller';
import { answer, button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { OWNER, row, tab, toggle } from './support';

test('a member is hired with some rights and a rate, loses one, and is deactivated', async ({ app, page, demo }) => {
  const EMAIL = 'noa@northside.example';
  await app.signIn(OWNER);
  await app.open('/trainer-management');
  await button(page, 'New Staff').click();
  await page.getByLabel('First name').fill('Noa');
  await page.getByLabel('Last name').fill('Brandt');
  await page.getByLabel('Email').first().fill(EMAIL);
  await toggle(page, 'or set custom password').click();
  // Seven characters, one short of the minimum of 8, so the first save is turned down and the form
  // stays open for a better password.
  await page.getByPlaceholder('********').fill('7-signs');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('The password must be at least 8 characters.');
  await page.getByPlaceholder('********').fill(PASSWORD);
  await tab(page, 'Permissions');
  await toggle(page, '+ allow reconciling').first().click();
  await toggle(page, 'Settings (Admin)').click();
  await button(page, 'Save').click();

  // The row can exist only once the save has gone through, so this click also makes the lookup on
  // the next line wait for the record.
  await row(page, 'Noa Brandt').click();
  const noa = demo.db.trainers.find({ email: EMAIL })!;
  // The whole list is compared, order included, so a right that slipped in unasked would fail here
  // as well.
  expect(noa.permissions).toEqual(['LOGIN', 'IS_TRAINER', 'CALENDAR_OWN_EDIT', 'SETTINGS']);
  await tab(page, 'Pay Rates');
  await row(page, 'Hourly rate').click();
  await button(page, '+ Add new rate').click();
  // The new rate is saved with no amount entered, which must be turned down: a rate has to be
  // above 0.
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(notice(page)).toContainText('greater than 0');
  // The amount is typed as 32.5 and shown with two decimals, as 32.50, both in the list of rates
  // and in the row on the page.
  await dialog(page).getByRole('textbox', { name: /^Rate/ }).fill('32.5');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Rate: 32.50 $')).toBeVisible();
  // One modal left means that the dialog of the single rate has closed while the list of rates
  // beneath it is still open. Back then closes that list.
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(row(page, 'Hourly rate')).toContainText('$32.50');

  // The new member now signs in: the right just given shows the Settings entry, while Staff stays
  // hidden.
  await app.signIn(EMAIL);
  await app.open('/setting-menu');
  await expect(button(page, 'Settings')).toBeVisible();
  await expect(button(page, 'Staff')).toBeHidden();

  await app.signIn(OWNER);
  await app.open(`/trainer-management/${noa.id}`);
  await tab(page, 'Permissions');
  // The right was on, so this tap takes it away, and the list checked below is the earlier one
  // without `SETTINGS`.
  await toggle(page, 'Settings (Admin)').click();
  await button(page, 'Save').click();
  await row(page, 'Noa Brandt').click();
  expect(noa.permissions).toEqual(['LOGIN', 'IS_TRAINER', 'CALENDAR_OWN_EDIT']);

  await page.getByLabel('Status').selectOption('deactivate');
  await answer(page, 'No');
  // The select has already changed when the question appears, so "No" has to set it back to the
  // stored status.
  await expect(page.getByLabel('Status')).toHaveValue('active');
  await page.getByLabel('Status').selectOption('deactivate');
  await answer(page, 'Yes');
  await expect(notice(page)).toContainText('Staff has been deactivated');
  expect(noa.is_deactivated).toBe(1);

  // Deactivating only marked the record with `is_deactivated` 1. Removing takes it out of the
  // table, so the lookup by id at the end finds nothing.
  await button(page, 'Remove').click();
  await answer(page, 'Permanently remove');
  await expect(page).toHaveURL('/trainer-management');
  expect(demo.db.trainers.get(noa.id)).toBeUndefined();
});

test('what a colleague changes while a member or a rate is edited stays', async ({ app, page, demo }) => {
  const { tom } = demo.sample;
  const rate = demo.db.trainer_rates.find({ trainer_id: tom.id, rate: '57.50' })!;
  await app.signIn(OWNER);
  await app.open(`/trainer-management/${tom.id}`);
  await tab(page, 'Pay Rates');
  await row(page, 'Class rate').click();
  await page.getByText('Rate: 57.50 $').click();
  // Waiting for 57.50 makes sure that the dialog has read the old rate before it is changed
  // underneath. Otherwise the dialog might load the new mode, and the test would pass without any
  // conflict.
  await expect(dialog(page).getByRole('textbox', { name: /^Rate/ })).toHaveValue('57.50');
  // The colleague turns the rate from an amount into a percentage. Saving 61 must leave that
  // alone, so the result reads 61.00 % and not 61.00 $.
  rate.mode = 'percentage';
  await dialog(page).getByRole('textbox', { name: /^Rate/ }).fill('61');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Rate: 61.00 %')).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Back' }).click();

  // Neither to look at the rights nor to change another one brings back what a colleague has taken.
  await tab(page, 'Permissions');
  await button(page, 'Services').click();
  const permissions = tom.permissions.filter((right) => right !== 'CLIENTS');
  // The form was opened with the old rights, `CLIENTS` among them, and with the old notes. Saving
  // a new first name and one right less must write just these two changes: sending back everything
  // the form has loaded would undo both of the colleague's.
  Object.assign(tom, { permissions, notes: 'Their words' });
  await toggle(page, 'Messaging').click();
  await tab(page, 'Information');
  await page.getByLabel('First name').fill('Tomas');
  await button(page, 'Save').click();
  await expect(row(page, 'Tomas')).toBeVisible();
  expect(tom).toMatchObject({ first_name: 'Tomas', notes: 'Their words' });
  expect(tom.permissions).not.toContain('CLIENTS');
  expect(tom.permissions).not.toContain('MESSAGING');
});

test('the colour that a colleague gives a category while its name is edited stays', async ({ app, page, demo }) => {
  await app.signIn(OWNER);
  await app.open('/setting-miscellaneous');
  await button(page, 'Manage Class Categories').click();
  const category = demo.db.event_categories.find({ business_id: demo.sample.northside.id, is_class: 1 })!;
  await button(page, category.name).click();
  // As with the rate above, the dialog must have loaded before the colour changes, or there would
  // be no outdated copy to guard against.
  await expect(dialog(page).getByLabel('Name')).toHaveValue(category.name);
  Object.assign(category, { color: '#0B8043' });
  await dialog(page).getByLabel('Name').fill('Aqua');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(button(page, 'Aqua')).toBeVisible();
  expect(category).toMatchObject({ name: 'Aqua', color: '#0B8043' });
});

test("the owner's trainer switch saves at once, and goes back when refused", async ({ app, page, demo }) => {
  const mara = demo.db.trainers.find({ email: OWNER })!;
  await app.signIn(OWNER);
  await app.open(`/trainer-management/${mara.id}`);
  // The refusal is used up by the first tap. The switch has to return to the stored state, so that
  // the second tap means the same change again.
  demo.on(Trainer.TRAINER, { refuse: 'Not now', times: 1 });
  await toggle(page, 'Is a trainer').click();
  await expect(notice(page)).toContainText('Not now');
  await expect(toggle(page, 'Is a trainer')).toBeChecked();
  // Changed after the page has loaded: a request that sent the whole member as first read would
  // overwrite this colour.
  Object.assign(mara, { avatar_color: '#0B8043' });
  await toggle(page, 'Is a trainer').click();
  await expect(notice(page)).toContainText('Staff has been updated');
  expect(mara.permissions).not.toContain('IS_TRAINER');
  expect(mara.avatar_color).toBe('#0B8043');
});

test("colleagues' pay, addresses and notes go only to those who manage staff", async ({ demo }) => {
  // Asks without a browser page and turns the whole `member` part of the answer into text, so that
  // a secret is found wherever in the answer it sits.
  const staffFor = async (email: string) =>
    JSON.stringify((await (await new Caller(demo).signIn(email)).get(Trainer.CODE)).member);
  const secrets = /Quarry Lane|First-aid|2400\.00/;
  // A match in Tom's answer shows that the pattern fits the data. Without it, the check on Ines
  // would pass even if the pattern could match nothing.
  expect(await staffFor('tom@northside.example')).toMatch(secrets);
  expect(await staffFor('ines@northside.example')).not.toMatch(secrets);
});

test('a new member gets an invitation, and the picked photo after the first save', async ({ app, page, demo }) => {
  const email = 'noa@northside.example';
  await app.signIn(OWNER);
  await app.open('/trainer-management/create');
  await page.getByLabel('First name').fill('Noa');
  await page.getByLabel('Last name').fill('Brandt');
  await page.getByLabel('Email').first().fill(email);
  // The wait for the chooser stays pending in the array while the screenshot, which serves as the
  // PNG, is awaited. It is thus already listening when the taps below open the chooser.
  const [chooser, buffer] = [page.waitForEvent('filechooser'), await page.screenshot()];
  await button(page, 'Change photo').click();
  await button(page, 'Photo Library').click();
  await (await chooser).setFiles({ name: 'noa.png', mimeType: 'image/png', buffer });
  // The picture shows before there is a stored member to hold it. After the save, the record must
  // have it too.
  await expect(page.locator('app-person-header img')).toBeVisible();
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Staff has been added');
  expect(demo.db.trainers.find({ email })?.photo).toBeTruthy();

  await row(page, 'Noa Brandt').click();
  // A 503 leaves open whether the mail went out, so the notice says as much, and the next try has
  // to be confirmed with "Send again".
  demo.on(Trainer.SEND_INVITATION_EMAIL, { fail: 503, times: 1 });
  await button(page, 'Resend activation email').click();
  await expect(notice(page)).toContainText('may have gone through');
  await button(page, 'Resend activation email').click();
  await button(page, 'Send again').click();
  await expect(notice(page)).toContainText(email);
  // Counts all mails to this address since the hiring, so one too many would fail the test.
  expect(demo.db.mail_log.where({ to: email })).toHaveLength(2);
});

test('impatient taps on Save add a member once', async ({ app, page, demo }) => {
  await app.signIn(OWNER);
  await app.open('/trainer-management');
  await button(page, 'New Staff').click();
  // After this tap the form can be saved with the names alone, without an email address.
  await toggle(page, 'Staff login').click();
  await page.getByLabel('First name').fill('Noa');
  await page.getByLabel('Last name').fill('Brandt');
  const { x, y } = (await button(page, 'Save').boundingBox())!;
  // Raw clicks at a point measured once skip the waiting of a locator click, which would hold back
  // until the button is enabled. They keep landing while the save is under way, and the loop ends
  // when the address no longer ends in `create`.
  while (page.url().endsWith('create')) await page.mouse.click(x + 20, y + 10);
  await expect(row(page, 'Noa Brandt')).toBeVisible();
  expect(demo.db.trainers.where({ first_name: 'Noa' })).toHaveLength(1);
});
