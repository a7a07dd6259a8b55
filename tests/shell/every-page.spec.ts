import { globSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Page } from '@playwright/test';
import type { Audience, PageEntry } from '#core/page/pages';
import { violationsOf } from '../support/axe';
import { expect, test } from '../support/test';
import { NOW, openPage, WAYS } from './ways-to-pages';

const USERS: Partial<Record<Audience, string>> = {
  trainer: 'owner@northside.example',
  client: 'dana@northside.example',
};

test.use({ now: NOW, viewport: { width: 320, height: 640 } });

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

type Entry = Pick<PageEntry, 'audience' | 'isHost'>;

async function pagesOf(file: string): Promise<[string, Entry][]> {
  if (!/sign-in|dashboard/.test(file)) {
    const { routes } = (await import(resolve(file))) as { routes: Record<string, Entry> };
    return Object.entries(routes);
  }
  // These tables import components, which only a browser can load: they are read as text.
  const lines = [...readFileSync(file, 'utf8').matchAll(/'(\/[^']+)': (page|host)[^(]*\(\s*'(\w+)'/g)];
  if (!lines.length) throw new Error(`No routes found in ${file}`);
  return lines.map(([, path, kind, audience]) => [path!, { audience: audience as Audience, isHost: kind === 'host' }]);
}

const files = globSync('src/app/*/routes.ts').filter((file) => !file.includes('shell'));
const pages = (await Promise.all(files.sort().map(pagesOf))).flat();

for (const [path, { audience, isHost }] of pages) {
  // A host may go on to one of its children.
  const address = new RegExp(`^${path.replace(/:\w+/, '[^/]+')}${isHost ? '(/|$)' : '$'}`);

  for (const mode of audience === 'both' ? (['trainer', 'client'] as const) : [audience]) {
    test(`${path} is sound on a small phone, for a ${mode}`, async ({ app, page, demo }) => {
      test.slow();
      const user = WAYS[path]?.as ?? USERS[mode];
      if (user) await app.signIn(user);
      await openPage({ app, page, demo }, path);

      await expect(page).toHaveURL(({ pathname }) => address.test(pathname));
      await page.waitForLoadState('networkidle');
      await expect(page.locator('ion-content:visible').first()).toBeVisible();
      await expect(page.locator('app-placeholder:visible')).toHaveCount(0);
      await expect.poll(() => flawsOf(page), { timeout: 20_000 }).toEqual([]);
      // A page that lacks something may leave only after it has loaded.
      expect(new URL(page.url()).pathname).toMatch(address);
    });
  }
}
