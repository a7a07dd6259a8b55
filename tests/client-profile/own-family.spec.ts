import { Client } from '#core/models/clients/client';
import { button, typePassword } from '../support/parts';
import { expect, test } from '../support/test';

test("the accounts in the settings menu are not shown as the client's family", async ({ app, page, demo }) => {
  await app.open('/');
  await typePassword(page, 'family@northside.example');
  await page.getByRole('button', { name: 'Ana Costa' }).click();
  await expect(page).toHaveURL(/tabs/);
  await app.open('/setting-menu');
  await page.waitForLoadState('networkidle');
  demo.on(Client.GET_FAMILY_ACCOUNTS_REQUEST, { refuse: 'Not now', times: 1 });
  await button(page, 'Family Account').click();
  const members = page.locator('app-family-list app-list-row');
  await expect(button(page, 'Try again')).toBeVisible();
  await expect(members).toHaveCount(0);
  await button(page, 'Try again').click();
  await expect(members).toHaveText([/Lia Costa/, /Teo Costa/]);
});
