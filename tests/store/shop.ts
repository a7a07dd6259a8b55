import type { Page } from '@playwright/test';
import type { Demo } from '../../demo/start';
import type { App } from '../support/app';
import { button } from '../support/parts';

export const card = (page: Page, name: string) => page.locator('app-store-card:visible', { hasText: name });
export const clientOf = (demo: Demo, email: string) => demo.db.clients.find({ email })!;

/** Taps through the rows of the menu and the categories, then "Buy" on the item's card. */
export async function browse(page: Page, rows: readonly string[], item: string): Promise<void> {
  for (const name of rows) await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
  await card(page, item).getByRole('button', { name: 'Buy' }).click();
  await page.locator('app-store-card:visible').first().waitFor({ state: 'hidden' });
}

export async function openItem(app: App, email: string, rows: readonly string[], item: string): Promise<void> {
  await app.signIn(email);
  await app.open('/tabs/stores');
  await app.page
    .getByText(/\d available/)
    .first()
    .waitFor();
  await browse(app.page, rows, item);
}

export async function applyCode(page: Page, code: string): Promise<void> {
  await page.getByLabel('Discount code').fill(code);
  await button(page, 'Apply discount').click();
}

export async function buyByCard(page: Page): Promise<void> {
  await button(page, 'Buy').click();
  await page.getByRole('button', { name: /^Pay with (Credit )?Card/ }).click();
}
