import type { Page } from '@playwright/test';
import type {} from '#shell/test-door';
import { expectOnePage } from './parts';

/** Goes to a page of the running app as another page does that hands it a record. */
export async function openWith(page: Page, path: string, record: object): Promise<void> {
  // Polled, not awaited: under load Chromium garbage-collects a promise that only the test is waiting for.
  const navigation = await page.evaluateHandle(
    ([path, record]) => {
      const progress = { isDone: false };
      void window.testDoor.navParams.open(path as never, record as never).then(() => (progress.isDone = true));
      return progress;
    },
    [path, record] as const,
  );
  await page.waitForFunction(({ isDone }) => isDone, navigation);
  // The router is done before Ionic has hidden the page that was left.
  await expectOnePage(page);
}
