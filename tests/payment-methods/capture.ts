import type { Page } from '@playwright/test';
import { button, dialog } from '../support/parts';

/** By the beginning of a field's label. */
export async function fill(page: Page, values: Readonly<Record<string, string>>): Promise<void> {
  for (const [label, value] of Object.entries(values)) {
    const fields = dialog(page).locator('input:visible');
    const box = fields.and(page.locator(`[aria-label="${label}"]`));
    const field = dialog(page)
      .locator('app-field:visible', { hasText: new RegExp(`^\\s*${label}`) })
      .locator('input');
    await box.or(field).first().waitFor();
    await ((await box.count()) ? box : field).fill(value);
  }
}

/** Into the field of Stripe's stand-in. */
export const typeCard = (page: Page, number: string) =>
  fill(page, { 'Card number': number, Expiry: '12/59', CVC: '123' });

export const save = (page: Page) => dialog(page).getByRole('button', { name: 'Save', exact: true }).click();

/** The signed-in client sets out to pay 7, up to where a missing method is asked for. */
export async function pay(page: Page): Promise<void> {
  await page.goto('/client-finances-paynow');
  await button(page, '7').click();
  await button(page, 'Pay').click();
}

/** Whatever the device keeps or shows: storage, cookies, the address and the page itself. */
export async function traces(page: Page): Promise<string> {
  const stored = await page.context().storageState({ indexedDB: true });
  const rest = await page.evaluate(() => [
    Object.entries(sessionStorage),
    history.state as unknown,
    document.body.innerHTML,
  ]);
  return JSON.stringify([stored, rest, page.url()]);
}
