/*
 * Drives the settings menu in the browser: signing out, switching accounts, changing a photo,
 * closing an account or a login, and opening the contact and vaccine pages. Several tests also
 * read the demo database, because a notice or a new address does not show what was stored.
 * Refused, lost or failing answers are staged with `demo.on` or a routed reply, which must be in
 * place before the tap that sends the request.
 */
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { answer, button, dialog, notice, typePassword } from '../support/parts';
import { expect, test } from '../support/test';
import { DANA, OWNER, row, toggle } from './support';

test('signing out ends the session', async ({ app, page, demo }) => {
  await app.signIn(OWNER);
  await app.open('/setting-menu');
  await button(page, 'Sign Out').click();
  await answer(page, 'OK');
  await expect(page).toHaveURL('/authentication-login');
  expect(demo.db.sessions.where({ ended: '' })).toEqual([]);
});

test('a parent switches to a child, after saying "No" once', async ({ app, page, demo }) => {
  await app.open('/authentication-login');
  await typePassword(page, 'family@northside.example');
  // This sign-in offers more than one person, so one has to be picked before the tabs open.
  await row(page, 'Ana Costa').click();
  await expect(page).toHaveURL(/tabs/);
  await app.open('/setting-menu');

  const accounts = page.getByLabel('Switch account');
  await accounts.selectOption({ label: 'Lia Costa' });
  await answer(page, 'No');
  // The browser has already moved the select to Lia when the question appears, so after "No" the
  // app has to put it back to the account in use.
  await expect(accounts.locator(':checked')).toHaveText('Ana Costa (master account)');
  await accounts.selectOption({ label: 'Lia Costa' });
  await answer(page, 'Yes');
  await expect(page).toHaveURL(/tabs/);
  // The last session in the table is the newest, and its `person_id` leads to the client now
  // signed in. That shows the switch reached the stored sessions and not just the menu.
  expect(demo.db.clients.get(demo.db.sessions.all().at(-1)?.person_id)?.first).toBe('Lia');
});

test("one's own new photo shows, and a removed one goes, also when only the answer was lost", async ({
  app,
  page,
  demo,
}) => {
  await app.signIn(OWNER);
  await app.open('/setting-menu');
  const photo = page.locator('app-person-header img');
  // A screenshot is a real PNG, so it can be uploaded without an image file in the repository.
  const buffer = await page.screenshot();
  for (const isLost of [false, true]) {
    // The first pass gets its answer, the second loses it. The rule has no `times`, so it stays in
    // force after the loop, and the removal below expects the uncertain notice too.
    if (isLost) demo.on(User.SET_TRAINER_AVATAR_REQUEST, { lose: true });
    // Listening starts before the taps, since the event would be missed if it fired before anyone
    // waited for it. The promise is awaited only when the files are set.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Change photo').click();
    await button(page, 'Photo Library').click();
    await (await chooser).setFiles({ name: 'me.png', mimeType: 'image/png', buffer });
    await expect(notice(page)).toContainText(isLost ? 'may have gone through' : 'Photo uploaded successfully');
    // The stored photo is read again in each pass, so the header must show the upload just made,
    // even when the answer to it was lost.
    await expect(photo).toHaveAttribute('src', new RegExp(`${demo.sample.mara.photo}$`));
  }
  await button(page, 'Change photo').click();
  await button(page, 'Remove').click();
  await answer(page, 'Yes');
  await expect(notice(page)).toContainText('may have gone through');
  await expect(photo).toHaveCount(0);
});

