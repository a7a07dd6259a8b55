import { cpSync, globSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test as base } from '@playwright/test';
import { AppConstants } from '#core/base/app-constants';
import { Demo, startDemo } from '../../demo/start';
import { notice, typePassword } from '../support/parts';

/** A copy of the production build, visited once, so that its service worker holds it. */
const test = base.extend<{ site: { folder: string; demo: Demo } }>({
  site: async ({ page }, use) => {
    const folder = mkdtempSync(join(tmpdir(), 'korvane-'));
    cpSync('dist', folder, { recursive: true });
    const demo = await startDemo({ dist: folder });
    await page.goto(demo.url);
    await page.waitForFunction(() => navigator.serviceWorker.controller);
    const workerState = () => page.evaluate(async () => (await fetch('/ngsw/state')).text());
    await expect.poll(workerState, { timeout: 90_000 }).toMatch(/=== Version[^]*Task queue:\s*Debug log/);
    await use({ folder, demo });
    await demo.stop();
    rmSync(folder, { recursive: true });
  },
});
test.setTimeout(150_000);

test('after one visit the app opens without a network, and says that it has none', async ({ page, site }) => {
  await site.demo.stop();
  await page.reload();
  await expect(page.getByLabel('Email')).toBeVisible();
  expect(await page.evaluate(async () => (await document.fonts.load('16px "Inter Variable"')).length)).toBe(1);

  await typePassword(page, 'owner@northside.example');
  await expect(notice(page)).toContainText(AppConstants.NETWORK_ERROR_MESSAGE);
});

test('an open tab still opens its pages after a release has removed their code', async ({ page, site }) => {
  for (const file of globSync(join(site.folder, 'chunk-*.js'))) rmSync(file);
  await typePassword(page, 'owner@northside.example');
  await expect(page).toHaveURL(/tabs\/dashboard/);
});
