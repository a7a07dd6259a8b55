import type { Page } from '@playwright/test';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { StoreItem } from '#core/models/services/store-item';
import { answerTo, giveEliACard, NOW, openPaypal, paymentsOf, tapClass, turnFormsOff } from '../bookings/booking';
import { fill, typeCard } from '../payment-methods/capture';
import { laterOn } from '../support/later';
import { button, dialog, notice, tapBack } from '../support/parts';
import { expect, test } from '../support/test';
import { applyCode, browse, buyByCard, card, clientOf, openItem } from './shop';

const ELI = 'eli@northside.example';
const VISA = '4111111111111111';

test.use({ now: NOW });
test.beforeEach(({ demo }) => turnFormsOff(demo));

test('a package is bought with a code, the terms and a card added on the way', async ({ app, page, demo }) => {
  await openItem(app, ELI, ['Packages', 'Other'], '5 classes');
  await applyCode(page, ' ');
  await expect(notice(page)).toHaveText('Enter the discount code');
  await applyCode(page, 'WINTER20');
  await expect(notice(page)).toContainText('Invalid code');
  await applyCode(page, 'welcome10');
  await expect(page.locator('app-facts').last()).toHaveText(/Discount\s*\$8.50\s*Price\s*\$76.50/);
  await button(page, 'Buy').click();
  await expect(notice(page)).toHaveText('Please read and accept the Term & Condition!');
  await page.getByLabel('I accept the Terms').check();
  await buyByCard(page);
  await typeCard(page, VISA);
  await button(page, 'Save').click();
  await answerTo(page, 'purchase this package for $76.50 (Welcome)?');
  await expect(notice(page)).toHaveText('Package has been bought successfully');
  await expect(page.locator('app-package-client-item')).toContainText('5 classes');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['76.50 stripe']);
  await tapBack(page);
  await expect(button(page, 'Recurring Payments')).toBeVisible();
});

test('an item that was left open shows in the morning what it costs by then', async ({ app, page, demo }) => {
  await openItem(app, ELI, ['Packages', 'Other'], '5 classes');
  await page.getByLabel('Discount code').fill('welcome10');
  demo.db.packages.find({ name: '5 classes' })!.total_cost = '95.00';
  await laterOn(page, demo, '2026-03-03 08:00');
  await expect(page.locator('app-facts').last()).toHaveText(/Price\s*\$95.00/);
  await expect(page.getByLabel('Discount code')).toHaveValue('welcome10');
});

test('a discount that has shrunk since the code was applied is named before it counts', async ({ app, page, demo }) => {
  giveEliACard(demo);
  await openItem(app, ELI, ['Packages', 'Other'], '5 classes');
  await applyCode(page, 'WELCOME10');
  await expect(page.getByText('Discount 10%')).toBeVisible();
  demo.sample.discounts.welcome.discount = '5';
  await page.getByLabel('I accept the Terms').check();
  await buyByCard(page);
  await answerTo(page, 'for $80.75 (Welcome)?');
  await expect.poll(() => paymentsOf(demo, demo.sample.eli)).toEqual(['80.75 stripe']);
});

test('a fully discounted package needs no payment method', async ({ app, page, demo }) => {
  await openItem(app, ELI, ['Packages', 'Other'], '5 classes');
  await applyCode(page, 'FREEPASS');
  await page.getByLabel('I accept the Terms').check();
  await button(page, 'Buy with 100% discount').click();
  await answerTo(page, 'for $0.00');
  await expect(page).toHaveURL(/my-purchases/);
  expect(demo.db.client_packages.where({ client_id: demo.sample.eli.id })).toMatchObject([{ owing: '0.00' }]);
  expect(paymentsOf(demo, demo.sample.eli)).toEqual([]);
});

test('a membership is paid at once, and not twice after a lost answer', async ({ app, page, demo }) => {
  giveEliACard(demo);
  await openItem(app, ELI, ['Memberships', 'All inclusive'], 'Half a year');
  await applyCode(page, 'FRIEND5');
  await page.getByRole('switch', { name: /Pay now \$515.00/ }).click();
  await page.getByLabel('Start date').fill('2026-03-01');
  await button(page, 'Buy').click();
  await expect(notice(page)).toHaveText('Start date not be smaller than today');
  await page.getByLabel('Start date').fill('2026-03-09');
  demo.on('client_store_buy_item', { lose: true, times: 1 });
  await button(page, 'Buy').click();
  await expect(page.locator('ion-alert')).not.toContainText('immediately');
  await answerTo(page, 'with upfront payment $515.00 (Bring a friend)?');
  await expect.poll(() => paymentsOf(demo, demo.sample.eli)).toEqual(['515.00 stripe']);
  await button(page, 'Buy').click();
  await answerTo(page, 'you already have this membership assigned: "Half a year"', 'No');
  expect(demo.db.client_memberships.where({ client_id: demo.sample.eli.id })).toMatchObject([
    { start_date: '2026-03-09', upfront_paid_amount: '515.00' },
  ]);
});

