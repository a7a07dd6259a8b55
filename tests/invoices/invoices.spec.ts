import type { Page } from '@playwright/test';
import { newPayment } from '../../demo/records/finances';
import { holdRequest } from '../support/hold-request';
import { openFor } from '../support/open-for';
import { openWith } from '../support/open-with';
import { answer, button, dialog, notice, openedPdf, tap } from '../support/parts';
import { expect, test } from '../support/test';

const rows = (page: Page) => page.locator('app-invoice-list app-list-row');
const lines = (page: Page) => page.locator('app-invoice-lines .line');
const saved = (page: Page) => page.locator('app-preview-invoice');
const yes = (page: Page) => page.locator('ion-alert').getByRole('button', { name: 'Yes' }).click();

async function act(page: Page, entry: string) {
  await button(page, 'Actions').click();
  await page.locator('app-menu').getByRole('button', { name: entry }).click();
}

async function open(page: Page, text: string) {
  await page.goto('/finances/invoices');
  await rows(page).filter({ hasText: text }).click();
  await saved(page).waitFor();
}

async function addCustom(page: Page, description: string, price: string) {
  await dialog(page).locator('ion-segment-button', { hasText: 'Other' }).click();
  await page.getByPlaceholder('Product/Item description').fill(description);
  // Typed behind what the last item may have left there.
  await page.getByLabel('Price').click();
  await page.keyboard.type(price);
  // On an iPhone a tap leaves the field only with the click itself.
  await dialog(page).getByRole('button', { name: 'Save', exact: true }).dispatchEvent('click');
  await expect(page.getByPlaceholder('Product/Item description')).toHaveValue('');
}

async function chooseClient(page: Page, name: string) {
  await dialog(page).getByRole('button', { name: /^To/ }).click();
  await dialog(page).getByRole('searchbox').fill(name);
  await page.locator('app-client-single-selection-component').getByText(name).click();
}

async function startInvoice(page: Page, name: string) {
  await page.goto('/finances/invoices');
  await button(page, 'New invoice').click();
  await chooseClient(page, name);
  await button(page, '+ Add an item…').click();
}

const downloadedPdf = (page: Page) => openedPdf(page, () => act(page, 'Download PDF'));

