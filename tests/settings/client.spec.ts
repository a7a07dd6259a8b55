/*
 * Browser tests in which a signed-in client edits their own details, checked on the screen and in
 * the demo database behind it. The first test goes through three forms reached from the settings
 * menu and then compares the stored client. The second locks the business first and expects
 * disabled fields with no button to save them.
 */
import { button } from '../support/parts';
import { expect, test } from '../support/test';
import { DANA } from './support';

test('a client edits notes, contact details and preferences; no note stays on the device', async ({
  app,
  page,
  demo,
}) => {
  const save = async () => {
    await button(page, 'Save').click();
    await expect(page).toHaveURL('/setting-menu');
  };
  await app.signIn(DANA);
  await app.open('/setting-menu');
  await button(page, 'Personal Info').click();
  await page.getByLabel('Injuries').fill('Torn meniscus');
  await save();
  await button(page, 'My Profile').click();
  await page.getByLabel('Mobile').fill('0400 555 123');
  await save();
  await expect(page.getByText('0400 555 123')).toBeVisible();
  await button(page, 'Communication Preferences').click();
  await page.getByLabel('Payment Reminders by email').uncheck();
  await save();

  expect(demo.db.clients.find({ email: DANA })).toMatchObject({
    injuries: 'Torn meniscus',
    phone1: '0400 555 123',
    communication_preferences: { email_payment_notifications: 0 },
  });
  // The injury text was typed and saved in this session, so finding it in localStorage would mean
  // that health notes stay behind on the device.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('meniscus');
});

test('a client cannot save details that the business has locked', async ({ app, page, demo }) => {
  const { client_area_settings } = demo.db.businesses.find({ business_name: 'Northside Studio' })!;
  // The flags go into the stored business before the sign-in, so the client's session starts with
  // the lock in place.
  Object.assign(client_area_settings, { restrict_edit_my_profile: true, restrict_edit_personal_info: true });
  await app.signIn(DANA);
  for (const [path, field] of [
    ['/personal-info', 'Goals'],
    ['/setting-personal-settings', 'Mobile'],
  ] as const) {
    await app.open(path);
    await expect(page.getByLabel(field)).toBeDisabled();
    await expect(page.getByRole('button', { name: /Save|Change password/ })).toHaveCount(0);
  }
});
