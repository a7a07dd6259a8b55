import type { Page } from '@playwright/test';
import { encodeQR } from 'qr';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { Client } from '#core/models/clients/client';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { openWith } from '../support/open-with';
import { button, dialog, notice, signOut, typePassword } from '../support/parts';
import { expect, test } from '../support/test';

interface Lens {
  heldUp?: boolean[][];
}

/** A camera that films a canvas: the app's video element and decoder are the real ones. */
function fakeCamera(): void {
  navigator.mediaDevices.getUserMedia = () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 480 });
    const context = canvas.getContext('2d')!;
    setInterval(() => {
      context.fillStyle = '#fff';
      context.fillRect(0, 0, 480, 480);
      context.fillStyle = '#000';
      (window as Lens).heldUp?.forEach((row, y) =>
        row.forEach((isDark, x) => isDark && context.fillRect(100 + x * 10, 100 + y * 10, 10, 10)),
      );
    }, 50);
    return Promise.resolve(canvas.captureStream());
  };
}

/** Holds a code up until the kiosk has read it. */
async function show(page: Page, code: string): Promise<void> {
  const holdUp = (modules?: boolean[][]) => page.evaluate((heldUp) => void Object.assign(window, { heldUp }), modules);
  const sent = page.waitForRequest(new RegExp(KioskSettings.SET_KIOSK_RECORD_REQUEST));
  await holdUp(encodeQR(code, 'raw'));
  await sent;
  await holdUp();
}

async function openKiosk(page: Page): Promise<void> {
  await page.goto('/tabs/clients');
  await page.locator('ion-tab-bar').waitFor();
  await openWith(page, '/setting-kiosk', {});
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('the kiosk greets, refuses, and always comes back to scanning', async ({ page, demo }) => {
  test.slow();
  const client = demo.db.clients.find({ custom_qr_code: 'NORTH-7' })!;
  await page.addInitScript(fakeCamera);
  await openKiosk(page);
  await show(page, 'NORTH-7');
  await expect(dialog(page)).toContainText(`${client.first} ${client.last}`);
  expect(demo.db.kiosk_records.where({ client_id: client.id })).toMatchObject([{ method: 'CLIENT' }]);

  await show(page, 'NOBODY');
  await expect(notice(page)).toContainText('No client has this code');
  demo.on(KioskSettings.SET_KIOSK_RECORD_REQUEST, { fail: 500, times: 1 });
  await show(page, demo.sample.kim.id);
  await expect(notice(page)).toContainText('may have gone through');
  demo.on(Client.CODE, { fail: 500, times: 1 });
  await show(page, demo.sample.kim.id);
  await expect(dialog(page)).toContainText("You're checked in!");
  await button(page, 'Close').click();
  await show(page, demo.sample.eli.id);
  await expect(dialog(page)).toContainText('Eli Marsh');
  expect(demo.db.kiosk_records.where({ client_id: demo.sample.kim.id })).toHaveLength(1);
});

test('only the password leaves the kiosk, also without a camera', async ({ page }) => {
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotFoundError'));
  });
  await openKiosk(page);
  await expect(notice(page)).toContainText('Cannot to open scanner');
  await page.evaluate(() => history.back());
  await openWith(page, '/tabs/calendar', {});
  await expect(page).toHaveURL(/setting-kiosk/);

  await button(page, 'Kiosk menu').click();
  await button(page, 'Exit Kiosk mode').click();
  const password = page.getByPlaceholder('Enter password');
  await password.fill('guessed');
  await button(page, 'Continue').click();
  await expect(notice(page)).toContainText('The password entered is incorrect');
  await expect(password).toHaveValue('');
  await password.fill(PASSWORD);
  await button(page, 'Continue').click();
  await expect(page).toHaveURL(/setting-menu/);
  await expect(page.locator('video')).toHaveCount(0);
});

test('neither the history, a second tab nor a new start of the app leaves the kiosk', async ({ page }) => {
  const second = await page.context().newPage();
  for (const tab of [page, second]) await tab.addInitScript(fakeCamera);
  await second.goto('/tabs/clients');
  await second.locator('ion-tab-bar').waitFor();
  await page.goto('/authentication-login');
  await button(page, 'Sign in').waitFor();
  await openWith(page, '/tabs/clients', {});
  await openWith(page, '/setting-kiosk', {});
  await button(page, 'Kiosk menu').waitFor();
  await expect(second).toHaveURL(/setting-kiosk/);
  await second.close();
  await page.evaluate(
    () =>
      new Promise((done) => {
        addEventListener('popstate', () => setTimeout(done, 500), { once: true });
        history.go(-2);
      }),
  );
  await expect(button(page, 'Kiosk menu')).toBeVisible();
  await expect(page).toHaveURL(/setting-kiosk/);
  for (const path of ['/tabs/clients', '/authentication-login', '/']) {
    await page.goto(path);
    await expect(page).toHaveURL(/setting-kiosk/);
  }

  await button(page, 'Kiosk menu').click();
  await button(page, 'Exit Kiosk mode').click();
  await page.getByPlaceholder('Enter password').fill(PASSWORD);
  await button(page, 'Continue').click();
  await expect(page).toHaveURL(/setting-menu/);
  await page.goto('/tabs/clients');
  await expect(page).toHaveURL(/clients$/);
});

test('the kiosk scans once camera access was granted in the settings of the device', async ({ page, demo }) => {
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'));
  });
  await openKiosk(page);
  await expect(page.getByText('Allow access to the camera')).toBeVisible();
  await page.evaluate(fakeCamera);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await show(page, demo.sample.eli.id);
  await expect(dialog(page)).toContainText('Eli Marsh');
});

test('a kiosk whose session has ended lets nobody in without a password', async ({ page, demo }) => {
  await page.addInitScript(fakeCamera);
  await page.goto('/tabs/dashboard');
  await page.locator('ion-tab-bar').waitFor();
  await signOut(page);
  await page.getByText('Save password').click();
  await typePassword(page, 'owner@northside.example');
  await page.waitForURL(/dashboard/);
  await signOut(page);
  await page.getByRole('button', { name: 'Mara Ellison', exact: true }).click();
  await page.waitForURL(/dashboard/);

  await openKiosk(page);
  demo.on(KioskSettings.SET_KIOSK_RECORD_REQUEST, { expire: true });
  await show(page, demo.sample.eli.id);
  await expect(button(page, 'Sign in')).toBeVisible();
  await expect(page.locator('video')).toHaveCount(0);
  await page.goto('/');
  await expect(page).toHaveURL(/authentication-login/);

  // Nor does a client's sign-out bring the trainer's account back.
  await typePassword(page, 'dana@northside.example');
  await page.waitForURL(/dashboard/);
  await signOut(page);
  await expect(page.getByRole('button', { name: 'Dana Marsh', exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Mara Ellison', exact: true })).toBeHidden();
});
