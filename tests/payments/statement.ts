import type { Page } from '@playwright/test';
import { button, dialog } from '../support/parts';

export const rows = (page: Page) => page.locator('app-transaction-item-component');

export async function choose(page: Page, text: string, entry: string) {
  await rows(page).filter({ hasText: text }).getByRole('button').first().click();
  await page.locator('app-menu').getByRole('button', { name: entry }).click();
}

export async function openHistory(page: Page, name: string) {
  await page.goto('/finances/balances');
  await page.getByRole('searchbox').fill(name);
  await page.locator('app-balance-item-component', { hasText: name }).getByRole('button').first().click();
  await dialog(page).locator('app-statement-summary').waitFor();
}

export async function startPayment(page: Page, name: string, amount: string) {
  await openHistory(page, name);
  await button(page, 'New transaction').click();
  await page.getByLabel('Payment amount').fill(amount);
}
