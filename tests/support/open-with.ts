import type { Page } from '@playwright/test';
import type { UserService } from '#session/data/user.service';

/** Goes to a page of the running app as another page does that hands it a record. */
export async function openWith(page: Page, path: string, state: object): Promise<void> {
  await page.evaluate(
    async (target) => {
      const { ng } = window as unknown as { ng: { getComponent(root: Element): { userService: UserService } } };
      const { userService } = ng.getComponent(document.querySelector('app-root')!);
      userService['navParams'].state = target.state as never;
      await userService['navigation'].navigateForward(target.path);
    },
    { path, state },
  );
}
