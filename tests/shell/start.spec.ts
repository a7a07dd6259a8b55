import { globSync, readFileSync, statSync } from 'node:fs';
import { basename } from 'node:path';
import { expect, test } from '../support/test';

for (const dist of ['dist-dev', 'dist']) {
  test.describe(`the build in ${dist}`, () => {
    test.use({ dist });

    test('starts on the sign-in page', async ({ app, page }) => {
      await app.open('/');
      await expect(page).toHaveURL('/authentication-login');
      await expect(page.getByLabel('Email')).toBeVisible();
    });
  });
}

test('opens the sign-in page at an unknown address', async ({ app, page }) => {
  await app.open('/no/such/page');
  await expect(page).toHaveURL('/authentication-login');
});

test('loads its brand again when the network returns, and only until it succeeds', async ({ app, page, demo }) => {
  demo.db.brands.find({ name: 'pellard' })!.name = 'quenby';
  demo.on('load_branding_data', { fail: 500, times: 1 });
  // Code that still loads would fail in a browser that is really offline.
  const reconnect = () => page.evaluate(() => dispatchEvent(new Event('online')));
  const button = page.getByRole('button', { name: 'Sign in' });

  await app.open('/');
  await expect(button).toBeVisible();
  await reconnect();
  await expect(page.locator('body')).toHaveCSS('--brand-color', '#0f6f5c');
  await reconnect();
  await button.click();
  expect(demo.requests.map(({ action }) => action)).toEqual(['load_branding_data', 'load_branding_data']);
});

test.describe('the words of the sign-in page can be read where the brand', () => {
  const dark = { css_template: 'dark', signin_background_color: '#12161f', signin_fonts_color: '#ffd166' };
  for (const [name, look] of [
    ['is pale', { main_color: '#ffd54a' }],
    ['is dark', { main_color: '#12161f', ...dark }],
  ] as const) {
    test(name, async ({ app, page, demo }) => {
      Object.assign(demo.db.brands.find({ name: 'pellard' })!, { name: 'quenby', ...look });
      await app.open('/');
      await expect(page.locator('body')).toHaveCSS('--brand-color', look.main_color);
      for (const label of ['Sign in', 'Sign up']) {
        const button = page.getByRole('button', { name: label });
        await expect.poll(() => button.evaluate(contrast), label).toBeGreaterThan(4.5);
      }
    });
  }
});

/** The contrast between the text of a button and its background. Runs in the page. */
function contrast(button: Element): number {
  const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
  const light = (colours: readonly string[]) => {
    for (const colour of colours) {
      context.fillStyle = colour;
      context.fillRect(0, 0, 1, 1);
    }
    const [red = 0, green = 0, blue = 0] = [...context.getImageData(0, 0, 1, 1).data].map(
      (value) => (value / 255) ** 2.2,
    );
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05;
  };
  const { color, backgroundColor } = getComputedStyle(button);
  const ground = getComputedStyle(document.querySelector('app-brand-frame ion-content')!).getPropertyValue(
    '--background',
  );
  const [one, other] = [light([color]), light([ground, backgroundColor])];
  return Math.max(one, other) / Math.min(one, other);
}

test.describe('the production build', () => {
  test.use({ dist: 'dist' });

  test('shows the sign-in page without the code of the dashboard or of tests', async ({ app, page }) => {
    const scripts: Promise<string>[] = [];
    page.on('response', (response) => response.url().endsWith('.js') && scripts.push(response.text()));
    await app.open('/');
    await expect(page.getByLabel('Email')).toBeVisible();
    const code = (await Promise.all(scripts)).join();
    expect(['app-authentication-login', 'app-dashboard', 'testDoor'].filter((name) => code.includes(name))).toEqual([
      'app-authentication-login',
    ]);
  });

  test('keeps the code that pages share in one file, since every further one would delay the start', () => {
    const files = globSync('dist/*.js');
    const [shared = ''] = files
      .filter((file) => !basename(file).startsWith('main-'))
      .sort((one, other) => statSync(other).size - statSync(one).size);
    const imports = [...readFileSync(shared, 'utf8').matchAll(/\bfrom\s*["']\.\/([^"']+)/g)].map(([, file]) => file);
    expect(imports).toEqual([expect.stringMatching(/^main-/)]);
  });
});
