import { laterOn } from '../support/later';
import { answer, button, dialog, notice, openedPdf } from '../support/parts';
import { expect, test } from '../support/test';
import { choose, openHistory, rows, startPayment } from './statement';

const nameOf = ({ first, last }: { first: string; last: string }) => `${first} ${last}`;

test.describe('as the owner', () => {
  test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

  test('a stored card is charged after a question, and a declined one records nothing', async ({ page, demo }) => {
    const { id: client_id } = demo.sample.cardPayer;
    const card = demo.db.payment_methods.find({ client_id })!;
    const taken = () => demo.db.payments.where({ client_id, amount: '12.34', type: 'stripe' });
    card.last_digits = '0002';
    await startPayment(page, nameOf(demo.sample.cardPayer), '12.34');
    await expect(page.getByLabel('Payment type')).toBeDisabled();
    await button(page, 'Save').click();
    await expect(page.locator('ion-alert')).toContainText('This will take a payment of $12.34');
    await answer(page, 'Yes');
    await expect(notice(page)).toContainText('Your card was declined.');
    expect(taken()).toHaveLength(0);

    card.last_digits = '4242';
    await button(page, 'Save').click();
    await answer(page, 'Yes');
    await expect(rows(page).first()).toContainText('+ $12.34');
    await expect(page.locator('app-statement-summary')).toContainText('$57.66Amount due');
    expect(taken()).toHaveLength(1);
    await dialog(page).getByRole('button', { name: 'Back' }).click();
    await expect(page.locator('app-balance-item-component').first()).toContainText('-$57.66');
  });

  test('nobody is preselected, the client follows to the charge tab, and a lost answer asks before a second try', async ({
    page,
    demo,
  }) => {
    await page.goto('/finances/transactions');
    await button(page, 'New transaction').click();
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('Please choose received from!');
    await dialog(page)
      .getByRole('button', { name: /^Client/ })
      .click();
    await page.locator('app-client-single-selection-component').getByText('Ana Costa').click();
    await expect(page.locator('app-client-single-selection-component')).toHaveCount(0);
    await page.locator('ion-segment-button', { hasText: 'New charge' }).click();
    await page.getByLabel('Charge amount').fill('19.99');
    demo.on('client_charge', { fail: 500, times: 1 });
    await button(page, 'Save').click();
    await expect.poll(() => demo.requests.some(({ action }) => action === 'client_charge')).toBe(true);
    await button(page, 'Save').click();
    await answer(page, 'Send again');
    await expect(rows(page).first()).toContainText('- $19.99');
    expect(demo.db.charges.where({ charge: '19.99' })).toMatchObject([{ client_id: demo.sample.ana.id }]);
  });

  test('what a colleague changes while a payment or charge is edited stays', async ({ page, demo }) => {
    const { db } = demo;
    const payment = db.payments.find({ notes: 'Home programme' })!;
    const { client_id } = payment;
    await openHistory(page, nameOf(db.clients.get(client_id)!));
    await choose(page, 'payment: Home programme', 'Edit');
    await expect(page.getByLabel('Payment notes')).toHaveValue(payment.notes);
    Object.assign(payment, { amount: '33.30', category_id: '' });
    await page.getByLabel('Payment notes').fill('By hand');
    await button(page, 'Save').click();
    await expect(rows(page).filter({ hasText: 'By hand' })).toContainText('+ $33.30');
    expect(payment.category_id).toBe('');

    const charge = db.charges.find({ client_id, description: 'Home programme' })!;
    await choose(page, 'Home programme', 'Edit');
    await expect(page.getByLabel('Charge notes')).toHaveValue(charge.description);
    Object.assign(charge, { charge: '44.40' });
    await page.getByLabel('Charge notes').fill('By mistake');
    await button(page, 'Save').click();
    await expect(rows(page).filter({ hasText: 'By mistake' })).toContainText('- $44.40');
  });

  test('a payment is refunded in part, and its receipt is mailed and downloaded', async ({ page, demo }) => {
    await openHistory(page, nameOf(demo.sample.cardPayer));
    await choose(page, 'Deposit', 'Refund');
    await dialog(page)
      .getByRole('textbox', { name: /^Amount/ })
      .fill('0.5');
    await page.locator('app-refund-modal').getByRole('button', { name: 'Refund' }).click();
    await expect(notice(page)).toContainText('cannot be less than $1 or more than $120');
    await dialog(page)
      .getByRole('textbox', { name: /^Amount/ })
      .fill('20');
    await page.locator('app-refund-modal').getByRole('button', { name: 'Refund' }).click();
    await expect(rows(page).filter({ hasText: 'Deposit' })).toContainText('(refunded $20.00)');
    expect(demo.db.payments.find({ notes: 'Deposit' })).toMatchObject({ amount: '100.00', refunded_amount: '20.00' });

    demo.on('email_receipt', { fail: 503, times: 1 });
    await choose(page, 'Deposit', 'Email receipt');
    await answer(page, 'Yes');
    await expect(notice(page)).toContainText('may have gone through');
    await choose(page, 'Deposit', 'Email receipt');
    await answer(page, 'Yes');
    await answer(page, 'Send again');
    await expect(page.locator('app-menu')).toHaveCount(0);
    expect(demo.db.mail_log.all().at(-1)).toMatchObject({ to: demo.sample.cardPayer.email, subject: 'Receipt' });

    expect(await openedPdf(page, () => choose(page, 'Deposit', 'Download receipt'))).toMatch(/^%PDF/);
  });

  test('a charge is edited and removed, and stays when that is refused', async ({ page, demo }) => {
    await openHistory(page, nameOf(demo.sample.cardPayer));
    await choose(page, 'Training weekend', 'Edit');
    await page.getByLabel('Charge amount').fill('170');
    await button(page, 'Save').click();
    await expect(page.locator('app-statement-summary')).toContainText('$0.00Balanced');

    demo.on('client_charge', { refuse: 'It is on an invoice', times: 1 });
    await choose(page, 'Training weekend', 'Remove');
    await answer(page, 'Yes');
    await expect(notice(page)).toContainText('It is on an invoice');
    await button(page, 'Remove').click();
    await answer(page, 'Yes');
    await expect(page.locator('app-statement-summary')).toContainText('$170.00In credit');
    await expect(rows(page).filter({ hasText: 'Training weekend' })).toHaveCount(0);

    // The editor would offer to remove it once more, or to save what is gone.
    await choose(page, 'Deposit', 'Edit');
    demo.on('delete', { lose: true, times: 1 });
    await button(page, 'Delete').click();
    await answer(page, 'Yes');
    await expect(notice(page)).toContainText('may have gone through');
    await expect(rows(page).filter({ hasText: 'Deposit' })).toHaveCount(0);
    await expect(page.locator('ion-modal')).toHaveCount(1);
  });
});

