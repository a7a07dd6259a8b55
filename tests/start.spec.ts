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
