import type { Page } from '@playwright/test';
import type { ClientRecord } from '../../demo/records/people';
import { openWith } from './open-with';

interface Root {
  readonly userService: { readonly state: { clientsState: { management: { currentItem: object } } } };
}

/** Starts the app, makes this client the managed one, and opens one of the client's pages. */
export async function openFor(page: Page, client: ClientRecord, path: string): Promise<void> {
  await page.goto('/tabs/dashboard');
  await page.locator('ion-tab-bar').waitFor();
  await page.evaluate((record) => {
    const { ng } = window as unknown as { ng: { getComponent(root: Element): Root } };
    ng.getComponent(document.querySelector('app-root')!).userService.state.clientsState.management.currentItem = record;
  }, client);
  await openWith(page, path, {});
}