test.describe('shortly before midnight', () => {
  test.use({ now: '2026-03-31 23:50' });

  test('a card that is charged after midnight is charged on that day', async ({ app, page, demo }) => {
    await app.signIn('owner@northside.example');
    await startPayment(page, nameOf(demo.sample.cardPayer), '12.34');
    await expect(page.getByLabel('Payment date')).toHaveValue('2026-03-31');
    await page.getByLabel('Payment notes').fill('Late');
    await laterOn(page, demo, '2026-04-01 00:10');
    await expect(page.getByLabel('Payment date')).toHaveValue('2026-04-01');
    await button(page, 'Save').click();
    await answer(page, 'Yes');
    await expect(rows(page).filter({ hasText: 'Late' })).toContainText('$12.34');
    expect(demo.db.payments.find({ notes: 'Late' })).toMatchObject({ date: '2026-04-01 00:00:00', type: 'stripe' });
  });
});

test('in the USA only a verified bank account is offered', async ({ app, page }) => {
  await app.signIn('owner@lakeside.example');
  await startPayment(page, 'Vera Stone', '10');
  await expect(dialog(page)).toContainText('bank account in Stripe?');
  await button(page, 'Save').click();
  await expect(page.locator('ion-alert')).toContainText('Bank account payment confirmation');

  const lookUp = page.waitForResponse(/manage_stripe/);
  await startPayment(page, 'Una Price', '10');
  await lookUp;
  await button(page, 'Save').click();
  await expect(rows(page).first()).toContainText('Cash payment');
});

test('a receipt is refused without a session', async ({ request, demo }) => {
  const { id } = demo.db.payments.find({ notes: 'Deposit' })!;
  expect((await request.get(`/pts/payments/downloadreceiptpdf?payment_id=${id}&t=x`)).status()).toBe(403);
});

test('a stored GoCardless account is switched off and on, charged, and refunded in full', async ({
  app,
  page,
  demo,
}) => {
  await app.signIn('owner@westgate.example');
  await startPayment(page, 'Paige Adams', '33.30');
  await page.getByRole('switch', { name: /Make payment using Paige's stored/ }).click();
  await button(page, 'Save').click();
  await expect(notice(page)).toContainText('Please choose payment type!');
  await page.getByLabel('Payment type').selectOption('GoCardless');
  await expect(page.getByLabel('Payment type')).toBeDisabled();
  await button(page, 'Save').click();
  await expect(rows(page).first()).toContainText('+ £33.30');

  await page.goto('/finances/payments');
  await page.locator('app-payment-card', { hasText: '33.30' }).getByRole('button').click();
  await button(page, 'Refund').click();
  await answer(page, 'Yes');
  await expect(page.locator('app-payment-card').first()).toContainText('+£33.30 ( refunded £33.30 )');
  expect(demo.db.payments.where({ refunded_amount: '33.30' })).toMatchObject([{ type: 'gocardless', refunded: 1 }]);
});
