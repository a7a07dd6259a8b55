import type { Page } from '@playwright/test';
import { button } from '../support/parts';

export const field = (page: Page, label: string) =>
  page.locator('app-field:visible').filter({ has: page.locator('.label').getByText(label, { exact: true }) });
export const control = (page: Page, label: string) => field(page, label).locator('input, select, textarea');
export const toggle = (page: Page, name: string | RegExp) => page.getByRole('switch', { name });
export const row = (page: Page, text: string) => page.locator('app-list-row:visible').filter({ hasText: text });
export const save = (page: Page) => button(page, 'Save').last().click();

export async function enter(page: Page, values: Readonly<Record<string, string>>): Promise<void> {
  for (const [label, value] of Object.entries(values)) {
    await control(page, label).fill(value);
    await control(page, label).blur();
  }
}
