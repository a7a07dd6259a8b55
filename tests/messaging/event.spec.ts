/*
 * Sends e-mail to the clients of a calendar event and compares the recipients in the demo mail log
 * with the event's own client list. `write` goes through the menu that `openMenu` brings up, so
 * the calendar must already show Monday the 2nd.
 */
import type { Page } from '@playwright/test';
import { Message } from '#core/models/messaging/message';
import { answer, button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-05 12:00' });

/**
 * Takes the rows right after the heading of a day ending in "02", and skips headings inside an
 * inert element, so that a slide out of view cannot match.
 */
const openMenu = (page: Page) =>
  page.locator('[data-day$="02"]:not([inert] *) + app-event-rows').getByText('Power Hour').click();

async function write(page: Page, words: string): Promise<void> {
  await openMenu(page);
  await dialog(page).getByText('Message', { exact: true }).click();
  await dialog(page).locator('[contenteditable=true]').fill(words);
  await button(page, 'Send Email').click();
}

test('"Message" of an event writes to its clients, except those who unsubscribed; without an answer the calendar loads again', async ({
  app,
  page,
  demo,
}) => {
  const { openClass, mara } = demo.sample;
  // The first client still in the event becomes the one who unsubscribed; the others are the
  // expected recipients.
  const [leaver, ...others] = demo.db.event_clients
    .where({ event_id: openClass.id, has_left: 0 })
    .map(({ client_id }) => demo.db.clients.get(client_id)!);
  leaver!.communication_preferences.email_marketing_news_promos_notifications = 0;
  await app.signIn(mara.email);
  await app.open('/tabs/calendar');
  await page.locator('ion-segment-button', { hasText: 'Week' }).click();
  await button(page, 'Mon 02').click();
  await write(page, 'Bring a towel');
  await expect(notice(page)).toContainText('Message sent successfully!');
  const mails = demo.db.mail_log.where(({ body }) => body.includes('Bring a towel'));
  // Sorted, because the order of sending does not matter. Equal arrays also rule out a second mail
  // to the same address.
  expect(mails.map(({ to }) => to).sort()).toEqual(others.map(({ email }) => email).sort());

  demo.on(Message.SEND_EMAIL, { lose: true, times: 1 });
  await write(page, 'Bring two');
  await expect(notice(page)).toContainText('may have gone through');
  await dialog(page).getByRole('button', { name: 'Back', exact: true }).click();
  await answer(page, 'Yes');
  await openMenu(page);
  await expect(dialog(page).getByText('Message', { exact: true })).toBeVisible();
});
