import type { Page } from '@playwright/test';
import { dialog } from '../support/parts';

type Forms = Record<string, (...args: unknown[]) => Promise<unknown>>;

interface TestWindow {
  readonly ng: { getInjector(root: Element): { get(token: unknown): Forms } };
  outcome: Promise<unknown>;
}

/** Calls an opener of `PaymentFormsService` in the running app, as a booking or a panel does. */
export async function begin(page: Page, opener: string, ...args: unknown[]): Promise<void> {
  if (page.url() === 'about:blank') await page.goto('/tabs');
  await page.locator('ion-tab-bar').waitFor();
  await page.evaluate(
    async (call) => {
      const app = window as unknown as TestWindow;
      // The service is loaded on first use, from a chunk that the main script names.
      const main = await (await fetch(document.querySelector<HTMLScriptElement>('script[src*=main]')!.src)).text();
      const [, chunk] = /PaymentFormsService \} = (?:await|yield) import\("\.(.+?)"\)/.exec(main)!;
      const { PaymentFormsService } = (await import(chunk!)) as Record<string, unknown>;
      const forms = app.ng.getInjector(document.querySelector('app-root')!).get(PaymentFormsService);
      app.outcome = forms[call.opener]!(...call.args);
    },
    { opener, args },
  );
}

export const outcome = (page: Page) => page.evaluate(() => (window as unknown as TestWindow).outcome);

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
