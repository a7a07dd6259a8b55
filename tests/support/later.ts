import type { Page } from '@playwright/test';
import type { Demo } from '../../demo/start';

/** The phone is taken up again at this time, such as "2026-03-03 08:00", with the same page open. */
export async function laterOn(page: Page, demo: Demo, time: string): Promise<void> {
  demo.clock.set(time);
  await page.clock.setFixedTime(new Date(time));
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
}