test("a client needs the password to switch to a trainer's account", async ({ app, page, demo }) => {
  await app.signIn(DANA);
  // The trainer's login now shares Dana's address, and the menu opened next offers Ines. This
  // comes after the sign-in, so Dana signs in while the address is still hers alone.
  demo.db.logins.find({ email: 'ines@northside.example' })!.email = DANA;
  await app.open('/setting-menu');
  const choose = () => page.getByLabel('Switch account').selectOption({ label: 'Ines Novak' });
  await choose();
  await answer(page, 'Yes');
  await expect(notice(page)).toContainText('Please enter the password!');
  // The attempt without a password has ended the question, so the account has to be chosen afresh.
  await choose();
  await page.getByPlaceholder('Password').fill(PASSWORD);
  await answer(page, 'Yes');
  await expect(page).toHaveURL('/tabs/dashboard/upcoming');
  await app.open('/setting-menu');
  await expect(page.getByRole('heading', { name: 'Ines Novak' })).toBeVisible();
  await expect(row(page, 'Help')).toBeVisible();
});

test('the owner closes the account, but not with a wrong password or against a refusal', async ({
  app,
  page,
  demo,
}) => {
  await app.signIn(OWNER);
  await app.open('/setting-menu');
  await button(page, 'Delete Account').click();
  const remove = dialog(page).getByRole('button', { name: 'Delete Account' });
  const password = dialog(page).getByLabel('Password', { exact: true });
  await password.fill('wrong-password');
  await toggle(page, /I understand/).click();
  await page.getByRole('radio', { name: 'Other', exact: true }).check();
  // With "Other" chosen, the button waits for a written reason, although the password and the
  // consent are already filled in.
  await expect(remove).toBeDisabled();
  await page.getByPlaceholder('Others reason').fill('Retiring');
  await remove.click();
  await expect(notice(page)).toContainText('The password entered is incorrect');

  await password.fill(PASSWORD);
  // Holds for one request: the right password meets this refusal first, and the next tap closes
  // the account. Nothing is filled in again between the two, so the dialog must stay open and keep
  // its input.
  demo.on(User.PT_CANCEL_ACCOUNT, { refuse: 'An invoice is open', times: 1 });
  await remove.click();
  await expect(notice(page)).toContainText('An invoice is open');
  await remove.click();
  await expect(page).toHaveURL('/authentication-login');
  await expect(notice(page)).toContainText('Account has been deleted!');
  expect(demo.db.businesses.find({ business_name: 'Northside Studio' })?.closed).toBe(1);
});

test('a client turns off their own login', async ({ app, page, demo }) => {
  await app.signIn(DANA);
  await app.open('/setting-menu');
  await button(page, 'Delete Account').click();
  await dialog(page).getByLabel('Password', { exact: true }).fill(PASSWORD);
  await toggle(page, /I understand/).click();
  // An answer that arrives normally but carries the result 0 for its action, which the app has to
  // report as a failure. The route replies once in place of the demo server, so the login is still
  // enabled until the second tap gets through.
  const json = { result: { [Client.CLIENT_STATUS]: { result: 0 } }, message: Client.CLIENT_STATUS };
  await page.route(`**/${Client.CLIENT_STATUS}/`, (route) => route.fulfill({ json }), { times: 1 });
  await dialog(page).getByRole('button', { name: 'Delete Account' }).click();
  await expect(notice(page)).toContainText('That did not work');
  await dialog(page).getByRole('button', { name: 'Delete Account' }).click();
  await expect(page).toHaveURL('/authentication-login');
  expect(demo.db.logins.find({ email: DANA })?.enabled).toBe(0);
});

test("a client reaches the business's contact lines and their own vaccine page", async ({ app, page, demo }) => {
  // The contact line contains markup, and the test later looks for a `b` element with the text
  // "Call". It would not find one if the line were shown as plain text.
  Object.assign(demo.db.brands.find({ name: 'pellard' })!, { name: 'quenby', contact_lines: ['<b>Call</b> us'] });
  await app.signIn(DANA);
  await app.open('/setting-menu');
  await button(page, 'Business contact info').click();
  await expect(page.locator('app-settings-business-contact b')).toHaveText('Call');
  await page.goBack();
  await button(page, 'Vaccine Verification').click();
  await expect(toggle(page, 'Dana Marsh is vaccine verified')).toBeVisible();
});
