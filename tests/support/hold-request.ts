import type { Page } from '@playwright/test';

/** From now on, requests of this action reach the server only after `release`. */
export async function holdRequest(page: Page, action: string) {
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(`**/${action}/`, (route) => released.then(() => route.fallback()));
  return { release, sent: page.waitForRequest(`**/${action}/`) };
}
