/*
 * Plays the first day of a new business through the screens, with the owner and her client taking
 * turns on one page. Each step needs what earlier ones made: the form exists before the client
 * signs up, the package before she buys it, and the booking before it is reconciled. The steps
 * drive the app, while db, taken once the business exists, serves the gateway setup and the checks
 * at the end. Two amounts run through to the totals: 90.00 for the package and 45.00 for the
 * review, 135.00 together.
 */
import { FormQuestion } from '#core/models/forms/form-question';
import { recordsOf } from '../../demo/records/db';
import { balanceOf } from '../../demo/rules/payments/money';
import { packageCredits } from '../../demo/rules/services/holdings';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { answerTo, radio, row as eventRow } from '../bookings/booking';
import { choose, dialogsOpen, press } from '../client-area/screen';
import { card } from '../client-services/holdings';
import { typeCard } from '../payment-methods/capture';
import { rows as transactions } from '../payments/statement';
import { enter, row, save, toggle } from '../services/editors';
import { browse } from '../store/shop';
import { button, dialog, notice, tab, tap } from '../support/parts';
import { expect, test } from '../support/test';
import { fillIn, goBack, openClient, openMainTab, signOut, switchUser } from './steps';

test.use({ now: '2026-03-02 09:00' });

const [OWNER, CLIENT] = ['ann@lee.test', 'nora@bell.test'];

