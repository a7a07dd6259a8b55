import type { Page } from '@playwright/test';
import { openWith } from './open-with';

/** Starts the app, makes this client the managed one, as a tap in the list of clients does, and opens one of the client's pages. */
export async function openFor(page: Page, { id }: { readonly id: string }, path: string): Promise<void> {
  await page.goto('/tabs/dashboard');
  await page.locator('ion-tab-bar').waitFor();
  await page.evaluate(async (id) => {
    const clientService = await window.testDoor.clientService();
    clientService.refreshCurrentClientManage(await clientService.read({ id } as never));
  }, id);
  await openWith(page, path, {});
}