test('the last product in stock is bought through PayPal, at the second attempt', async ({ app, page, demo }) => {
  demo.db.products.find({ name: 'Towel' })!.stock_quantities = 1;
  await openItem(app, ELI, ['Products', 'Gear'], 'Towel');
  for (const choice of ['Cancel', 'Pay']) {
    await button(page, 'Buy').click();
    await button(page, 'Pay with Paypal').click();
    const popup = await openPaypal(page, () => answerTo(page, 'this product for $18.00?'));
    await button(popup, choice).click({ noWaitAfter: true });
    await expect(notice(page)).toHaveText(choice === 'Pay' ? /Product has been bought/ : 'Payment is canceled', {
      timeout: 30_000,
    });
  }
  await expect(page.locator('app-product-client-item')).toContainText('Towel');
  expect(paymentsOf(demo, demo.sample.eli)).toEqual(['18.00 paypal']);

  await tapBack(page);
  await page.locator('ion-tab-button', { hasText: 'Store' }).click();
  await page.getByRole('button', { name: /^Products/ }).click();
  await button(page, 'Gear').click();
  // Announced as disabled, it still takes the tap that says why.
  await expect(card(page, 'Towel').getByRole('button', { name: 'Buy' })).toBeDisabled();
  await card(page, 'Towel').locator('ion-button').click();
  await expect(page.getByRole('tooltip')).toHaveText('Out of Stock');
});

test('the confirmation shows the current price, and a declined card buys nothing', async ({ app, page, demo }) => {
  await openItem(app, 'gina@northside.example', ['Products', 'Gear'], 'T-shirt');
  demo.db.products.find({ name: 'T-shirt' })!.product_price = '39.00';
  await buyByCard(page);
  await expect(page.locator('ion-alert')).toContainText('for $39.00?');
  demo.db.products.find({ name: 'T-shirt' })!.product_price = '42.00';
  await laterOn(page, demo, '2026-03-02 09:30');
  await expect(page.getByText('$42.00')).not.toHaveCount(0);
  await answerTo(page, 'for $39.00?');
  await answerTo(page, 'for $42.00?');
  await expect(notice(page)).toHaveText('Your card was declined.');
  expect(demo.db.client_products.where({ client_id: demo.sample.gina.id, name: 'T-shirt' })).toEqual([]);
});

test('a store opened from a booking offers only what can pay for it, and leads back', async ({ app, page, demo }) => {
  giveEliACard(demo);
  const event = Object.assign(demo.db.events.get(demo.sample.membersLift.id)!, {
    restrict_booking_opts: 'package_membership',
    restrict_booking_package_ids: [demo.db.packages.find({ name: '5 classes' })!.id],
    restrict_booking_membership_ids: [],
  });
  await tapClass(app, 'eli', event);
  await page.getByRole('button', { name: 'Buy from Store' }).click();
  await expect(page.locator('app-stores-menu-component')).toHaveText(
    /Packages\s*1 available\s*Memberships\s*0 available\s*$/,
  );
  await button(page, 'Back').last().click();
  await expect(page).toHaveURL(/event-class-booking/);
  await expect(page.locator('app-stores-menu-component')).toHaveCount(0);
  await page.getByRole('button', { name: 'Buy from Store' }).click();
  await page.getByText('1 available').waitFor();
  await browse(page, ['Packages'], '5 classes');
  await page.getByLabel('I accept the Terms').check();
  await buyByCard(page);
  await answerTo(page, 'for $85.00?');
  await expect(page).toHaveURL(/event-class-booking/);
  await expect(page.getByRole('radio', { name: 'Use Package' })).toBeChecked();

  await expect(page.locator('app-store-detail')).toHaveCount(0);
  await tapBack(page);
  await page.locator('ion-tab-button', { hasText: 'Store' }).click();
  await expect(page.getByRole('button', { name: /^Packages/ })).toContainText('6 available');
});

