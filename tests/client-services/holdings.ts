import type { Locator, Page } from '@playwright/test';
import type { ClientRecord } from '../../demo/records/people';
import { openFor } from '../support/open-for';
import { expectOnePage, tap } from '../support/parts';

export const openTab = (page: Page, client: ClientRecord, tab: string) =>
  openFor(page, client, `/clients-services/${tab}`);

export const card = (page: Page, text: string) =>
  page
    .locator(':is(app-package-client-item, app-membership-client-item, app-product-client-item):not([inert] *)')
    .filter({ hasText: text });

export async function showList(page: Page, name: string): Promise<void> {
  // The page that is left may have a list of the same name.
  await expectOnePage(page);
  await page.locator('app-tab-strip:visible').getByText(name, { exact: true }).click();
}

export async function choose(held: Locator, action: string): Promise<void> {
  await held.locator('button.body').click();
  await tap(held.page(), action);
}

export const period = (page: Page, index: number) => page.locator('app-period-rows').getByRole('group').nth(index);
export const press = (page: Page, index: number, name: string) =>
  period(page, index).getByRole('button', { name, exact: true }).click();
