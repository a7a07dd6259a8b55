import type { Page } from '@playwright/test';

interface Root {
  readonly userService: { readonly navParams: { open(path: string, record: object): Promise<boolean> } };
}

/** Goes to a page of the running app as another page does that hands it a record. */
export async function openWith(page: Page, path: string, state: object): Promise<void> {
  await page.evaluate(
    (target) => {
      const { ng } = window as unknown as { ng: { getComponent(root: Element): Root } };
      const { userService } = ng.getComponent(document.querySelector('app-root')!);
      // Held by the window, or the browser may collect the promise while the test still waits for it.
      return Object.assign(window, { opening: userService.navParams.open(target.path, target.state) }).opening;
    },
    { path, state },
  );
}
