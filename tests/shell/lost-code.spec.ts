import type { Page } from '@playwright/test';
import { App } from '../support/app';
import { button, dialog, notice, typePassword } from '../support/parts';
import { expect, test } from '../support/test';

// A service worker would serve the code from the device.
test.use({ serviceWorkers: 'block' });

// Browsers remember that a module failed to load. (These tests do without the fixture `app`, which allows no errors.)
async function tapWithoutNetwork(page: Page, name: string): Promise<void> {
  await expect(button(page, name)).toBeEnabled();
  await page.context().setOffline(true);
  await button(page, name).click();
  await expect(notice(page)).toContainText('No connection');
  // The error of a page is reported twice. With the network back, the second report would start the app afresh.
  await page.evaluate(() => new Promise((done) => setTimeout(done, 100)));
  await page.context().setOffline(false);
}

test('a page whose code did not load opens once the network is back', async ({ page, demo }) => {
  await new App(page, demo).signIn('owner@northside.example');
  await page.goto('/tabs/dashboard/upcoming');
  await tapWithoutNetwork(page, 'Settings');
  await button(page, 'Settings').click();
  await expect(page).toHaveURL('/setting-menu');
  await expect(page.locator('app-setting-menu')).toBeVisible();
});

test('a dialog whose code did not load opens after a reload of the same page', async ({ page, demo }) => {
  await new App(page, demo).signIn('owner@northside.example');
  await page.goto('/tabs/dashboard/past');
  await tapWithoutNetwork(page, 'Filter by trainer');
  const start = page.waitForEvent('load');
  await button(page, 'Filter by trainer').click();
  await start;
  await expect(page).toHaveURL('/tabs/dashboard/past');
  await button(page, 'Filter by trainer').click();
  await expect(dialog(page)).toContainText('Select trainers');
});

test('a reload that would lose typed text asks first', async ({ page, demo }) => {
  // A brand's own page leads straight to its sign-up.
  demo.db.brands.find({ name: 'pellard' })!.name = 'quenby';
  await page.goto('/');
  const email = page.getByLabel('Email');
  await email.fill('dana@northside.example');
  await tapWithoutNetwork(page, 'Sign up');
  const isAsked = page.waitForEvent('dialog').then((question) => question.dismiss());
  await button(page, 'Sign up').click();
  await isAsked;
  await expect(email).toHaveValue('dana@northside.example');
  page.once('dialog', (question) => void question.accept());
  await button(page, 'Sign up').click();
  await expect(page).toHaveURL(/client-signup/);
  await expect(page.locator('app-client-signup')).toBeVisible();
});

test('a sign-in works while a release replaces the code', async ({ page, demo }) => {
  await page.goto('/', { waitUntil: 'networkidle' });
  // The code of the release before is gone; a new start finds the new one.
  const gone = (url: URL) => /\.js$/.test(url.pathname);
  await page.route(gone, (route) => route.fulfill({ status: 404 }));
  await page.route('**/manifest.webmanifest*', async (route) => {
    await page.unroute(gone);
    await route.continue();
  });
  await typePassword(page, 'owner@northside.example');
  await expect(page.locator('app-dashboard')).toBeVisible();
});

for (const [what, code, who, path, shown] of [
  ['an editor', 'createEditor = ', 'owner', '/setting-client-area', 'app-rich-editor [contenteditable=true]'],
  ["a client's home", '[["app-dashboard-client"]]', 'dana', '/tabs/dashboard', 'app-dashboard-client app-tiles'],
] as const) {
  test(`${what} whose code did not load works after "Try again"`, async ({ page, demo }) => {
    await page.route('**/*.js', async (route) => {
      const response = await route.fetch();
      await ((await response.text()).includes(code) ? route.abort() : route.fulfill({ response }));
    });
    await new App(page, demo).signIn(`${who}@northside.example`);
    await page.goto(path);
    const again = button(page, 'Try again').first();
    await again.waitFor();
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await again.click();
    await expect(page.locator(shown).first()).toBeVisible();
  });
}

test('a start whose code did not load works after "Try again"', async ({ page, demo }) => {
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    await ((await response.text()).includes('[["app-dashboard"]]') ? route.abort() : route.fulfill({ response }));
  });
  // Else the app would start again by itself: what a test looks at counts as a tap.
  await page.route('**/manifest.webmanifest*', (route) => route.abort());
  await new App(page, demo).signIn('dana@northside.example');
  await page.goto('/');
  const again = button(page, 'Try again');
  await again.waitFor();
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await again.click();
  await expect(page.locator('app-dashboard-client')).toBeVisible();
});
