/*
 * Tests the page for push reminders, from the switch and the minutes field to the row in
 * `push_settings`. The recorded requests are read where the row alone would not show what was
 * sent. Loading and saving use the same action, so a staged refusal has to say which of the two it
 * means when both may happen.
 */
import type { Page } from '@playwright/test';
import { Setting } from '#core/models/settings/setting';
import { openWith } from '../support/open-with';
import { button, notice } from '../support/parts';
import { expect, test } from '../support/test';

const PATH = '/setting-push-notifications';
const reminders = (page: Page) => page.getByRole('switch', { name: 'Enable push notification reminders' });
const minutes = (page: Page) => page.getByLabel('Remind me this far in advance');

test('a trainer switches reminders on, and off again', async ({ app, page, demo }) => {
  await app.signIn('owner@northside.example');
  await app.open(PATH);
  await reminders(page).click();
  await expect(minutes(page)).toHaveValue('10');

  // Zero is outside the allowed range, so the form stays open with a notice and the next value can
  // be typed straight away.
  await minutes(page).fill('0');
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Time must be greater than 0');
  await minutes(page).fill('30');
  await button(page, 'Save').click();
  await expect(page).toHaveURL('/setting-menu');
  expect(demo.db.push_settings.all()).toMatchObject([{ allow_push_notify: 1, time_before_event: 30 }]);

  await app.open(PATH);
  // The page has been opened anew, so the 30 in this text comes from the saved setting and not
  // from the field filled in above.
  await expect(page.getByText('sent to your device 30 minutes before')).toBeVisible();
  await reminders(page).click();
  await button(page, 'Save').click();
  await expect(page).toHaveURL('/setting-menu');
  const saves = demo.requests.filter(({ verb, action }) => verb === 'set' && action === Setting.PUSH_SETTINGS_REQUEST);
  // `toEqual` allows no further keys: switching off sends the flag alone, without the minutes.
  expect(saves.at(-1)?.body).toEqual({ allow_push_notify: false });
});

test('nothing is saved before the setting has loaded; only a real change can be refused', async ({
  app,
  page,
  demo,
}) => {
  await app.signIn('owner@northside.example');
  // Without a verb the rule meets the first request of this action, which is the load. Further
  // down, `set` in front of the action limits the refusal to saving.
  demo.on(Setting.PUSH_SETTINGS_REQUEST, { refuse: 'Not now', times: 1 });
  await app.open(PATH);
  await expect(button(page, 'Try again')).toBeVisible();
  await expect(button(page, 'Save')).toBeDisabled();
  await button(page, 'Try again').click();

  await reminders(page).click();
  demo.on(`set ${Setting.PUSH_SETTINGS_REQUEST}`, { refuse: 'Nothing was updated' });
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Nothing was updated');
  await expect(reminders(page)).toBeChecked();

  // This second tap brings the switch back to the state that was loaded. The refusal has no
  // `times` and still stands, yet saving ends in success, because there is no change left to lose.
  await reminders(page).click();
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Push notifications settings has been saved successfully');
});

test('a client who said yes to reminders finds them on, and returns to the dashboard', async ({ app, page, demo }) => {
  await app.signIn('dana@northside.example');
  await app.open('/setting-menu');
  await expect(button(page, 'Back')).toBeVisible();
  await openWith(page, PATH, { isEnabled: true });
  await expect(reminders(page)).toBeChecked();
  // Saved without a tap on the switch: the state handed over by `openWith` counts as the choice,
  // and 10 minutes are stored with it. The way back leads to the dashboard, not to the settings
  // menu as in the tests above.
  await button(page, 'Save').click();
  await expect(page).toHaveURL(/tabs\/dashboard/);
  expect(demo.db.push_settings.all()).toMatchObject([{ allow_push_notify: 1, time_before_event: 10 }]);
});
