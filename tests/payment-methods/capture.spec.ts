/*
 * Takes card and bank details through the forms of several payment gateways and checks which
 * methods, payments and schedules end up in the demo store. A test signs in, brings up a form,
 * fills it with `fill` or `typeCard`, submits it with `save` and then reads the store, often
 * through `methodsOf`. Many tests let an answer get lost or fail, since a form must ask before it
 * repeats something that may have been stored. Such an arrangement has to stand before the click
 * that sends the request. Several tests also search `traces` for the full account or card number,
 * which must not turn up there.
 */
import type { Page } from '@playwright/test';
import type { Demo } from '../../demo/start';
import { AppConstants } from '#core/base/app-constants';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { recordsOf } from '../../demo/records/db';
import { addMethod, CARD } from '../../demo/sample/payment-methods';
import { addSchedule } from '../../demo/rules/payments/periods';
import { openItem } from '../store/shop';
import { button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { fill, pay, save, traces, typeCard } from './capture';
import { openGateway, press, yes } from './gateway-page';

/**
 * Stored methods keep the last four digits, so this card shows up as "1111" in the checks below.
 */
const VISA = '4111111111111111';

/**
 * Finds the client "new" of a business by e-mail. The assertion holds as long as the sample has
 * such a client for the name passed in.
 */
const clientOf = ({ db }: Demo, business: string) => db.clients.find({ email: `new@${business}.example` })!;
const methodsOf = (demo: Demo, business: string) =>
  demo.db.payment_methods.where({ client_id: clientOf(demo, business).id });
const question = (page: Page) => page.locator('ion-alert');
/**
 * The question before a payment appears once a usable method is known, so it doubles as the sign
 * that adding one has worked.
 */
const expectReadyToPay = (page: Page) => expect(question(page)).toContainText('about to process a payment');

// The dates below depend on this day: a card that ends in May 2030 has expired, one that ends in
// June has not, and a birthday on 13 June lies in the future.
test.use({ now: '2030-06-12 09:00' });

test.describe('a client who is about to pay', () => {
  test('is not asked to pay after a refused look-up of the methods', async ({ app, page }) => {
    await app.signIn('new@bridge.example');
    await app.open('/client-finances-paynow');
    await button(page, '7').click();
    // Set after the page has loaded, so that the refusal meets the look-up made by Pay. It arrives
    // as a normal response with an error text in it, not as a failed request.
    await page.route('**/client_load_paymethods/', (route) => route.fulfill({ json: { error: 'Not now' } }));
    await button(page, 'Pay').click();
    await expect(notice(page)).toHaveText('Not now');
    // Neither the question nor a form may open, as it is not known whether the client has a
    // method.
    await expect(page.locator('ion-alert, ion-modal')).toHaveCount(0);
  });

  test('adds a card at Stripe, after a failed load and a declined card', async ({ app, page, demo }) => {
    await app.signIn('new@bridge.example');
    // Not `times: 1`: a redirect can hang when Playwright switches interception off in the middle of it.
    let loads = 0;
    // `loads++` gives 0 for the first request, which is sent to a script of another name, and a
    // number above 0 from then on, so "Try again" gets the real one.
    await page.route('**/stripe/v3.js', (route) =>
      loads++ ? route.continue() : route.fulfill({ status: 302, headers: { location: '/hapi/gone.js' } }),
    );
    await pay(page);
    await button(page, 'Try again').click();
    await expect(dialog(page).getByLabel('CVC')).toBeVisible();
    // Saved with the card fields still empty. The form then stays open through the declined card
    // too, and the same form takes the good one.
    await save(page);
    await expect(notice(page)).toHaveText('Your card number is incomplete.');
    await typeCard(page, '4000000000009995');
    await save(page);
    await expect(notice(page)).toHaveText('Your card was declined.');
    await typeCard(page, VISA);
    await save(page);
    await expectReadyToPay(page);
    expect(methodsOf(demo, 'bridge')).toMatchObject([{ gateway: 'stripe', brand: 'Visa', last_digits: '1111' }]);
  });

  test('stores no second card unasked after a lost answer', async ({ app, page, demo }) => {
    await app.signIn('new@bridge.example');
    await pay(page);
    await typeCard(page, VISA);
    // The card is stored, but the page does not hear of it. The next save must therefore ask
    // first, and the store holds one card at that point.
    demo.on(PaymentGateway.MANAGE_STRIPE_REQUEST, { lose: true, times: 1 });
    await save(page);
    await expect(notice(page)).toContainText('may have gone through');
    await save(page);
    await expect(question(page)).toContainText('Send again?');
    expect(methodsOf(demo, 'bridge')).toHaveLength(1);
    expect(await traces(page)).not.toContain(VISA);
  });

  test('can pay with an account from Plaid, but not with one that awaits its deposits', async ({ app, page, demo }) => {
    await app.signIn('new@lakeside.example');
    await pay(page);
    await expect(dialog(page)).toContainText('Add payment details for Neil Ward');
    await button(page, 'Add Bank Account (ACH)').click();
    await button(page, 'Manually add bank account').click();
    await expect(notice(page)).toHaveText('Please fill all required fields');
    // The spaces around the account number are deliberate: the stored digits are still "6789".
    await fill(page, {
      'Account name': 'New Client',
      'Account number': ' 000123456789 ',
      'Routing number': '110000000',
    });
    await button(page, 'Manually add bank account').click();
    await button(page, 'Got it').click();
    // The account typed in by hand waits for its deposits, so no question about a payment may
    // follow.
    await expect(page.locator('ion-alert, ion-modal')).toHaveCount(0);

    await pay(page);
    await button(page, 'Add Bank Account (ACH)').click();
    await button(page, 'Add bank account instantly with Plaid').click();
    await button(page, 'Savings 1111').click();
    await expectReadyToPay(page);
    // Both accounts are kept. The one from Plaid needs no verification and becomes the default,
    // while the first stays non-default.
    expect(methodsOf(demo, 'lakeside')).toMatchObject([
      { last_digits: '6789', need_stripe_js_verification: 1, is_default: 0 },
      { last_digits: '1111', need_stripe_js_verification: 0, is_default: 1 },
    ]);
  });

  const ADDRESS = { Address: '1 High St', City: 'Town', 'Zip/post code': '1000' };
  // For each business, the fields that its form asks for and a pattern for the mandate text shown
  // before confirming. All the account numbers end in 9911, in the New Zealand form across two
  // fields: 0003099 and suffix 11 give 000309911. One loop can thus check the same last digits for
  // all four.
  const SCHEMES = {
    westgate: [{ 'Account Number': '55779911', 'Branch code': '200000', ...ADDRESS }, /55779911.*Branch code/],
    wattle: [
      { 'BSB, first half': '082', 'BSB, second half': '082', 'Account Number': '12349911' },
      /082 - 082.*First Savings Bank.*between you and Wattle Rowing/,
    ],
    kauri: [
      { Bank: '12', Branch: '3113', Account: '0003099', Suffix: '11', Phone: '021555', ...ADDRESS },
      /12 - 3113 - 0003099 - 11/,
    ],
    liffey: [
      { IBAN: 'IE29AIBK93115212349911', ...ADDRESS },
      /Creditor name\s*Liffey Boxing.*Available after confirmation/,
    ],
  } as const;

  for (const [business, [fields, mandate]] of Object.entries(SCHEMES)) {
    test(`confirms a GoCardless mandate at ${business}`, async ({ app, page, demo }) => {
      await app.signIn(`new@${business}.example`);
      await pay(page);
      // An empty form is refused first, and the fields are filled in afterwards.
      await save(page);
      await expect(notice(page)).toHaveText(AppConstants.ALL_FIELDS_REQUIRED_MESSAGE);
      await fill(page, fields);
      // The form at liffey is saved without ticking a box; the other three need it.
      if (business !== 'liffey') await dialog(page).getByRole('checkbox').click();
      await save(page);
      await expect(dialog(page)).toContainText(mandate);
      // Showing the mandate must not store anything yet. That is left to Confirm.
      expect(methodsOf(demo, business)).toEqual([]);
      // A 503 leaves open whether the account was stored. The second round passes through the
      // mandate again and then through "Send again", and must end with a single method.
      demo.on(PaymentGateway.GC_ADD_BANK_ACCOUNT_REQUEST, { fail: 503, times: 1 });
      await button(page, 'Confirm').click();
      await expect(notice(page)).toContainText('may have gone through');
      await save(page);
      await button(page, 'Confirm').click();
      await button(page, 'Send again').click();
      await expectReadyToPay(page);
      expect(methodsOf(demo, business)).toMatchObject([{ last_digits: '9911', mandate_status: 'pending_submission' }]);
      // The second number covers two businesses, since the IBAN used at liffey ends with the same
      // eight digits.
      expect(await traces(page)).not.toMatch(/55779911|12349911|0003099/);
    });
  }

  test('stores a card only after Ezidebit has accepted it, and never its number', async ({ app, page, demo }) => {
    await app.signIn('new@dunes.example');
    await pay(page);
    await dialog(page).locator('ion-segment-button', { hasText: 'Bank Account' }).click();
    await expect(dialog(page).locator('app-facts')).toContainText('$0.88');
    await dialog(page).locator('ion-segment-button', { hasText: 'Credit Card' }).click();
    await fill(page, { 'Name on card': 'New Client' });
    const number = dialog(page).getByLabel('Card number');
    // Typed key by key so that the field can react to each one. The x is dropped, and the eight
    // digits left are grouped in fours: "4111 1111".
    await number.pressSequentially('41x111111');
    await expect(number).toHaveValue('4111 1111');
    await save(page);
    await expect(notice(page)).toHaveText(AppConstants.ALL_FIELDS_REQUIRED_MESSAGE);
    // The missing tick is reported before the short number. Once the box is ticked, the eight
    // digits are found invalid.
    await dialog(page).getByRole('checkbox').click();
    await save(page);
    await expect(notice(page)).toHaveText('Invalid credit card number entered');
    expect(methodsOf(demo, 'dunes')).toEqual([]);

    await number.fill(VISA);
    // No year is chosen, and the stored record shows 2030 in the end. May is over on 12 June 2030,
    // while a card is good to the end of its month, so June passes.
    await dialog(page).getByLabel('Expiration date').selectOption('05');
    await save(page);
    await expect(notice(page)).toHaveText('Your credit card is expired');
    await dialog(page).getByLabel('Expiration date').selectOption('06');
    demo.on(PaymentGateway.MANAGE_EZIDEBIT_REQUEST, { fail: 503, times: 1 });
    await save(page);
    await expect(notice(page)).toContainText('may have gone through');
    await save(page);
    await button(page, 'Send again').click();
    await expectReadyToPay(page);
    expect(methodsOf(demo, 'dunes')).toMatchObject([{ last_digits: '1111', exp_month: 6, exp_year: 2030 }]);
    // Looks through the stored method as well, because the number must not be kept there either.
    expect((await traces(page)) + JSON.stringify(methodsOf(demo, 'dunes'))).not.toContain(VISA);
  });

  test('buys with the Paysmart form, and not twice after a lost answer', async ({ app, page, demo }) => {
    const client_id = clientOf(demo, 'orchard').id;
    // The purchase starts in the shop, and the form that opens takes the payment details and the
    // start date together.
    await openItem(app, 'new@orchard.example', ['Packages'], '5 classes');
    await button(page, 'Buy').click();
    await yes(page);
    await fill(page, { 'Start date': '2030-06-12' });
    await fill(page, { 'Name on card': 'New Client', 'Card number': '4000000000000002', ...PAYSMART_BILLING });
    await dialog(page).getByRole('checkbox').click();
    await save(page);
    await expect(notice(page)).toHaveText('Your card was declined.');
    // A declined card leaves no method behind. The form keeps its other fields, so a new number is
    // enough for the next try.
    expect(methodsOf(demo, 'orchard')).toEqual([]);
    await fill(page, { 'Card number': VISA });
    demo.on(PaymentGateway.MANAGE_PAYSMART_REQUEST, { lose: true, times: 1 });
    await save(page);
    // Waits until the old notice has been replaced. Without this, the second save could come
    // before the first one has ended.
    await expect(notice(page)).not.toHaveText('Your card was declined.');
    await save(page);
    await expect(question(page)).toContainText('Send again?');
    // One payment although the form was saved twice: the first went through unseen, and the second
    // is held back by the question.
    expect(demo.db.payments.where({ client_id })).toMatchObject([{ amount: '85.00', type: 'paysmart_credit_card' }]);
    expect(await traces(page)).not.toContain(VISA);
  });
});

/**
 * The keys are the labels of the form fields, as `fill` needs them. The records use other names,
 * such as `mobile`.
 */
const DEBITSUCCESS_BILLING = {
  Mobile: '21555123',
  Street: '1 High St',
  Suburb: 'Ponsonby',
  State: 'AKL',
  Postcode: '1011',
};
/**
 * Used in a test further up as well. That works because test bodies run after the whole module has
 * been evaluated. The labels differ from those of DebitSuccess, for example "PostCode" and "Mobile
 * Phone".
 */
const PAYSMART_BILLING = {
  Suburb: 'Kew',
  State: 'VIC',
  PostCode: '3101',
  Address: '1 High St',
  'Mobile Phone': '0412345678',
  Birthday: '1990-03-03',
};

test.describe('a trainer', () => {
  test('adds a DebitSuccess account with a first recurring payment', async ({ app, page, demo }) => {
    const client = clientOf(demo, 'ferny');
    await openGateway({ app, demo, page }, 'new@ferny', 'debitsuccess');
    await press(page, 'Add payment method');
    await dialog(page).locator('ion-segment-button', { hasText: 'Bank Account' }).click();
    // The account and its first recurring payment are entered in one form and saved together, so
    // both records are checked afterwards.
    await fill(page, { 'Start date': '2030-06-13', 'Payment term': '10', 'Payment amount': '25.5' });
    await fill(page, { Bank: '12', Branch: '3113', Account: '0003099', Suffix: '11', 'Account name': 'New Client' });
    await fill(page, DEBITSUCCESS_BILLING);
    await save(page);
    // The missing consent is marked at the box itself. Nothing else has to be filled in again
    // before the next save.
    await expect(dialog(page).locator('input.checkbox-error')).toBeVisible();
    await dialog(page).getByLabel('I have read and accept').check();
    await save(page);
    await expect(dialog(page)).toContainText('Email contract');
    // Bank 12 and branch 3113 are joined to "123113". The last four digits run across account and
    // suffix, as in 0003099 and 11.
    expect(methodsOf(demo, 'ferny')).toMatchObject([
      { branch: '123113', last_digits: '9911', billing: { mobile: '21555123' } },
    ]);
    // The amount 25.5 is stored with two decimals, as "25.50".
    expect(demo.db.recurring_payments.where({ client_id: client.id })).toMatchObject([
      { start_date: '2030-06-13', term_count: 10, term_period: '7', amount: '25.50' },
    ]);

    // The preview works without an address, whereas Proceed needs one.
    await fill(page, { 'Please enter client email': '' });
    await button(page, 'Preview email').click();
    await expect(dialog(page)).toContainText('activated for Ferny Yoga');
    await button(page, 'Proceed').click();
    await expect(notice(page)).toHaveText('Email is invalid');
    // `page.request` shares the cookies of the page, so the contract is fetched with the trainer's
    // session. The link must lead to a PDF, not just answer.
    const contract = await page.request.get(
      (await page.getByRole('link', { name: '(View here).' }).getAttribute('href'))!,
    );
    expect(contract.headers()['content-type']).toBe('application/pdf');
    await fill(page, { 'Please enter client email': client.email });
    await button(page, 'Proceed').click();
    await expect(notice(page)).toHaveText('Email has been sent');
    expect(demo.db.mail_log.all().at(-1)).toMatchObject({ to: client.email });
  });

  test('sets up a Paysmart payment that rolls over', async ({ app, page, demo }) => {
    const { client_id } = await openGateway({ app, demo, page }, 'new@orchard', 'paysmart');
    await press(page, 'Add recurring paysmart payment');
    await expect(dialog(page)).toContainText(/Set-up fee.*Visa and MasterCard/);
    // The fee text for cards goes away with the switch to a bank account, which shows that the
    // form has changed over before its new fields are filled.
    await dialog(page).getByRole('switch', { name: 'Bank Account' }).click();
    await expect(dialog(page)).not.toContainText('Visa and MasterCard');
    await fill(page, {
      'BSB, first half': '082',
      'BSB, second half': '082',
      'Account number': '12349911',
      'Account name': 'N',
    });
    // A payment that rolls over has no number of terms, so none is filled in, and the record says
    // `unlimited: 1`.
    await dialog(page).getByRole('switch', { name: 'Or rollover week by week' }).click();
    await fill(page, {
      'Payment name': 'Gym',
      'Start date': '2030-06-12',
      'Payment amount': '30',
      ...PAYSMART_BILLING,
    });
    // Overwrites two good values: a mobile number without its leading 0, and a birthday one day
    // after the fixed date. Both complaints must come in the same notice.
    await fill(page, { 'Mobile Phone': '412345678', Birthday: '2030-06-13' });
    await dialog(page).getByRole('checkbox').click();
    await save(page);
    await expect(notice(page)).toHaveText(/Mobile phone is invalid\s*Birthday is not future days/);
    await fill(page, PAYSMART_BILLING);
    await save(page);
    // The button that adds a payment has given way to the one that replaces it, so the page knows
    // of the new payment.
    await expect(button(page, 'Replace recurring payment')).toBeVisible();
    // The birthday is stored in two pieces: 1990-03-03 becomes "03 Mar" and the year "1990".
    expect(methodsOf(demo, 'orchard')).toMatchObject([{ billing: { Birthday: '03 Mar', birthday_year: '1990' } }]);
    expect(demo.db.recurring_payments.where({ client_id })).toMatchObject([
      { name: 'Gym', unlimited: 1, amount: '30.00' },
    ]);
  });

  // The same course of events at two gateways, which differ in the button that opens the form and
  // in the fields it asks for.
  for (const [business, gateway, add, fields] of [
    ['ferny', 'debitsuccess', 'Add payment method', DEBITSUCCESS_BILLING],
    ['orchard', 'paysmart', 'Add recurring paysmart payment', { 'Payment name': 'Gym', ...PAYSMART_BILLING }],
  ] as const) {
    test(`is told before a second payment is set up at ${gateway}`, async ({ app, page, demo }) => {
      const { id: client_id, business_id } = clientOf(demo, business);
      await openGateway({ app, demo, page }, `new@${business}`, gateway);
      await press(page, add);
      await fill(page, { 'Start date': '2030-06-13', 'Payment term': '10', 'Payment amount': '25', ...fields });
      await fill(page, { 'Name on card': 'New Client', 'Card number': VISA });
      await dialog(page).getByRole('checkbox').last().click();
      // A colleague is faster.
      const db = recordsOf(demo.db, business_id);
      // Put into the store while the form is open and filled in, so the form still rests on the
      // state before it.
      addMethod(db, client_id, 'Neil Ward', { ...CARD, gateway, billing: { street: '9 New Road' } });
      const terms = { start_date: '2030-06-14', term_count: 5, term_period: '7', amount: '25.00' };
      addSchedule(db, demo.clock, { ...terms, client_id, name: 'Gym' });
      // The first save is turned down with the news that something has changed. The second counts
      // as a decision taken in that knowledge and goes through, and one running payment is left
      // rather than two.
      await save(page);
      await expect(notice(page)).toContainText('has changed meanwhile');
      await save(page);
      await expect(notice(page)).toContainText('details have been saved');
      expect(db.recurring_payments.where({ client_id, state: 'running' })).toHaveLength(1);
    });
  }

  test("changes one line of the address at DebitSuccess, and keeps a colleague's", async ({ app, page, demo }) => {
    const client = demo.db.clients.find({ email: 'regular@ferny.example' })!;
    const method = demo.db.payment_methods.find({ client_id: client.id })!;
    // A known address to start from, set before the page is opened so that the form loads it.
    method.billing = { mobile: '21555123', street: '1 High St', suburb: 'Ponsonby', state: 'AKL', postcode: '1011' };
    await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
    await press(page, 'Update payment method');
    await fill(page, { 'Name on card': 'Reggie Palmer', 'Card number': VISA, Suburb: 'Grey Lynn' });
    // Changes the street while the form is open, as a colleague would. A new object is assigned,
    // and the form still shows the old street.
    method.billing = { ...method.billing, street: '9 New Road' };
    await dialog(page).getByLabel('I have read and accept').check();
    await save(page);
    await expect(notice(page)).toContainText('details have been saved');
    // The suburb comes from the form and the street from the colleague. Sending the whole address
    // as the form shows it would bring "1 High St" back.
    expect(demo.db.payment_methods.find({ client_id: client.id })?.billing).toMatchObject({
      street: '9 New Road',
      suburb: 'Grey Lynn',
    });
  });

  test('replaces a Paysmart payment, and not twice unasked after a lost answer', async ({ app, page, demo }) => {
    const { client_id } = await openGateway({ app, demo, page }, 'regular@orchard', 'paysmart');
    await press(page, 'Replace recurring payment');
    await fill(page, {
      'Payment name': 'Gym',
      'Start date': '2030-06-12',
      'Payment term': '4',
      'Payment amount': '30',
    });
    await fill(page, { 'Name on card': 'Reggie Palmer', 'Card number': VISA, ...PAYSMART_BILLING });
    await dialog(page).getByRole('checkbox').click();
    // The same action reads the client's record before that.
    await page.route('**/data/set/**', (route) =>
      route.request().postData()?.includes('recpayment') ? route.fetch().then(() => route.abort()) : route.continue(),
    );
    await save(page);
    await expect(notice(page)).toContainText('may have gone through');
    await save(page);
    await expect(question(page)).toContainText('Send again?');
    // The amount tells the new payment from those that the client already had, so one match means
    // that it was taken once.
    expect(demo.db.payments.where({ client_id, amount: '30.00' })).toHaveLength(1);
  });
});

test('with both gateways, a card whose answer was lost is found, and its page opened', async ({ app, page, demo }) => {
  await openGateway({ app, demo, page }, 'new@bridge', 'stripe-gocardless');
  await button(page, 'Add Card (Stripe)').click();
  await typeCard(page, VISA);
  demo.on(`set ${PaymentGateway.MANAGE_STRIPE_REQUEST}`, { lose: true, times: 1 });
  await save(page);
  await expect(notice(page)).toContainText('may have gone through');
  // Found without a second save: after the lost answer the page looks up the methods itself and
  // shows the card that was stored.
  await expect(page.locator('app-method-card')).toContainText('1111');
});

test('the payment editor adds a card for its client, and offers it at once', async ({ app, page, demo }) => {
  // The result is used as a filter further down, to pick out the payments of this client.
  const own = await openGateway({ app, demo, page }, 'new@bridge', 'transactions');
  await button(page, 'New transaction').click();
  await fill(page, { 'Payment amount': '12' });
  await button(page, 'Add Card or Bank Account?').click();
  await typeCard(page, VISA);
  await save(page);
  // The new card is already chosen in the editor, without reopening it or loading the page again.
  await expect(page.getByRole('switch', { name: 'card in Stripe' })).toBeChecked();
  // The card form has closed and the editor is left. The next save depends on this, as it must
  // reach the editor and not the card form.
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await save(page);
  await yes(page);
  await expect.poll(() => demo.db.payments.where(own)).toMatchObject([{ amount: '12.00', type: 'stripe' }]);
});

test.describe('the reconcile form', () => {
  // A Thursday: "Power Hour" was on Monday evening.
  test.use({ now: '2026-03-05 12:00' });

  test('adds a card for a client who has none, and charges it', async ({ app, page, demo }) => {
    const { id: client_id } = demo.sample.gina;
    // The client has a method in the sample data, and with one left the test would not begin from
    // an empty list.
    demo.db.payment_methods.remove({ client_id });
    await app.signIn('owner@northside.example');
    await app.open('/tabs/calendar');
    await page.locator('ion-segment-button', { hasText: 'Week' }).click();
    await button(page, 'Mon 02').click();
    await page.locator('app-event-item-component', { hasText: 'Power Hour' }).click();
    await dialog(page).getByText('Reconcile', { exact: true }).click();
    await page.locator('app-reconcile .client', { hasText: 'Gina Holt' }).click();
    await page.getByRole('switch', { name: 'Make a payment' }).click();
    // A type other than a card is chosen on purpose, so that the change to the stored card after
    // adding it can be seen.
    await page.getByLabel('Payment type').selectOption('Cheque');
    await button(page, 'Add Card or Bank Account?').click();
    await typeCard(page, VISA);
    await save(page);
    // Adding the card must not reset the form underneath: the payment is still switched on, and
    // the new card is selected.
    await expect(page.getByRole('switch', { name: 'Make a payment' })).toBeChecked();
    await expect(page.getByRole('switch', { name: 'stored card ending 1111' })).toBeChecked();
    expect(demo.db.payment_methods.where({ client_id })).toHaveLength(1);
    await button(page, 'Reconcile client').click();
    await expect(page.locator('ion-alert')).toContainText("using Gina Holt's card");
    await yes(page);
    // The payment is written after the answer to the question, hence the poll. Its type is
    // "stripe" and no longer the cheque chosen at first.
    await expect.poll(() => demo.db.payments.where({ client_id }).at(-1)).toMatchObject({ type: 'stripe' });
  });
});
