/*
 * Moves between the app's main pages and changes users for the journeys. signOut and openClient
 * begin with a main tab, so the tab bar has to be in view when they are called; goBack leads there
 * from deeper pages. switchUser builds on signOut and fillIn, and ends on the new user's
 * dashboard.
 */
import type { Page } from '@playwright/test';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { button, expectOnePage, tapBack } from '../support/parts';
import { expect } from '../support/test';

export async function openMainTab(page: Page, name: string): Promise<void> {
  await page.locator('ion-tab-button', { hasText: name }).click();
  // A list with one pattern demands a single main heading, so this waits until the former page is
  // gone.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText([new RegExp(name)]);
}

export async function fillIn(page: Page, values: Readonly<Record<string, string>>): Promise<void> {
  await expectOnePage(page);
  for (const [name, value] of Object.entries(values))
    await page.getByRole('textbox', { name, exact: true }).fill(value);
}

/** Closes pages, one after the other. */
export async function goBack(page: Page, count = 1): Promise<void> {
  await expect(page.locator('ion-modal')).toHaveCount(0);
  for (let left = count; left > 0; left--) await tapBack(page);
}

export async function signOut(page: Page): Promise<void> {
  await openMainTab(page, 'Dashboard');
  await button(page, 'Settings').click();
  await button(page, 'Sign Out').click();
  await button(page, 'OK').click();
}

/** On the same phone, so that whatever the last user left on it would show. */
export async function switchUser(page: Page, email: string): Promise<void> {
  await signOut(page);
  // Remembered accounts are offered first, where there are any.
  const another = button(page, 'Sign in with another account');
  // isVisible answers at once, without waiting, so one of the two buttons has to be on screen
  // before it is asked.
  await another.or(button(page, 'Sign in')).waitFor();
  if (await another.isVisible()) await another.click();
  await fillIn(page, { Email: email, Password: PASSWORD });
  await button(page, 'Sign in').click();
  await expect(page).toHaveURL(/tabs\/dashboard/);
}

export async function openClient(page: Page, name: string): Promise<void> {
  await openMainTab(page, 'Clients');
  await button(page, 'Client Management').click();
  await page.getByPlaceholder('Search client').fill(name);
  await page.locator('app-clients-list').getByText(name).first().click();
  await button(page, 'Info').waitFor();
}