for (const business of ['lakeside', 'westgate', 'bridge', 'dunes', 'ferny', 'orchard']) {
  test(`a stored method pays what was shown at ${business}`, async ({ app, page, demo }) => {
    const email = `paid@${business}.example`;
    // Paysmart is sent no code.
    const amount = business === 'orchard' ? '85.00' : '76.50';
    const before = paymentsOf(demo, clientOf(demo, email)).length;
    await openItem(app, email, ['Packages'], '5 classes');
    await applyCode(page, 'WELCOME10');
    await expect(page.getByText(business === 'orchard' ? 'the full price is charged' : 'Discount 10%')).toBeVisible();
    await expect(page.locator('app-facts').last()).toContainText(amount);
    await button(page, 'Buy').click();
    await answerTo(page, amount);
    await expect(page).toHaveURL(/my-purchases/);
    expect(paymentsOf(demo, clientOf(demo, email)).slice(before)).toEqual([expect.stringContaining(amount)]);
  });
}

test('a stored Paysmart method is not charged twice unasked after a lost answer', async ({ app, page, demo }) => {
  const email = 'paid@orchard.example';
  const before = paymentsOf(demo, clientOf(demo, email)).length;
  await openItem(app, email, ['Packages'], '5 classes');
  demo.on(PaymentGateway.MANAGE_PAYSMART_REQUEST, { lose: true, times: 1 });
  await button(page, 'Buy').click();
  await answerTo(page, '85.00');
  await expect(notice(page)).toContainText('may have gone through');
  await button(page, 'Buy').click();
  await answerTo(page, 'Send again?', 'Cancel');
  expect(paymentsOf(demo, clientOf(demo, email))).toHaveLength(before + 1);
});

async function fillDebitAccount(page: Page): Promise<void> {
  await dialog(page).locator('ion-segment-button', { hasText: 'Bank Account' }).click();
  await fill(page, { Bank: '12', Branch: '3113', Account: '0003099', Suffix: '11', 'Account name': 'New Client' });
  await fill(page, { Mobile: '21555123', Street: '1 High St', Suburb: 'Ponsonby', State: 'AKL', Postcode: '1011' });
  await dialog(page).getByLabel('I have read and accept').check();
}

test("DebitSuccess's form does not buy again unasked after a lost answer", async ({ app, page, demo }) => {
  await openItem(app, 'new@ferny.example', ['Memberships'], 'Half a year');
  await button(page, 'Buy').click();
  await fillDebitAccount(page);
  await page.route('**/data/set/**', (route) => route.fetch().then(() => route.abort()), { times: 1 });
  await button(page, 'Save').click();
  await expect(notice(page).locator('.toast-danger')).toBeVisible();
  await button(page, 'Save').click();
  await answerTo(page, 'Send again?', 'Cancel');
  const client_id = clientOf(demo, 'new@ferny.example').id;
  expect(demo.db.client_memberships.where({ client_id, membership_name: 'Half a year' })).toHaveLength(1);
});

for (const [code, owing, buyRequests] of [
  ['', '20.00', 0],
  ['WELCOME10', '18.00', 1],
] as const) {
  test(`a membership for ${owing} is bought with a new DebitSuccess account`, async ({ app, page, demo }) => {
    await openItem(app, 'new@ferny.example', ['Memberships'], 'Half a year');
    await page.getByLabel('Discount code').fill(code);
    await button(page, 'Buy').click();
    await fillDebitAccount(page);
    await button(page, 'Save').click();
    await expect(notice(page)).toHaveText('Membership has been bought successfully');
    const client_id = clientOf(demo, 'new@ferny.example').id;
    expect(demo.db.client_memberships.where({ client_id, membership_name: 'Half a year' })).toMatchObject([{ owing }]);
    expect(demo.requests.filter(({ action }) => action === 'client_store_buy_item')).toHaveLength(buyRequests);
  });
}

