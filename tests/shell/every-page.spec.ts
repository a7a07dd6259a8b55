import { globSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Page } from '@playwright/test';
import type { PageEntry } from '#core/page/pages';
import { violationsOf } from '../support/axe';
import { openFor } from '../support/open-for';
import { expect, test } from '../support/test';

const USERS = { trainer: 'owner@northside.example', client: 'dana@northside.example' };

test.use({ viewport: { width: 320, height: 640 } });

/** What is wrong with the screen as it stands. */
async function flawsOf(page: Page): Promise<string[]> {
  const text = await page.locator('ion-app').innerText();
  const words = text.match(/.*\b(undefined|NaN|Infinity|Invalid Date|\[object)\b.*/g) ?? [];
  const tooWide = await page.locator('ion-content:visible').evaluateAll((contents) =>
    contents.flatMap((content) => {
      const { scrollWidth, clientWidth } = content.shadowRoot!.querySelector('.inner-scroll')!;
      return scrollWidth > clientWidth + 1 ? [`${scrollWidth} px wide`] : [];
    }),
  );
  const serious = (await violationsOf(page))
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.slice(0, 2).map(({ html }) => `${id}: ${html.slice(0, 160)}`));
  return [...words, ...tooWide, ...serious];
}

type Entry = Pick<PageEntry, 'audience' | 'needs' | 'needsClient'>;

// The tables of these rooms import components, which only a browser can load.
const files = globSync('src/app/*/routes.ts').filter((file) => !/shell|sign-in|dashboard/.test(file));
const tables: { routes: Record<string, Entry> }[] = await Promise.all(files.map((file) => import(resolve(file))));
const pages: [string, Entry][] = [
  ...tables.flatMap(({ routes }) => Object.entries(routes)),
  ['/tabs/dashboard', { audience: 'both' }],
  ['/tabs/dashboard/upcoming', { audience: 'trainer' }],
  ['/tabs/dashboard/past', { audience: 'trainer' }],
  ['/tabs/dashboard/summary', { audience: 'trainer' }],
  ['/tabs/dashboard/reminders', { audience: 'trainer' }],
  ['/dashboard-reminder', { audience: 'trainer' }],
  ['/authentication-login', { audience: 'guest' }],
  ['/authentication-register', { audience: 'guest' }],
  ['/authentication-password-reset', { audience: 'guest' }],
  ['/trainer-info-confirm', { audience: 'guest' }],
  ['/change-password', { audience: 'both' }],
];

// Pages that need a record from the page before are opened by their rooms' journeys.
for (const [path, { audience, needsClient }] of pages.filter(([path, { needs }]) => !needs && !path.includes(':'))) {
  for (const mode of audience === 'both' ? (['trainer', 'client'] as const) : [audience]) {
    test(`${path} is sound on a small phone, for a ${mode}`, async ({ app, page, demo }) => {
      test.slow();
      if (mode === 'trainer' || mode === 'client') await app.signIn(USERS[mode]);
      if (needsClient || path.startsWith('/clients-')) await openFor(page, demo.sample.dana, path);
      else await app.open(path);
      await page.waitForLoadState('networkidle');
      await expect(page.locator('ion-content:visible').first()).toBeVisible();
      await expect(page.locator('app-placeholder:visible')).toHaveCount(0);
      await expect.poll(() => flawsOf(page), { timeout: 20_000 }).toEqual([]);
    });
  }
}
