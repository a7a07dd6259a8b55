import type { Page } from '@playwright/test';
import type { Demo } from '../../demo/start';
import type { App } from '../support/app';
import { openFor } from '../support/open-for';
import { button } from '../support/parts';

/** As the owner of the client's business. */
export async function openGateway(
  { app, demo, page }: { app: App; demo: Demo; page: Page },
  email: string,
  gateway: string,
) {
  const client = demo.db.clients.find({ email: `${email}.example` })!;
  await app.signIn(`${email.replace(/\w+/, 'owner')}.example`);
  await openFor(page, client, `/clients-payments/${gateway}`);
  return { client_id: client.id };
}

export const press = (page: Page, name: string) =>
  button(page, name).and(page.locator(':not([inert] *)')).last().click();

export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

export async function yes(page: Page): Promise<void> {
  await page.locator('ion-alert').getByRole('button', { name: 'Yes' }).click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
}
