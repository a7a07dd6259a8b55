import { expect, test } from './support/test';

for (const dist of ['dist-dev', 'dist']) {
  test.describe(dist, () => {
    test.use({ dist });

    test('opens on the sign-in page', async ({ app, page }) => {
      await app.open('/');
      await expect(page.getByText('Notes')).toBeVisible();
    });
  });
}
