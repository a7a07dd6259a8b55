import type { Page } from '@playwright/test';
import { expect } from '../support/test';

export const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/** Waits until so many dialogs are open, and taps count again after one has closed. */
export async function dialogsOpen(page: Page, count: number): Promise<void> {
  await expect(page.locator('ion-modal')).toHaveCount(count);
  await page.waitForTimeout(350);
}

export async function choose(page: Page, entry: string): Promise<void> {
  await page.locator('app-menu').getByText(entry, { exact: true }).click();
  await expect(page.locator('app-menu')).toHaveCount(0);
}

export async function sign(page: Page): Promise<void> {
  const pad = page.getByRole('img', { name: 'Sign here' });
  await pad.hover({ position: { x: 40, y: 60 } });
  await page.mouse.down();
  await pad.hover({ position: { x: 200, y: 120 } });
  await page.mouse.up();
}
