import { expect, test } from './support/test';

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

test('starts anew at an address that leads nowhere', async ({ app, page }) => {
  await app.open('/no/such/page');
  await expect(page).toHaveURL('/authentication-login');
});

test('takes on the look of its brand when the network returns, and asks no more', async ({ app, page, demo }) => {
  demo.db.brands.find({ name: 'pellard' })!.name = 'quenby';
  demo.on('load_branding_data', { fail: 500, times: 1 });
  const reconnect = async () => {
    await page.context().setOffline(true);
    await page.context().setOffline(false);
  };
  const button = page.getByRole('button', { name: 'Sign in' });

  await app.open('/');
  await expect(button).toBeVisible();
  await reconnect();
  await expect(page.locator('body')).toHaveCSS('--brand-color', '#0f6f5c');
  await reconnect();
  await button.click();
  expect(demo.requests.map(({ action }) => action)).toEqual(['load_branding_data', 'load_branding_data']);
});
