import type { Page } from '@playwright/test';
import type { ClientRecord } from '../../demo/records/people';
import { openWith } from './open-with';

/** Starts the app, makes this client the managed one, and opens one of the client's pages. */
export async function openFor(page: Page, client: ClientRecord, path: string): Promise<void> {
  await page.goto('/tabs/dashboard');
  await page.locator('ion-tab-bar').waitFor();
  await page.evaluate((record) => {
    window.testDoor.state.clientsState.management.record.hold(record as never);
  }, client);
  await openWith(page, path, {});
}
