import type { Page } from '@playwright/test';
import { Event } from '#core/models/calendar/event';
import { Client } from '#core/models/clients/client';
import { button, notice } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-02 09:00' });

const rows = (page: Page) => page.locator('app-reminder-row');

test('a reminder is added, highlighted, edited and removed', async ({ app, page, demo }) => {
  const stored = () => demo.db.reminders.where({ trainer_id: demo.sample.ines.id });
  const choose = async (action: string) => {
    await button(page, 'More').click();
    await button(page, action).click();
  };
  await app.signIn('ines@northside.example');
  await app.open('/tabs/dashboard/reminders');
  await expect(page.getByText('No reminders yet')).toBeVisible();
  await button(page, 'New reminder').click();
  await page.getByPlaceholder('Reminder text').fill('Buy <b>chalk</b>');
  await page.locator('#reminder-form-date').fill('2026-03-01');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Reminder date not be smalless than today');
  await page.locator('#reminder-form-date').fill('2026-03-02');
  await button(page, 'Save').click();
  await expect(rows(page)).toHaveText([/Buy <b>chalk<\/b>\s*02 March, Monday/]);
  await page.goForward();
  await expect(page).toHaveURL(/dashboard\/reminders$/);
  await expect(page.locator('app-reminder')).toHaveCount(0);

  demo.on(Event.REMINDER_REQUEST, { refuse: 'Not now', times: 1 });
  await choose('Highlight');
  await expect(notice(page)).toContainText('Not now');
  await expect(rows(page)).not.toHaveClass(/highlighted/);
  await choose('Highlight');
  await expect(rows(page)).toHaveClass(/highlighted/);

  await choose('Edit');
  await page.getByPlaceholder('Reminder text').fill('Buy tape');
  await button(page, 'Save').click();
  await expect(rows(page)).toHaveText([/Buy tape/]);
  expect(stored()).toMatchObject([{ description: 'Buy tape', date: '2026-03-02', is_starred: 1 }]);

  await button(page, 'Done').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('No reminders yet')).toBeVisible();
  expect(stored()).toEqual([]);
});

test('what is changed elsewhere while a reminder is edited or highlighted stays', async ({ app, page, demo }) => {
  const { tom } = demo.sample;
  const reminder = demo.db.reminders.find({ trainer_id: tom.id })!;
  await app.signIn('tom@northside.example');
  await app.open('/tabs/dashboard/reminders');
  await button(page, 'More').click();
  await button(page, 'Edit').click();
  await expect(page.getByPlaceholder('Reminder text')).toHaveValue(reminder.description);
  reminder.date = '2026-04-01';
  await page.getByPlaceholder('Reminder text').fill('Buy tape');
  await button(page, 'Save').click();
  await expect(rows(page)).toHaveText([/Buy tape\s*01 April/]);

  reminder.description = 'Buy chalk';
  await button(page, 'More').click();
  await button(page, 'Highlight').click();
  await expect(rows(page)).toHaveText([/Buy chalk\s*01 April/]);
  await expect.poll(() => reminder).toMatchObject({ description: 'Buy chalk', is_starred: 1 });
});

test('a removal skips no reminder of the next page', async ({ app, page }) => {
  await app.signIn('owner@northside.example');
  await app.open('/tabs/dashboard/reminders');
  await expect(rows(page)).toHaveCount(20);
  await button(page, 'Done').first().click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('Return the borrowed kettlebells reminder removed');
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(rows(page)).toHaveCount(24);
});

test("staff are told when their clients' reminders cannot be shown", async ({ app, page, demo }) => {
  const { tom, dana } = demo.sample;
  demo.db.reminders.find({ trainer_id: tom.id })!.client_id = dana.id;
  demo.on(Client.CODE, { refuse: 'Not now', times: 1 });
  await app.signIn('tom@northside.example');
  await app.open('/tabs/dashboard/reminders');
  await button(page, 'Try again').click();
  await expect(rows(page)).toHaveText([/Cover the evening class/]);
});
