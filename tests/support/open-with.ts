import { expect, type Page } from '@playwright/test';

interface Root {
  readonly userService: { readonly navParams: { open(path: string, record: object): Promise<boolean> } };
}

/** Goes to a page of the running app as another page does that hands it a record. */
export async function openWith(page: Page, path: string, state: object): Promise<void> {
  // Polled, not awaited: under load Chromium garbage-collects a promise that only the test is waiting for.
  const navigation = await page.evaluateHandle(
    (target) => {
      const { ng } = window as unknown as { ng: { getComponent(root: Element): Root } };
      const { userService } = ng.getComponent(document.querySelector('app-root')!);
      const progress = { isDone: false };
      void userService.navParams.open(target.path, target.state).then(() => (progress.isDone = true));
      return progress;
    },
    { path, state },
  );
  await page.waitForFunction(({ isDone }) => isDone, navigation);
  // The router is done before Ionic has hidden the page that was left.
  await expect(page.locator('ion-app > ion-router-outlet > .ion-page:not(.ion-page-hidden)')).toHaveCount(1);
}
