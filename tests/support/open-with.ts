import type { Page } from '@playwright/test';
import type {} from '#shell/test-door';
import { shownPage } from './parts';

/** Goes to a page of the running app as another page does that hands it a record. */
export async function openWith(page: Page, path: string, record: object): Promise<void> {
  const [left, address] = [await shownPage(page), page.url()];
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
  // The router is done before Ionic has hidden the page that was left. It may also have led back to that page.
  await page.waitForFunction(([left, address]) => location.href === address || !left.checkVisibility(), [
    left,
    address,
  ] as const);
}
