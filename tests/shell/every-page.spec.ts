import type { Page } from '@playwright/test';
import { MAY_OPEN } from '../../src/testing/who-may-open';
import { violationsOf } from '../support/axe';
import { expect, test } from '../support/test';
import { NOW, openPage, WAYS } from './ways-to-pages';

const USERS = { anybody: '', clients: 'dana@northside.example', trainers: 'owner@northside.example' };

test.use({ now: NOW, viewport: { width: 320, height: 640 } });

/** The controls whose middle belongs to something else, which would take their taps. */
const coveredOn = (page: Page) =>
  page.evaluate(() => {
    const kinds = 'button, a, input, select, textarea, ion-button, ion-toggle, ion-checkbox, ion-segment-button';
    // The hours of a day lie under its events, and a page under its dialog.
    const isOff =
      '[inert] *, [aria-hidden=true] *, :disabled, .button-disabled, [aria-disabled=true], .is-stale *, app-day-view button';
    return [...document.querySelectorAll<HTMLElement>(`ion-app :is(${kinds})`)].flatMap((control) => {
      if (control.matches(isOff) || !control.checkVisibility({ opacityProperty: true, visibilityProperty: true }))
        return [];
      control.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' });
      // Of a link over two lines, the first.
      const { x = 0, y = 0, width = 0, height = 0 } = control.getClientRects()[0] ?? {};
      const hit = document.elementFromPoint(x + width / 2, y + height / 2);
      const taker = hit?.closest(`label, ${kinds}`) ?? hit;
      const isOwn = !width || !height || control.contains(hit) || taker?.contains(control);
      return isOwn ? [] : [`${control.outerHTML.slice(0, 160)} lies under ${taker?.outerHTML.slice(0, 160)}`];
    });
  });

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
  return [...words, ...tooWide, ...serious, ...(await coveredOn(page))];
}

for (const [path, who] of MAY_OPEN) {
  // A host may go on to one of its children.
  const address = new RegExp(`^${path.replace(/:\w+/, '[^/]+')}(/|$)`);

  for (const [mode, email] of Object.entries(USERS).filter(([mode]) => who.includes(mode))) {
    test(`${path} is sound on a small phone, for ${mode}`, async ({ app, page, demo }) => {
      test.slow();
      const user = WAYS[path]?.as ?? email;
      if (user) await app.signIn(user);
      await openPage({ app, page, demo }, path);

      await expect(page).toHaveURL(({ pathname }) => address.test(pathname));
      await page.waitForLoadState('networkidle');
      await expect(page.locator('ion-content:visible').first()).toBeVisible();
      await expect(page.locator('app-placeholder:visible')).toHaveCount(0);
      await expect.poll(() => flawsOf(page), { timeout: 60_000 }).toEqual([]);
      // A page that lacks something may leave only after it has loaded.
      expect(new URL(page.url()).pathname).toMatch(address);
    });
  }
}
