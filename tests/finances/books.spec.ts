/*
 * Compares the places where money is shown: statement, client balances, dashboard and card
 * payments. The tests change amounts through the page's forms and then look at views that were
 * open before, which must show the new figures. Helpers shared with the payments tests open a
 * client's history, pick an action for a row or start a payment, and refund builds on them. Some
 * answers are lost or reshaped on the way, to see that the page copes.
 */
import type { Page } from '@playwright/test';
import { balanceOf } from '../../demo/rules/payments/money';
import { choose, openHistory, rows, startPayment } from '../payments/statement';
import { answer, button, dialog, notice, tapBack } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';

const nameOf = ({ first, last }: { first: string; last: string }) => `${first} ${last}`;
/**
 * Takes whole cents: 6127 becomes $61.27 and 123450 becomes $1,234.50, where the minimum of two
 * digits keeps the last zero.
 */
const price = (cents: number) => `$${(cents / 100).toLocaleString('en-US', { minimumFractionDigits: 2 })}`;
/**
 * Ionic can keep earlier pages in the document, so more than one bar may hold such a tab; the last
 * visible one is taken.
 */
const tab = (page: Page, name: string) => page.locator('ion-segment-button:visible', { hasText: name }).last();

async function refund(page: Page, row: string, amount: string) {
  await choose(page, row, 'Refund');
  const form = page.locator('app-refund-modal');
  await form.getByRole('textbox', { name: /^Amount/ }).fill(amount);
  await form.getByRole('button', { name: 'Refund' }).click();
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('statement, balances and dashboard agree after a charge, a payment and a refund', async ({ page, demo }) => {
  const { cardPayer, northside } = demo.sample;
  const clients = demo.db.clients.where({ business_id: northside.id });
  // Clients in credit count as zero, so they do not lower what the others owe. The sum is taken
  // before the test changes anything.
  const owed = clients.reduce((sum, { id }) => sum + Math.max(0, balanceOf(demo.db, id)), 0);
  const outstanding = page.getByRole('button', { name: /Outstanding/ });
  const balance = page.locator('app-balance-item-component', { hasText: nameOf(cardPayer) });
  const summary = page.locator('app-statement-summary');
  await page.goto('/tabs/dashboard/summary');
  await expect(outstanding).toContainText(price(owed));
  await outstanding.click();
  await balance.getByRole('button').first().click();

  await button(page, 'New transaction').click();
  await tab(page, 'New charge').click();
  await page.getByLabel('Charge amount').fill('0.30');
  await button(page, 'Save').click();
  await expect(summary).toContainText('$70.30Amount due');
  await expect(page.locator('app-add-payment-modal')).toHaveCount(0);
  await button(page, 'New transaction').click();
  await page.getByLabel('Payment amount').fill('10.10');
  await button(page, 'Save').click();
  await answer(page, 'Yes');
  await refund(page, 'Deposit', '1.07');
  // The client owed $70.00 at first, and 70.00 + 0.30 - 10.10 + 1.07 = 61.27. A refund raises the
  // debt because it lowers what was paid: 170.00 + 10.10 - 1.07 = 179.03.
  await expect(summary).toHaveText(/\$240.30.*\$179.03.*\$61.27\s*Amount due/);

  await expect(page.locator('ion-modal')).toHaveCount(1);
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(balance).toContainText('-$61.27');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await tapBack(page);
  // The debt has gone from 70.00 to 61.27, so the total must fall by 873 cents.
  await expect(outstanding).toContainText(price(owed - 873));
});

test("a refund in the statement shows among the client's card payments", async ({ page, demo }) => {
  const atGateway = page.locator('app-clients-past-card-payments-component');
  async function openCardPayments() {
    await tab(page, 'Stripe').click();
    await page.getByRole('tab', { name: 'Payments', exact: true }).click();
  }
  await openProfile(page, nameOf(demo.sample.cardPayer));
  await button(page, 'Finances').click();
  await openCardPayments();
  // The list is loaded once before the refund, so the last check fails if the page keeps showing
  // that first copy.
  await expect(atGateway).toContainText('Deposit');
  await tab(page, 'Transactions').click();
  await expect(atGateway).toBeHidden();
  await refund(page, 'Deposit', '20');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await openCardPayments();
  await expect(atGateway).toContainText('(refunded $20.00)');
});

test('two taps within one frame record one payment', async ({ page, demo }) => {
  await startPayment(page, 'Ana Costa', '5.55');
  await expect(page.getByLabel('Payment type').locator('option:checked')).toHaveText('Cash');
  // Both clicks run in one call inside the page, which cannot redraw or disable the button between
  // them. Two ordinary Playwright clicks would leave time for that.
  await button(page, 'Save').evaluate((save: HTMLElement) => [save.click(), save.click()]);
  await expect(rows(page).first()).toContainText('+ $5.55');
  expect(demo.db.payments.where({ amount: '5.55' })).toHaveLength(1);
});

test('leaving a refund whose answer was lost shows the statement, not the old menu', async ({ page, demo }) => {
  await openHistory(page, nameOf(demo.sample.cardPayer));
  demo.on('payment_refund', { lose: true, times: 1 });
  await refund(page, 'Deposit', '20');
  await expect(notice(page)).toBeVisible();
  // The refund went through and only its answer was lost, so going back has to show the statement
  // with the refund in it.
  await page.locator('app-refund-modal').getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('app-menu')).toHaveCount(0);
  await expect(rows(page).filter({ hasText: 'Deposit' })).toContainText('(refunded $20.00)');
});

test('balances, transactions and a payment are also read when they come unwrapped', async ({ page, demo }) => {
  for (const name of ['balances', 'transactions', 'payment']) {
    await page.route(`**/${name}/`, async (route) => {
      const json = (await (await route.fetch()).json()) as { result: Record<string, Record<string, unknown>> };
      // The server nests the value twice, as in result.balances.balances, and the route removes
      // one level. Without this check the test would prove nothing if the nesting were already
      // gone.
      expect(json.result[name]).toHaveProperty(name);
      await route.fulfill({ json: { ...json, result: json.result[name] } });
    });
  }
  await openHistory(page, nameOf(demo.sample.cardPayer));
  await choose(page, 'Deposit', 'Edit');
  await expect(page.getByLabel('Payment notes')).toHaveValue('Deposit');
  // A list behind the dialog may still be loading.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});