test('the Paysmart form carries the code of a package', async ({ app, page, demo }) => {
  await openItem(app, 'new@orchard.example', ['Packages'], '5 classes');
  await applyCode(page, 'WELCOME10');
  await button(page, 'Buy').click();
  await answerTo(page, 'for $76.50 (Welcome)?');
  await expect(dialog(page).locator('app-facts')).toHaveText(/^\s*Payment amount\s*\$76\.50\s*$/);
  await fill(page, {
    'Start date': '2026-03-02',
    'Name on card': 'New Client',
    'Card number': VISA,
    Address: '1 High St',
  });
  await fill(page, {
    Suburb: 'Kew',
    State: 'VIC',
    PostCode: '3101',
    'Mobile Phone': '0412345678',
    Birthday: '1990-03-03',
  });
  await dialog(page).getByRole('checkbox').click();
  const raiseTo = (total_cost: string) => {
    for (const offer of demo.db.packages.where({ name: '5 classes' })) offer.total_cost = total_cost;
  };
  // The price rises while the form is filled in, and once more while the phone is away.
  raiseTo('90.00');
  await button(page, 'Save').click();
  await expect(page.locator('ion-alert')).toContainText('for $81.00 (Welcome)?');
  raiseTo('95.00');
  await laterOn(page, demo, '2026-03-02 09:30');
  await expect(page.locator('app-facts', { hasText: '$85.50' })).not.toHaveCount(0);
  await answerTo(page, 'for $81.00 (Welcome)?');
  await answerTo(page, 'for $85.50 (Welcome)?');
  await expect(page).toHaveURL(/my-purchases/);
  expect(paymentsOf(demo, clientOf(demo, 'new@orchard.example'))).toEqual(['85.50 paysmart_credit_card']);
  const sent = demo.requests.findLast(
    ({ action, verb }) => verb === 'set' && action === PaymentGateway.MANAGE_PAYSMART_REQUEST,
  );
  expect(sent?.body).toMatchObject({ recpayment: { payment_amount: 85.5 } });
});

test('a price that rises while the DebitSuccess form is filled in is asked about', async ({ app, page, demo }) => {
  await openItem(app, 'new@ferny.example', ['Memberships'], 'Half a year');
  await button(page, 'Buy').click();
  await fillDebitAccount(page);
  for (const offer of demo.db.memberships.where({ name: 'Half a year' })) offer.payment_amount = '25.00';
  await button(page, 'Save').click();
  await answerTo(page, '25.00?', 'No');
  const held = () => demo.db.client_memberships.where({ client_id: clientOf(demo, 'new@ferny.example').id });
  const before = held().length;
  await button(page, 'Save').click();
  await answerTo(page, '25.00?');
  await expect(page).toHaveURL(/my-purchases/);
  expect(held().slice(before)).toMatchObject([{ membership_name: 'Half a year', owing: '25.00' }]);
});

test('a new DebitSuccess client is asked when the price has risen', async ({ app, page, demo }) => {
  await openItem(app, 'new@ferny.example', ['Memberships'], 'Half a year');
  for (const offer of demo.db.memberships.where({ name: 'Half a year' })) offer.payment_amount = '25.00';
  await button(page, 'Buy').click();
  await answerTo(page, '25.00?', 'No');
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('opened by its address, the Store tab is the chosen one', async ({ app, page }) => {
  await app.signIn(ELI);
  // The settings that bring its button arrive after the page.
  const shown = page.locator('app-stores-menu').waitFor();
  await page.route('**/data/get/**', (route) => shown.then(() => route.continue()));
  await app.open('/tabs/stores');
  await expect(page.locator('ion-tab-button.tab-selected')).toHaveText('Store');
  await page.locator('ion-tab-button', { hasText: 'Bookings' }).click();
  await expect(page.locator('ion-tab-button.tab-selected')).toHaveText('Bookings');
});

test('the menu says that it is old when it did not load again', async ({ app, page, demo }) => {
  await app.signIn(ELI);
  await app.open('/tabs/stores');
  await expect(page.getByRole('button', { name: /^Packages/ })).toBeVisible();
  demo.on(StoreItem.GET_DATA_REQUEST, { fail: 503, times: 1 });
  await page.evaluate(() => window.testDoor.state.storeState.expire());
  const again = button(page, 'Try again');
  await again.click();
  await expect(again).toHaveCount(0);
  await expect(page.getByRole('button', { name: /^Packages/ })).toBeVisible();
});

test('a kept code that made the item free is checked again', async ({ app, page, demo }) => {
  await openItem(app, ELI, ['Packages', 'Other'], '5 classes');
  await applyCode(page, 'FREEPASS');
  await expect(button(page, 'Buy with 100% discount')).toBeVisible();
  await button(page, 'Back').last().click();
  await expect(page.locator('app-store-detail')).toHaveCount(0);
  for (const code of demo.db.discounts.where({ promocode: 'FREEPASS' })) code.end_date = '2026-03-01';
  await browse(page, [], '5 classes');
  await page.getByLabel('I accept the Terms').check();
  await button(page, 'Buy with 100% discount').click();
  await expect(notice(page)).toContainText('Invalid code');
  await expect(page.locator('app-facts').last()).toHaveText(/^\s*Price\s*\$85.00/);
});
