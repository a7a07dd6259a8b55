/*
 * Checks that a second tap on Save does not save twice, in two gaps: before the app has rendered
 * its reaction to the first tap, and between the answer and the arrival of the next page. Both
 * tests count the recorded `set` requests, since the stored result could look the same after two
 * saves.
 */
import type { Locator } from '@playwright/test';
import { Client } from '#core/models/clients/client';
import { Setting } from '#core/models/settings/setting';
import { openFor } from '../support/open-for';
import { button } from '../support/parts';
import { expect, test } from '../support/test';

/** Taps the middle of the target twice, while the app has no time to render in between. */
async function tapTwice(target: Locator): Promise<void> {
  // A trial click does the waiting of a real one without pressing, so the button is ready and
  // still when it is measured.
  await target.click({ trial: true });
  const page = target.page();
  const { x, y, width, height } = (await target.boundingBox())!;
  const browser = await page.context().newCDPSession(page);
  const at = { x: x + width / 2, y: y + height / 2, button: 'left' } as const;
  const tap = (clickCount: number) =>
    (['mousePressed', 'mouseReleased'] as const).map((type) =>
      browser.send('Input.dispatchMouseEvent', { type, ...at, clickCount }),
    );
  // Blocks the page's main thread for 500 ms, so that both taps queue up behind the loop. The
  // timeout lets `evaluate` return before the loop starts.
  await page.evaluate(
    () =>
      void setTimeout(() => {
        for (const end = Date.now() + 500; Date.now() < end;);
      }),
  );
  // All four events are sent without waiting for the answer to the one before, which would come
  // only after the loop.
  await Promise.all([...tap(1), ...tap(2)]);
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('two taps before anything is rendered save one note', async ({ page, demo }) => {
  await openFor(page, demo.sample.kim, '/clients-notes');
  await button(page, 'New note').click();
  await page.getByPlaceholder('Write your note here…').fill('First session');
  await tapTwice(button(page, 'Save'));
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(demo.requests.filter(({ verb, action }) => verb === 'set' && action === Client.NOTE_REQUEST)).toHaveLength(1);
});

test('a tap between the answer and the end of the navigation saves nothing again', async ({ app, page, demo }) => {
  await app.open('/setting-push-notifications');
  await page.getByRole('switch').click();
  // Measured while the button can still be found normally; the later tap goes to the bare point.
  const { x, y } = (await button(page, 'Save').boundingBox())!;
  // The code of the next page is held back, so the saved page stays on screen.
  const released = Promise.withResolvers<void>();
  await page.route('**/*.js', (route) => released.promise.then(() => route.continue()));
  const leaving = page.waitForRequest('**/*.js');
  await button(page, 'Save').click();
  await leaving;
  // The answer is in once the waiting sign has gone, while the held scripts still keep the old
  // page on screen.
  await expect(page.getByRole('status', { name: 'Please wait' })).toBeHidden();

  await page.mouse.click(x + 40, y + 20);
  await page.keyboard.press('Enter');
  released.resolve();
  await expect(page).toHaveURL('/setting-menu');
  await button(page, 'Push Notifications').click();
  await expect(page.getByRole('switch')).toBeChecked();
  const saves = demo.requests.filter(({ verb, action }) => verb === 'set' && action === Setting.PUSH_SETTINGS_REQUEST);
  expect(saves).toHaveLength(1);
});
