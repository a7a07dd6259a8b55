import { expect, type Page } from '@playwright/test';
import { button, dialog } from '../support/parts';
import { openProfile } from '../support/profile';

/** A button of the uppermost dialog. */
export const tap = (page: Page, name: string | RegExp) =>
  dialog(page).getByRole('button', { name, exact: true }).first().click();

/** Chooses an entry in the menu of the open preview. */
export async function choose(page: Page, entry: string): Promise<void> {
  await tap(page, 'More');
  await page.locator('app-menu').getByText(entry, { exact: true }).click();
}

export async function openTraining(page: Page, name: string, tab?: string): Promise<void> {
  await openProfile(page, name);
  await button(page, 'Training').click();
  if (tab) await openTab(page, tab);
}

export async function openTab(page: Page, tab: string): Promise<void> {
  await page.locator('app-clients-training ion-segment-button', { hasText: tab }).click();
  // Scrolling to a button would stop the slide half way.
  await expect(page.locator('app-clients-training app-slide:not([inert])').getByRole('tablist')).toBeInViewport({
    ratio: 1,
  });
  await expect(page.locator('app-clients-training app-slide').first()).not.toBeInViewport({ ratio: 0.01 });
}

/** The rows under the heading of a day, such as "02 Mar". */
export const rowsOn = (page: Page, day: string) =>
  page.locator(`app-slide:not([inert]) h2.day:has-text("${day}") + .card`);
