/*
 * Sign-in addresses and helpers for the settings tests, which find switches and rows by role and
 * accessible name.
 */
import type { Page } from '@playwright/test';

export const OWNER = 'owner@northside.example';
export const DANA = 'dana@northside.example';

export const toggle = (page: Page, name: string | RegExp) => page.getByRole('switch', { name, exact: true });
export const row = (page: Page, name: string) => page.getByRole('button', { name }).first();
/**
 * Unlike the two locators above, this clicks at once, so the caller must await it.
 */
export const tab = (page: Page, name: string) =>
  page
    .locator('ion-segment-button:visible', { hasText: name })
    .first()
    .click({ position: { x: 12, y: 12 } });