/** Only the clock and the Stripe account, which is connected on the website, are set by hand. */
test('a new business sells a package to a stranger, holds a class, and is paid for an invoice', async ({
  app,
  page,
  demo,
}) => {
  test.setTimeout(240_000);
  const statement = page.locator('app-statement-summary:visible');
  const tiles = page.locator('app-tiles:visible .tile');

  await test.step('the owner registers', async () => {
    await app.open('/');
    await button(page, 'Sign up').click();
    await button(page, 'Personal Trainer').click();
    await button(page, 'Create account').waitFor();
    await fillIn(page, { 'First name': 'Ann', 'Last name': 'Lee', Email: OWNER, Password: PASSWORD });
    await fillIn(page, { 'Business name': 'Lee Pilates', Phone: '0400 123 456' });
    // Country and state come a moment after the page.
    await expect(page.getByLabel('State')).toBeVisible();
    await button(page, 'Create account').click();
    // This wait matters beyond the step: the business is looked up in the records right
    // afterwards, and has to exist by then.
    await expect(page.getByText('No upcoming bookings found')).toBeVisible();
  });

  const business = demo.db.businesses.find({ business_name: 'Lee Pilates' })!;
  // Narrowed to the new business, which lets the closing checks take the first event, package and
  // invoice without a filter.
  const db = recordsOf(demo.db, business.id);

  await test.step('she makes a class and a form', async () => {
    await openMainTab(page, 'Calendar');
    await page.locator('app-calendar ion-fab-button').click();
    await tab(page, 'Book Class').click();
    await page.getByLabel('Class name').fill('Mat Pilates');
    await page.getByLabel('Time').fill('18:00');
    await page.getByLabel('Spaces').fill('8');
    // The client books with a package, so this price must not turn up among the charges at the
    // end.
    await page.getByLabel('Price per person').fill('22');
    await toggle(page, 'Allow online booking').click();
    await button(page, 'Book class').click();
    await expect(button(page, 'Mat Pilates')).toBeVisible();

    await openMainTab(page, 'Dashboard');
    await button(page, 'Settings').click();
    await page.locator('app-link-menu').getByRole('button', { name: 'Settings', exact: true }).click();
    await button(page, 'Client Area').click();
    await toggle(page, 'Enable Client Area').waitFor();
    await tab(page, 'Client Form Setup').click();
    await press(page, 'Add form');
    await dialog(page).getByLabel('Enter member form name').fill('Intake');
    await press(page, 'Add Question');
    await choose(page, 'Text Field');
    // The new question is opened again through its menu to get its text. That text later names the
    // input box the client fills in.
    await press(page, 'Text Field');
    await choose(page, 'Edit');
    await fillIn(page, { 'Enter Text': 'Any injuries?' });
    await tap(page, 'Save');
    // Two dialogs lie on one another, each with a Save. Waiting until one is left keeps the next
    // tap off the dialog that is closing.
    await dialogsOpen(page, 1);
    await tap(page, 'Save');
    await expect(page.getByText('Completed: 0')).toBeVisible();
    await goBack(page, 2);
  });

  await test.step('once Stripe is connected, she can put a package on sale', async () => {
    // The gateway's row and the business's own choice of gateway are both set before the package
    // form, with its switch for online purchasing, is opened.
    db.gateway_settings.add({ gateway: 'stripe', is_allowed: 1, is_connected: 1, options: {} });
    business.payment_gateway = 'stripe';

    await openMainTab(page, 'Services');
    await button(page, 'Packages').click();
    await expect(page.getByText('No package templates')).toBeVisible();
    await button(page, 'New package').click();
    await enter(page, { 'Package name': '5 classes', Price: '90', 'Number of classes': '5' });
    await toggle(page, 'Allow online purchasing').click();
    await save(page);
    await expect(row(page, '5 classes')).toContainText('$90.00');
    await goBack(page);
  });

  await test.step('a stranger finds the business, and signs up with the form', async () => {
    await signOut(page);
    await button(page, 'Sign up').click();
    await button(page, 'Client of a trainer').click();
    // Part of the name in small letters is enough to find the business.
    await fillIn(page, { 'Search by business name': 'lee pil' });
    await button(page, 'Search business name').click();
    await button(page, 'Lee Pilates').click();
    await fillIn(page, { 'First name': 'Nora', 'Last name': 'Bell', Email: CLIENT, Password: PASSWORD });
    await button(page, 'Next step').click();
    // This answer is read back twice: by the owner on the client's form, and from the stored
    // record at the end.
    await fillIn(page, { 'Any injuries?': 'Left knee' });
    await button(page, 'Create account').click();
    await expect(page).toHaveURL(/tabs\/dashboard/);
  });

  await test.step('she buys the package with a new card, and books the class with it', async () => {
    await openMainTab(page, 'Store');
    await page.getByText('1 available').waitFor();
    await browse(page, ['Packages'], '5 classes');
    await button(page, 'Buy').click();
    // The card is stored as well as charged, and the invoice is paid with it later without typing
    // it again.
    await typeCard(page, '4242424242424242');
    await tap(page, 'Save');
    await answerTo(page, 'purchase this package for $90.00?');
    await expect(card(page, '5 classes')).toContainText('5 left from 5');
    await goBack(page);

    await openMainTab(page, 'Bookings');
    await tab(page, 'Classes').click();
    await eventRow(page, 'Mat Pilates').locator('time').click();
    // The package is already chosen when the booking opens, so confirming uses one of its classes
    // instead of asking for the $22.00.
    await expect(radio(page, 'Use Package')).toBeChecked();
    await button(page, 'Confirm booking').click();
    // A list with one pattern demands exactly one row, so a double booking would fail here.
    await expect(eventRow(page, 'Mat Pilates')).toHaveText([/Package.*Booked in/]);
  });

  await test.step('in the evening the owner checks her in, and reconciles the class', async () => {
    // Five minutes after the class began at 18:00. The demo's clock and the browser's move
    // together, and before the owner signs in, so that her pages open at the new time.
    demo.clock.set('2026-03-02 18:05');
    await page.clock.setFixedTime(demo.clock.now());
    await switchUser(page, OWNER);
    await openMainTab(page, 'Calendar');
    await button(page, 'Mat Pilates').click();
    await tap(page, 'Check-in');
    await button(page, 'Came: Nora Bell').click();
    await button(page, 'Save check in').click();

    // The class is opened a second time, since check-in and reconciling are separate visits to it.
    await button(page, 'Mat Pilates').click();
    await tap(page, 'Reconcile');
    const attendee = page.locator('app-reconcile .client', { hasText: 'Nora Bell' });
    await attendee.click();
    // One class of the five is used up by this booking, which is why later checks expect "4 left
    // from 5".
    await expect(toggle(page, 'Deduct class from package')).toBeChecked();
    await button(page, 'Reconcile client').click();
    await expect(attendee).toContainText('Reconciled');
    await button(page, 'Finish reconciling').click();
    await expect(notice(page)).toHaveText('Class has been reconciled');
  });

  await test.step('she reads the form, and charges a posture review', async () => {
    await openClient(page, 'Nora Bell');
    await button(page, 'Client Form').click();
    await page.getByRole('button', { name: 'Client form name: Intake' }).click();
    await expect(page.getByRole('textbox', { name: 'Any injuries?' })).toHaveValue('Left knee');
    // Back closes the form's dialog first, because goBack expects no dialog to be open when it
    // starts.
    await tap(page, 'Back');
    await goBack(page);

    await button(page, 'Finances').click();
    await button(page, 'New transaction').click();
    await tab(page, 'New charge').click();
    await page.getByLabel('Charge amount').fill('45');
    await page.getByLabel('Charge notes').fill('Posture review');
    await tap(page, 'Save');
    // The package was paid for in full, so the amount due is the new charge alone.
    await expect(statement).toContainText(/\$45.00\s*Amount due/);
    await goBack(page, 3);
    await openMainTab(page, 'Dashboard');
    await tab(page, 'Summary').click();
    // Revenue has the $90.00 that was received, while the unpaid $45.00 stands as outstanding.
    await expect(tiles).toContainText([/Revenue\s*\$90.00/, /Outstanding\s*\$45.00/]);
  });

  await test.step('its invoice is sent, and paid with the stored card', async () => {
    const invoice = page.locator('app-invoice-list app-list-row');
    await openMainTab(page, 'Finances');
    await button(page, 'Invoices').click();
    await button(page, 'New invoice').click();
    await dialog(page).getByRole('button', { name: /^To/ }).click();
    await page.locator('app-client-single-selection-component').getByText('Nora Bell').click();
    await button(page, '+ Add an item…').click();
    await tab(page, 'Other (custom item)').click();
    // Text and amount are those of the charge made before. The charges still add up to $135.00
    // afterwards, so the invoice must not bring a second $45.00 with it.
    await page.getByPlaceholder('Product/Item description').fill('Posture review');
    await page.getByLabel('Price').fill('45');
    await tap(page, 'Save');
    await tap(page, 'Add to invoice');
    // The item's dialogs have to be gone first, because the switch and the Save that follow belong
    // to the invoice itself.
    await dialogsOpen(page, 1);
    await toggle(page, 'Email invoice').click();
    await tap(page, 'Save');
    await expect(invoice).toContainText(/Emailed.*\$45.00.*Not paid/s);

    await invoice.click();
    await button(page, 'Actions').click();
    await choose(page, 'Assign payment');
    await button(page, 'New payment').click();
    // The stored card is offered switched on, so Save leads straight to the question about taking
    // $45.00.
    await expect(toggle(page, "Make payment using Nora's stored card")).toBeChecked();
    await tap(page, 'Save');
    await answerTo(page, 'This will take a payment of $45.00');
    await expect(page.locator('app-preview-invoice app-badge').first()).toHaveText('Paid');
    // The preview is the one dialog left, and Back closes it to show the list, where the badge
    // must have changed too.
    await dialogsOpen(page, 1);
    await tap(page, 'Back');
    await expect(invoice.locator('app-badge')).toHaveText('Paid');
    await goBack(page);
  });

  // Run for the owner and again for the client, so that both are held to the same statement. Each
  // amount appears once with a plus and once with a minus, and 135.00 less 135.00 leaves 0.00. The
  // list of four also fixes the number and the order of the rows.
  async function expectSettledStatement(): Promise<void> {
    await expect(statement).toContainText(/\$135.00\s*Charges total\s*\$135.00\s*Payments total\s*\$0.00\s*Balanced/);
    await expect(transactions(page).locator('strong:visible')).toHaveText([
      '+ $45.00',
      '- $45.00',
      '+ $90.00',
      '- $90.00',
    ]);
  }

  await test.step("the owner's dashboard, statement and credits agree", async () => {
    await openMainTab(page, 'Dashboard');
    await tab(page, 'Summary').click();
    // Both amounts are in by now: 90.00 + 45.00 is the revenue, and nothing is outstanding. The
    // last pattern is tied to the end of the text, so that a count such as 10 can't pass for 1.
    await expect(tiles).toContainText([
      /Revenue\s*\$135.00/,
      /Bookings\s*1\s*This/,
      /Outstanding\s*\$0.00/,
      /Active clients\s*1\s*$/,
    ]);
    await openClient(page, 'Nora Bell');
    await button(page, 'Summary').click();
    await expect(page.getByRole('group', { name: 'Classes' })).toContainText('4 left from 5');
    await goBack(page);
    await button(page, 'Finances').click();
    await expectSettledStatement();
    await goBack(page, 3);
  });

  await test.step("so do the client's", async () => {
    await switchUser(page, CLIENT);
    await expect(page.getByRole('button', { name: /Balanced\s*\$0.00/ })).toBeVisible();
    await expect(page.getByRole('button', { name: /Last payment.*\$45.00/ })).toBeVisible();
    await expect(page.getByRole('group', { name: 'Classes' })).toContainText('4 left from 5');
    await openMainTab(page, 'Finances');
    await button(page, 'Transactions').click();
    await expectSettledStatement();
    await goBack(page);
    await button(page, 'Invoices').click();
    await expect(row(page, 'Invoice #1')).toContainText('$45.00 paid');
  });

  // The id is given at sign-up, so the client is looked up by email once the steps are done.
  const { id: client_id } = db.clients.find({ email: CLIENT })!;
  const [event, held, invoice] = [db.events.all()[0]!, db.client_packages.all()[0]!, db.invoices.all()[0]!];
  // The answers are stored as JSON text, where each question has its own userData list. Flattening
  // these gives one plain list of answers.
  const questions = JSON.parse(db.form_answers.find({ client_id })!.quests_builder_answer) as FormQuestion[];
  expect(questions.flatMap(({ userData }) => userData)).toEqual(['Left knee']);
  expect(event.reconcile_status).toBe('2');
  // A single booking, tied to the package she bought and marked as attended by the check-in.
  expect(db.event_clients.all()).toMatchObject([
    { client_id, event_id: event.id, client_package_id: held.id, checkin_attendance: 'attended' },
  ]);
  expect(packageCredits(db, held, event)).toBe(4);
  // Amounts are stored as text with two decimals, so they are compared as strings, in the order
  // they were charged.
  expect(db.charges.all().map(({ charge }) => charge)).toEqual(['90.00', '45.00']);
  // The first payment points to the package through for_id, the second to the invoice through
  // invoice_id.
  expect(db.payments.all()).toMatchObject([
    { client_id, amount: '90.00', type: 'stripe', for_id: held.id },
    { client_id, amount: '45.00', type: 'stripe', invoice_id: invoice.id },
  ]);
  expect(balanceOf(db, client_id)).toBe(0);
  // The Email invoice switch must have sent one mail with this subject, addressed to the client.
  expect(db.mail_log.where(({ subject }) => subject.includes('Invoice #1'))).toMatchObject([{ to: CLIENT }]);
});
