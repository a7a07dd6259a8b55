/*
 * Writes to a single client from the client's profile and changes that client's reminders and
 * preferences. Each test starts on the profile as the trainer, and `openTab` then brings the
 * wanted messaging form into view. Saving or sending is checked against the mail log or the
 * client's records in the demo store.
 */
import type { Page } from '@playwright/test';
import { button, notice } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';

async function openTab(page: Page, name: string): Promise<void> {
  await page.getByText('Messaging', { exact: true }).click();
  await page.locator('app-clients-messaging ion-segment-button', { hasText: name }).click();
  await expect(page.getByRole('tab', { name, selected: true })).toBeVisible();
  // An action scrolls its element into view, which would interrupt the slide.
  await expect(page.locator('app-clients-messaging app-slide:not([inert])')).toBeInViewport({ ratio: 0.99 });
}

test.beforeEach(async ({ app, page, demo }) => {
  await app.signIn(demo.sample.mara.email);
  await app.open('/tabs/clients');
  await openProfile(page, 'Dana Marsh');
});

test('an SMS goes out after a question', async ({ page, demo }) => {
  await openTab(page, 'SMS text');
  await button(page, 'Send').click();
  await expect(page.getByText('Please enter SMS text message')).toBeVisible();
  await page.getByPlaceholder('Write message…').fill('Bring a towel');
  await button(page, 'Send').click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('Your SMS has been sent');
  await expect(page).toHaveURL(/clients-setting/);
  // Compared with the client's stored number, so a message to somebody else would fail here.
  expect(demo.db.mail_log.all().at(-1)).toMatchObject({
    kind: 'sms',
    to: demo.sample.dana.phone1,
    body: 'Bring a towel',
  });
});

test('reminders and preferences are saved, and "Never" stays', async ({ page, demo }) => {
  const { dana } = demo.sample;
  await openTab(page, 'Notifications');
  await page.getByRole('switch', { name: 'Use a different email interval' }).first().click();
  await button(page, 'Save').click();
  await expect(page).toHaveURL(/clients-setting/);
  // The switch touched is the first one, for e-mail. The SMS interval of 3 hours has to survive
  // the saving.
  expect(demo.db.client_reminders.find({ client_id: dana.id })?.hours).toEqual({
    email_client_reminder_before_hours: '',
    sms_client_reminder_before_hours: '3',
  });

  // The form just saved must be gone, or `openTab` could find it instead of the newly opened one.
  await expect(page.locator('app-clients-messaging')).toHaveCount(0);
  await openTab(page, 'Preferences');
  await page.getByLabel('Messages/notices from Northside Studio by email').uncheck();
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Communication Preferences have been saved successfully');
  // Just the e-mail box was unchecked, so the SMS preference stays at 1.
  expect(dana.communication_preferences).toMatchObject({
    email_marketing_news_promos_notifications: 0,
    sms_marketing_news_promos_notifications: 1,
  });
});

test('the profile opens the conversation with this client', async ({ page }) => {
  await page.locator('ion-button.chat').click();
  await expect(page.getByText('Great! Take it easy tomorrow.')).toBeVisible();
});

test('staff without a mailbox write to their clients too', async ({ app, page, demo }) => {
  // Signs in over the session from the set-up above, as staff who look after another client.
  await app.signIn('jonas@northside.example');
  await openProfile(page, 'Priya Raman');
  await openTab(page, 'Email');
  await page.getByPlaceholder('Write message').fill('See you at six');
  await button(page, 'Send').click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('Your email has been sent');
  expect(demo.db.mail_log.all().at(-1)).toMatchObject({ kind: 'email', body: 'See you at six' });
});
