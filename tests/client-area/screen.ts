import type { Locator, Page } from '@playwright/test';
import { expect } from '../support/test';

export const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/** Also waits for the tap shield: Playwright retries a blocked click by scrolling, which would swipe the tabs. */
export async function dialogsOpen(page: Page, count: number): Promise<void> {
  await expect(page.locator('ion-modal')).toHaveCount(count);
  await expect(page.locator('body > div[style*="z-index"]')).toHaveCount(0);
}

/** Drags the last handle of a list above its first. */
export async function dragLastToTop(list: Locator): Promise<void> {
  const [handles, { mouse }] = [list.locator('ion-reorder'), list.page()];
  await handles.last().hover();
  const [from, to] = [(await handles.last().boundingBox())!, (await handles.first().boundingBox())!];
  await mouse.down();
  await mouse.move(from.x + 10, from.y - 20, { steps: 4 });
  await mouse.move(from.x + 10, to.y, { steps: 8 });
  await mouse.up();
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
