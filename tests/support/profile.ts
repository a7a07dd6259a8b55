import type { Page } from '@playwright/test';
import { button } from './parts';

/** Opens a client's profile from the client list, as a trainer does. */
export async function openProfile(page: Page, name: string): Promise<void> {
  await page.goto('/clients-list');
  await page.getByPlaceholder('Search client').fill(name);
  await page.locator('app-clients-list').getByText(name).first().click();
  await button(page, 'Info').waitFor();
}
