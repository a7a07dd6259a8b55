import type { Page } from '@playwright/test';

// What nearly every screen has.
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const dialog = (page: Page) => page.locator('ion-modal').last();
export const notice = (page: Page) => page.locator('#korvane-notice');