test.describe('as the owner', () => {
  test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

  for (const type of ['inclusive', 'exclusive', 'none']) {
    test(`editor, preview and saved invoice agree with tax "${type}"`, async ({ page, demo }) => {
      await startInvoice(page, 'Dana Marsh');
      await page.locator('app-item-tab app-list-row').first().click();
      await dialog(page).locator('ion-segment-button', { hasText: 'Package' }).click();
      await page.locator('app-item-tab app-list-row', { hasText: 'Class: 5' }).click();
      await addCustom(page, 'Retreat', '1234.56');
      // Without its tax this is the same as 50.00.
      await addCustom(page, 'Towel', '49.99');
      await tap(page, 'Add to invoice');
      await expect(lines(page)).toHaveText([/./, /./, /Retreat\D*1,234\.56/, /Towel\D*49\.99/]);
      await page.getByLabel('Select Tax').selectOption(type);

      await button(page, 'Preview invoice').click();
      const amounts = (await page.locator('app-invoice-lines').innerText()).match(/[\d,]+\.\d\d/g)!;
      for (const amount of amounts) await expect(page.locator('app-preview-invoice-modal')).toContainText(amount);
      await tap(page, 'Back');
      await expect(page.locator('app-preview-invoice-modal')).toHaveCount(0);
      await tap(page, 'Save');
      await expect(notice(page)).toContainText('Create a new invoice success');
      await rows(page).filter({ hasText: 'NS-127' }).click();
      for (const amount of amounts) await expect(saved(page)).toContainText(amount);
      const invoice = demo.db.invoices.find({ number: 127, tax_deduct_type: type })!;
      expect(demo.db.invoice_lines.where({ invoice_id: invoice.id }).map((line) => [line.type, !!line.for_id])).toEqual(
        [
          ['event', true],
          ['package', true],
          ['product', false],
          ['product', false],
        ],
      );
    });
  }

  test('a membership period and a product are billed, and then count as invoiced', async ({ page, demo }) => {
    const product = demo.db.client_products.all()[0]!;
    product.client_id = demo.sample.dana.id;
    const offered = page.locator('app-item-tab app-list-row');
    const tab = (title: string) => dialog(page).locator('ion-segment-button', { hasText: title }).click();
    await startInvoice(page, 'Dana Marsh');
    await tab('Membership');
    await offered.filter({ hasText: '2 classes a week' }).first().click();
    await tab('Product');
    await offered.filter({ hasText: product.name }).click();
    await tap(page, 'Add to invoice');
    await expect(lines(page)).toHaveText([/2 classes a week.*30\.00/, new RegExp(product.product_price)]);
    await page.locator('app-add-invoice-modal').getByRole('button', { name: 'Save' }).click();

    await rows(page).filter({ hasText: 'NS-127' }).click();
    await act(page, 'Edit Invoice');
    await button(page, '+ Add an item…').click();
    for (const title of ['Membership', 'Product']) {
      await tab(title);
      await page.getByLabel('Invoiced').selectOption('already');
      await expect(offered.getByRole('checkbox')).toBeChecked();
    }
    await tap(page, 'Add to invoice');
    await expect(page.locator('app-select-invoice-items-modal')).toHaveCount(0);
    await expect(lines(page)).toHaveCount(2);
  });

  test('all billable items are listed, although a page in between is short', async ({ page }) => {
    const sizes: Readonly<Record<number, number>> = { 0: 20, 20: 5, 40: 7 };
    const action = 'client_invoice_products';
    await page.route(`**/${action}/`, (route) => {
      const { offset } = JSON.parse(route.request().postData()!) as { offset: number };
      const rows = Array.from({ length: sizes[offset] ?? 0 }, (_, at) => ({ id: offset + at, name: 'Towel' }));
      return route.fulfill({ json: { result: { [action]: rows }, message: action } });
    });
    await startInvoice(page, 'Dana Marsh');
    await dialog(page).locator('ion-segment-button', { hasText: 'Product' }).click();
    const offered = page.locator('app-item-tab app-list-row', { hasText: 'Towel' });
    await expect(async () => {
      await offered.last().scrollIntoViewIfNeeded();
      expect(await offered.count()).toBe(32);
    }).toPass();
  });

  test('a second edit starts from the first, and a refused save or mail is told', async ({ page, demo }) => {
    await open(page, 'NS-126');
    await act(page, 'Edit Invoice');
    await button(page, '+ Add an item…').click();
    await addCustom(page, 'Towel', '11');
    await tap(page, 'Back');
    await expect(lines(page)).toHaveCount(2);
    demo.on('invoice', { refuse: 'The books are closed', times: 1 });
    await page.locator('app-add-invoice-modal').getByRole('button', { name: 'Save' }).click();
    await expect(notice(page)).toContainText('The books are closed');
    await tap(page, 'Save');
    await expect(saved(page)).toContainText('Total121.00');

    await act(page, 'Edit Invoice');
    await lines(page).last().getByRole('button', { name: 'Edit line' }).click();
    await page.getByLabel('Amount').fill('-10');
    await button(page, 'Done').click();
    demo.sample.dana.email = '';
    await page.getByText('Email invoice').click();
    await tap(page, 'Save');
    await expect(notice(page)).toContainText('Unable to email invoice');
    await expect(saved(page)).toContainText('Total100.00');
    await expect(page.locator('app-add-invoice-modal')).toHaveCount(0);
    await tap(page, 'Back');
    await expect(rows(page).first()).toContainText('$100.00');
  });

  test('the browser\'s "Back" does not close an editor that is saving', async ({ page }) => {
    await page.goto('/tabs/dashboard');
    await page.locator('ion-tab-bar').waitFor();
    await openWith(page, '/finances/invoices', {});
    await rows(page).filter({ hasText: 'NS-126' }).click();
    await act(page, 'Edit Invoice');
    await page.getByLabel('Notes').fill('Paid in two parts');
    const { release, sent } = await holdRequest(page, 'set/invoice');
    await tap(page, 'Save');
    await sent;
    await page.goBack();
    await expect(page).toHaveURL('/finances/invoices');
    release();
    await expect(notice(page)).toHaveText('Invoice has been updated');
    await act(page, 'Edit Invoice');
    await expect(page.getByLabel('Notes')).toHaveValue('Paid in two parts');
  });

  test('an edit that was mailed is not mailed again by the next one', async ({ page, demo }) => {
    await open(page, 'NS-126');
    await act(page, 'Edit Invoice');
    await page.getByText('Email invoice').click();
    demo.on('send_invoices', { fail: 503, times: 1 });
    await tap(page, 'Save');
    await expect(notice(page)).toContainText('may have gone through');
    const saves = () => demo.requests.filter(({ verb, action }) => `${verb} ${action}` === 'set invoice').length;
    await act(page, 'Edit Invoice');
    await page.getByText('Email invoice').click();
    await tap(page, 'Save');
    await page.locator('ion-alert').getByRole('button', { name: 'Cancel' }).click();
    await tap(page, 'Save');
    expect(saves()).toBe(1);
    await button(page, 'Send again').click();
    await expect(notice(page)).toHaveText('Invoice has been updated. Email sent');
    await act(page, 'Edit Invoice');
    await tap(page, 'Save');
    await expect(notice(page)).toHaveText('Invoice has been updated');
    expect(demo.db.mail_log.where(({ subject }) => subject.includes('NS-126'))).toHaveLength(1);
  });

  test('what a colleague changes while an invoice is edited stays, and a scheduled mail that has gone out', async ({
    page,
    demo,
  }) => {
    const { db } = demo;
    const invoice = db.invoices.find({ number: 125 })!;
    Object.assign(invoice, { scheduletime: '2099-01-01 09:00:00' });
    await page.goto('/finances/invoices');
    await page.getByPlaceholder('Search invoice number').fill('125');
    await expect(rows(page)).toHaveCount(1);
    await rows(page).click();
    await act(page, 'Edit Invoice');
    await expect(page.getByRole('switch', { name: 'Email invoice' })).toBeChecked();
    const line = { type: 'product', for_id: '', description: 'Towel', charge: '11.00' } as const;
    db.invoice_lines.add({ ...line, invoice_id: invoice.id, business_id: invoice.business_id });
    Object.assign(invoice, { reference: 'Theirs', scheduletime: '', is_sent_mail: 1 });
    await page.getByLabel('Notes').fill('Paid in two parts');
    await tap(page, 'Save');
    await expect(notice(page)).toHaveText('Invoice has been updated');
    await expect(saved(page)).toContainText('Towel');
    expect(invoice).toMatchObject({ note: 'Paid in two parts', reference: 'Theirs', scheduletime: '' });
  });

  test('after a lost answer the list shows the invoice and the payment that went through', async ({ demo, page }) => {
    await startInvoice(page, 'Dana Marsh');
    await addCustom(page, 'Retreat', '5000');
    await tap(page, 'Add to invoice');
    await expect(page.locator('app-select-invoice-items-modal')).toHaveCount(0);
    demo.on('set invoice', { lose: true, times: 1 });
    await tap(page, 'Save');
    await expect(notice(page)).not.toContainText('Custom item created');
    await tap(page, 'Back');
    await page.locator('ion-alert').getByRole('button', { name: 'Yes' }).click();
    await rows(page).filter({ hasText: 'NS-127' }).click();

    await act(page, 'Assign payment');
    await page.locator('app-invoice-assign-payment-modal app-list-row').first().click();
    demo.on('set assign_payment', { lose: true, times: 1 });
    await button(page, 'Assign').click();
    await expect(notice(page)).toContainText('may have gone through');
    await expect(saved(page)).toContainText('Partially paid');
    await tap(page, 'Back');
    await expect(rows(page).first()).toContainText('Partially paid');
  });

  test('typed lines survive a notification, the tick, another tab, a failing picker, and choosing the same client again', async ({
    page,
    demo,
  }) => {
    await startInvoice(page, 'Dana Marsh');
    await dialog(page).locator('ion-segment-button', { hasText: 'Other' }).click();
    const description = page.getByPlaceholder('Product/Item description');
    await description.fill('Soap');
    await page.evaluate((event_id) => void window.testDoor.push.onNotification({ event_id }), demo.sample.openClass.id);
    await answer(page, 'No');
    await tap(page, 'Add to invoice');
    await answer(page, 'No');
    await expect(description).toHaveValue('Soap');
    await dialog(page).locator('ion-segment-button', { hasText: 'Session' }).click();
    await page.locator('app-item-tab app-list-row').first().click();
    await expect(description).toBeHidden();
    await dialog(page).locator('ion-segment-button', { hasText: 'Other' }).click();
    await expect(description).toHaveValue('Soap');
    await addCustom(page, 'Towel', '11');
    demo.on('invoice_items', { fail: 500 });
    await tap(page, 'Back');
    await yes(page);
    await expect(page.locator('app-select-invoice-items-modal')).toHaveCount(0);
    await chooseClient(page, 'Dana Marsh');
    await expect(page.locator('app-client-single-selection-component')).toHaveCount(0);
    await expect(lines(page)).toHaveText([/Towel/]);
    await chooseClient(page, 'Kim Lowe');
    await expect(lines(page)).toHaveCount(0);
  });

  test('an invoice is paid in parts, one of them taken by a colleague, downloaded and removed', async ({
    page,
    demo,
  }) => {
    const { id: invoice_id, client_id, business_id } = demo.db.invoices.find({ number: 126 })!;
    // With a stored card the payment editor would offer to charge it.
    demo.db.payment_methods.remove({ client_id });
    await open(page, 'NS-126');
    await act(page, 'Assign payment');
    await expect(button(page, 'Assign')).toBeDisabled();
    await dialog(page)
      .locator('app-list-row', { hasText: /\$[2-9]\d\d\./ })
      .first()
      .click();
    await button(page, 'Assign').click();
    await expect(notice(page)).toContainText('Overpayments are not supported.');

    await button(page, 'New payment').click();
    await page.getByLabel('Payment amount').fill('40');
    await page.getByLabel('Payment type').selectOption('cash');
    await tap(page, 'Save');
    await expect(saved(page)).toContainText('Partially paid');
    // A colleague takes another part.
    const theirs = { ...newPayment('2026-03-02 00:00:00'), amount: '10.00' };
    demo.db.payments.add({ ...theirs, client_id, business_id, invoice_id });
    await act(page, 'Assign payment');
    await button(page, 'New payment').click();
    await expect(page.getByLabel('Payment amount')).toHaveValue(/^60/);
    await page.getByLabel('Payment type').selectOption('cash');
    await tap(page, 'Save');
    await expect(saved(page).locator('app-badge').first()).toHaveText('Paid');
    await expect(page.locator('app-transaction-item-component')).toHaveCount(3);
    expect(await downloadedPdf(page)).toContain('Tax Invoice #NS-126');

    await act(page, 'Remove Invoice');
    await yes(page);
    await expect(rows(page).first()).toContainText('NS-125');
    expect([demo.db.invoices.get(invoice_id), ...demo.db.payments.where({ invoice_id })]).toEqual([undefined]);
  });

  test('the finances tab searches by number, and a mailed invoice says so', async ({ page, demo }) => {
    await page.goto('/finances');
    await page.locator('ion-segment-button', { hasText: 'Invoices' }).click();
    await page.getByPlaceholder('Search invoice number').fill('125');
    await expect(rows(page)).toHaveCount(1);
    await rows(page).click();
    demo.on('send_invoices', { fail: 503, times: 1 });
    await button(page, 'Send').click();
    await yes(page);
    await expect(notice(page)).toContainText('may have gone through');
    await button(page, 'Send').click();
    await yes(page);
    await button(page, 'Send again').click();
    await expect(rows(page)).toContainText('Emailed');
    // Its mail was scheduled before.
    await rows(page).click();
    await act(page, 'Edit Invoice');
    await tap(page, 'Save');
    await expect(notice(page)).toHaveText('Invoice has been updated');
    expect(demo.db.mail_log.find(({ subject }) => subject.includes('NS-125'))?.body).toContain('Total 1,234.56');
  });

  test("from a client's tab, a session is found by its date and billed with a scheduled mail", async ({
    page,
    demo,
  }) => {
    const { event_id } = demo.db.event_clients.find({ client_id: demo.sample.dana.id, has_left: 0 })!;
    demo.db.events.get(event_id)!.date = '2020-03-04 10:00:00';
    await openFor(page, demo.sample.dana, '/clients-payments/invoices');
    await expect(rows(page)).toHaveCount(1);
    await button(page, 'New invoice').click();
    await button(page, '+ Add an item…').click();
    await button(page, 'Filter').click();
    await page.getByLabel('From date').fill('2020-03-01');
    await page.getByLabel('To date').fill('2020-03-31');
    await button(page, 'Apply filter').click();
    await expect(page.locator('app-item-tab app-list-row')).toHaveText([/04 Mar 2020/]);
    await page.locator('app-item-tab app-list-row').click();
    await button(page, 'Add to invoice').click();
    await page.getByText('Email invoice').click();
    await page.getByLabel('Schedule').selectOption('scheduled');
    await page.getByLabel('Time').fill('2099-01-01 09:00:00');
    await tap(page, 'Save');
    await expect(rows(page)).toHaveCount(2);
    await open(page, 'NS-127');
    await act(page, 'Edit Invoice');
    await tap(page, 'Save');
    await expect(notice(page)).toHaveText('Invoice has been updated. Email scheduled');
    await tap(page, 'Back');

    const invoice = demo.db.invoices.find({ number: 127 })!;
    expect(invoice).toMatchObject({ is_sent_mail: 0, scheduletime: '2099-01-01 09:00:00' });
    invoice.scheduletime = demo.clock.time({ minutes: -1 });
    await rows(page).first().click();
    await expect.poll(() => demo.db.mail_log.where(({ subject }) => subject.includes('NS-127'))).toHaveLength(1);
  });

  test('new invoices take the prefix and start number, and no tax once it is off', async ({ page }) => {
    await page.goto('/setting-invoice-receipts-tax');
    await page.getByPlaceholder('#PRE').fill('INV2024-');
    await page.getByLabel('Start invoice numbers from').fill('5000');
    await page.locator('ion-segment-button', { hasText: 'Taxes' }).click();
    await page.getByLabel('Tax rate %').fill('150');
    await button(page, 'Save').click();
    await expect(notice(page)).toHaveText('The tax rate can be 100% at most');
    await page.getByLabel('Tax rate %').fill('12.5');
    await page.getByText('tax charges').click();
    await expect(page.getByLabel('Tax rate %')).toBeDisabled();
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('Changes saved successfully');

    await startInvoice(page, 'Gina Holt');
    await addCustom(page, 'Towel', '11');
    await tap(page, 'Add to invoice');
    await expect(page.locator('app-select-invoice-items-modal')).toHaveCount(0);
    await expect(page.getByLabel('Select Tax')).toBeDisabled();
    await tap(page, 'Save');
    await expect(rows(page).first()).toContainText('Invoice #INV2024-5000');
  });
});

test('a client reads and downloads only its own invoices', async ({ page, app, demo }) => {
  demo.db.invoices.find({ number: 126 })!.prefix = 'INV2024-';
  await app.signIn('dana@northside.example');
  await page.goto('/client-finances-invoices');
  await expect(rows(page)).toHaveText([/Invoice #INV2024-126/]);
  await expect(button(page, 'New invoice')).toHaveCount(0);
  await rows(page).click();
  await expect(saved(page)).toContainText('Running analysis');
  await expect(button(page, 'Send')).toHaveCount(0);
  expect(await downloadedPdf(page)).toContain('Tax Invoice #INV2024-126');
});
