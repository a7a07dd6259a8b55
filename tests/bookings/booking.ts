import type { Page } from '@playwright/test';
import { addMethod, CARD } from '../../demo/sample/payment-methods';
import { recordsOf } from '../../demo/records/db';
import type { Demo } from '../../demo/start';
import type { App } from '../support/app';
import { button } from '../support/parts';
import { expect } from '../support/test';

/** A Monday. */
export const NOW = '2026-03-02 09:00';

export const row = (page: Page, name: string) => page.locator('app-event-item-component:visible', { hasText: name });
export const radio = (page: Page, name: string | RegExp) => page.getByRole('radio', { name });

export const paymentsOf = (demo: Demo, { id }: { id: string }) =>
  demo.db.payments.where({ client_id: id }).map(({ amount, type }) => `${amount} ${type}`);
export const bookingsOf = (demo: Demo, { id }: { id: string }) =>
  demo.db.event_clients.where({ client_id: id, booked_by_client: 1 });

/** Eli holds nothing and has paid nothing. */
export function giveEliACard(demo: Demo): void {
  addMethod(recordsOf(demo.db, demo.sample.northside.id), demo.sample.eli.id, 'Eli Marsh', {
    ...CARD,
    gateway: 'stripe',
  });
}

/** Taps a class in the week or month view of its day. */
export async function tapClass(app: App, who: string, event: { date: string; description: string }): Promise<void> {
  await app.signIn(`${who}@northside.example`);
  await tapClassAnew(app, event);
}

/** The same after a restart of the app, with what the device has stored. */
export async function tapClassAnew(app: App, event: { date: string; description: string }): Promise<void> {
  await app.open('/tabs/bookings/classes');
  await tapInMonth(app.page, event);
}

export async function tapInMonth(page: Page, event: { date: string; description: string }): Promise<void> {
  await page.getByRole('tab', { name: 'Month' }).click();
  await page
    .locator('app-month-grid')
    .getByRole('button', { name: `${Number(event.date.slice(8, 10))}`, exact: true })
    .first()
    .click();
  await row(page, event.description).first().locator('time').click();
}

export async function answerTo(page: Page, text: string, choice = 'Yes'): Promise<void> {
  const alert = page.locator('ion-alert', { hasText: text });
  await alert.getByRole('button', { name: choice, exact: true }).click();
  await expect(alert).toHaveCount(0);
}

/** Taps the button that leads to PayPal's window, and gives that window. */
export const toPaypal = (page: Page, name: string) => openPaypal(page, () => button(page, name).click());

/** After requests to the server, the browser opens PayPal's window only with another tap, on "Open". */
export async function openPaypal(page: Page, act: () => Promise<void>): Promise<Page> {
  const opened = page.waitForEvent('popup');
  await act();
  const open = button(page, 'Open');
  await Promise.race([opened, open.waitFor()]);
  if (await open.isVisible()) await open.click();
  const popup = await opened;
  await button(popup, 'Cancel').waitFor();
  return popup;
}

/** Eli's unanswered forms would open over the booking after a few seconds. */
export function turnFormsOff(demo: Demo): void {
  for (const form of demo.db.forms.all()) Object.assign(form, { enable_new_members: 0, enable_existing_members: 0 });
}
