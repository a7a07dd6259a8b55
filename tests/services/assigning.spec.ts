import type { Page } from '@playwright/test';
import { Package } from '#core/models/services/package';
import { PromoCode } from '#core/models/services/promo-code';
import type { ClientRecord } from '../../demo/records/people';
import { balanceOf } from '../../demo/rules/payments/money';
import { periodsOf } from '../../demo/rules/payments/periods';
import { laterOn } from '../support/later';
import { openFor } from '../support/open-for';
import { answer, button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { control, enter, row, save, toggle } from './editors';

async function startAssigning(page: Page, client: ClientRecord, kind: string, category: string, name: string) {
  await openFor(page, client, `/clients-services/${kind}s`);
  await button(page, `Assign ${kind}`).click();
  await page.waitForURL('/services-categories');
  await page.locator('app-services-categories app-list-row', { hasText: category }).getByRole('button').first().click();
  await page.locator('app-catalogue-list app-list-row', { hasText: name }).getByRole('button').first().click();
  await expect(page.getByRole('heading', { name: `Assign ${kind} to ${client.first} ${client.last}` })).toBeVisible();
}

async function payCash(page: Page): Promise<void> {
  await dialog(page).getByLabel('Payment type').selectOption('Cash');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
}

test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

test('a ten-pack is shared with the family, discounted and paid', async ({ page, demo }) => {
  const { db, sample } = demo;
  const ana = db.clients.find({ first: 'Ana', last: 'Costa' })!;
  const balance = balanceOf(db, ana.id);
  await startAssigning(page, ana, 'package', 'Sessions', '10 sessions');
  await expect(toggle(page, 'Automatically renew')).toBeDisabled();
  await control(page, 'Discount code').selectOption(sample.discounts.welcome.id);
  await expect(page.getByText('Price: $495.00 with discount applied')).toBeVisible();
  await page.getByRole('button', { name: 'Share with family members' }).click();
  await dialog(page).getByText('Teo Costa').click();
  await button(page, 'Apply').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await toggle(page, 'Make a payment').click();
  const before = db.client_packages.where({ client_id: ana.id });
  await save(page);
  await button(page, 'Yes').click();
  await payCash(page);

  await expect(page).toHaveURL('/clients-services/packages');
  const held = db.client_packages.where({ client_id: ana.id }).find((one) => !before.includes(one))!;
  expect(held).toMatchObject({ owing: '495.00', count_sessions: 10, expiry_date: demo.clock.day(84) });
  expect(held.share_with).toEqual([db.clients.find({ first: 'Lia', last: 'Costa' })!.id]);
  expect(db.charges.where({ for_id: held.id })).toMatchObject([{ charge: '495.00' }]);
  expect(balanceOf(db, ana.id)).toBe(balance);
});

test('a client pays the price that shows when a package is assigned, also when the template has changed since', async ({
  page,
  demo,
}) => {
  const { db, sample } = demo;
  await startAssigning(page, sample.kim, 'package', 'Other', '5 classes');
  const template = db.packages.find({ name: '5 classes' })!;
  const { total_cost } = template;
  await enter(page, { 'Number of classes': '6' });
  template.total_cost = '99.00';
  await save(page);
  // The client has one already.
  await answer(page, 'Yes');
  await expect(page).toHaveURL('/clients-services/packages');
  const held = db.client_packages.where({ client_id: sample.kim.id, package_name: '5 classes' }).at(-1);
  expect(held).toMatchObject({ owing: total_cost, count_classes: 6 });
});

test('a chosen discount counts although the codes do not load again', async ({ page, demo }) => {
  const { db, sample, clock } = demo;
  const client = sample.cardPayer;
  await startAssigning(page, client, 'package', 'Sessions', '10 sessions');
  await control(page, 'Discount code').selectOption(sample.discounts.welcome.id);
  await expect(page.getByText('Price: $495.00')).toBeVisible();
  const answers = [
    [{ fail: 503 }, 'has a problem'],
    [{ refuse: 'Not now' }, 'Not now'],
  ] as const;
  for (const [answer, told] of answers) {
    demo.on(PromoCode.CODE, answer);
    await laterOn(page, demo, `${clock.day(1)} 09:00`);
    await expect(notice(page)).toContainText(told);
  }
  await save(page);
  await expect(dialog(page).getByLabel('Payment amount')).toHaveValue('495');
  expect(db.client_packages.where({ client_id: client.id }).at(-1)).toMatchObject({ owing: '495.00' });
});

test('a package is split into payments that add up, and a second one is asked about', async ({ page, demo }) => {
  const { db, sample } = demo;
  const client = sample.cardPayer;
  const assign = () => startAssigning(page, client, 'package', 'Other', '5 classes');
  await assign();
  await expect(toggle(page, 'Make a payment')).toBeChecked();
  await toggle(page, 'Create split recurring payments').click();
  await expect(toggle(page, 'Make a payment')).not.toBeChecked();
  await save(page);
  await expect(notice(page)).toContainText('Please enter the number of split payments');
  await expect(page.getByText('per week')).toHaveCount(0);
  await enter(page, { 'Number of payments': '3' });
  await expect(page.getByText('$28.33 per week')).toBeVisible();
  await control(page, 'Discount code').selectOption(sample.discounts.ended.id);
  await expect(page.getByText('$28.33 per week (before discount)')).toBeVisible();
  await save(page);
  await expect(notice(page)).toContainText('Unable to assign package');
  await control(page, 'Discount code').selectOption('');
  await save(page);

  await expect(page).toHaveURL('/clients-services/packages');
  const schedule = db.recurring_payments.find({ client_id: client.id, name: '5 classes' })!;
  expect(periodsOf(db, schedule)).toMatchObject([
    { amount: '28.33', state: 'paid' },
    { amount: '28.33' },
    { amount: '28.34' },
  ]);

  await assign();
  await save(page);
  await expect(page.getByText('This package has already been assigned')).toBeVisible();
});

test('after a lost answer the app warns that the client has the package, and asks before sending it again', async ({
  page,
  demo,
}) => {
  const client = demo.sample.cardPayer;
  const assign = () => startAssigning(page, client, 'package', 'Other', '5 classes');
  await assign();
  await toggle(page, 'Make a payment').click();
  demo.on(Package.ASSIGN_CLIENT_REQUEST, { lose: true, times: 1 });
  await save(page);
  await expect(notice(page)).toContainText('may have gone through');
  await save(page);
  await expect(page.getByText('This package has already been assigned')).toBeVisible();
  await answer(page, 'No');

  // A restart.
  await assign();
  await save(page);
  await answer(page, 'Yes');
  await expect(page.locator('ion-alert')).toContainText('Send again?');
  await answer(page, 'Cancel');
  expect(demo.db.client_packages.where({ client_id: client.id, package_name: '5 classes' })).toHaveLength(1);
});

for (const [state, steering] of [
  ['had not loaded', { fail: 500 }],
  ['was still loading', { delay: 3000 }],
] as const) {
  test(`the app also warns if the list of packages ${state}`, async ({ page, demo }) => {
    demo.on(Package.CLIENT_REQUEST, { ...steering, times: 1 });
    const answered = page.waitForResponse((response) => response.url().includes(Package.CLIENT_REQUEST));
    await startAssigning(page, demo.sample.dana, 'package', 'Other', '5 classes');
    await answered;
    await save(page);
    await expect(page.getByText('This package has already been assigned')).toBeVisible();
  });
}

test('a linked membership leaves out the skipped period', async ({ page, demo }) => {
  const { db, sample, clock } = demo;
  const client = sample.cardPayer;
  await startAssigning(page, client, 'membership', 'Other', 'Monday start');
  await save(page);
  await expect(notice(page)).toContainText('Membership start date is required');
  await enter(page, { 'Start date': clock.day(), 'Number of periods': '3' });
  await expect(page.locator('app-period-preview app-list-row')).toHaveCount(3);
  await toggle(page, 'Setup linked').click();
  await page.getByRole('button', { name: /^Skip/ }).nth(1).click();
  await save(page);

  await expect(page).toHaveURL('/clients-services/memberships');
  await expect(page.locator('app-membership-client-item', { hasText: 'Monday start' })).toBeVisible();
  const held = db.client_memberships.find({ client_id: client.id, membership_name: 'Monday start' })!;
  expect(periodsOf(db, held)).toMatchObject([{ state: 'paid', amount: '25.00' }, { deleted: 1 }, { deleted: 0 }]);
});

test('a membership that is paid now is charged once, in full', async ({ page, demo }) => {
  const { db, sample, clock } = demo;
  const client = db.clients.find({ first: 'Kim' })!;
  const balance = balanceOf(db, client.id);
  await startAssigning(page, client, 'membership', 'Other', 'Monday start');
  await enter(page, { 'Start date': clock.day() });
  await control(page, 'Discount code').selectOption(sample.discounts.friend.id);
  await toggle(page, 'Pay now $160 full membership cost for 8 week?').click();
  await save(page);
  await payCash(page);

  await expect(page).toHaveURL('/clients-services/memberships');
  const held = db.client_memberships.find({ client_id: client.id, membership_name: 'Monday start' })!;
  expect(held).toMatchObject({ upfront_paid: 1, upfront_paid_amount: '160.00' });
  expect(balanceOf(db, client.id)).toBe(balance);
});

test.describe('staff who only assign', () => {
  test.beforeEach(({ app, demo }) => {
    const { ines } = demo.sample;
    ines.permissions = [...ines.permissions, 'CLIENTS', 'CLIENTS_PACKAGES_MEMBERSHIPS'];
    return app.signIn(ines.email);
  });

  test('are not offered a payment that they may not take', async ({ page, demo }) => {
    await startAssigning(page, demo.sample.cardPayer, 'membership', 'Other', 'Monday start');
    await expect(toggle(page, 'Rollover')).toBeVisible();
    await expect(toggle(page, /^Pay now/)).toHaveCount(0);
  });

  test('cannot manage categories', async ({ page, demo }) => {
    await openFor(page, demo.sample.cardPayer, '/clients-services/products');
    await button(page, 'Assign product').click();
    await row(page, 'Gear').waitFor();
    await expect(button(page, 'Manage categories')).toHaveCount(0);
  });
});

test('a toast tells that discount codes did not load, since without one the full price is charged', async ({
  page,
  demo,
}) => {
  demo.on(PromoCode.CODE, { refuse: 'No discounts today' });
  await startAssigning(page, demo.sample.cardPayer, 'package', 'Sessions', '10 sessions');
  await expect(notice(page)).toContainText('No discounts today');
});

test('a second tap on Save assigns nothing, and the next assignment is asked about', async ({ page, demo }) => {
  const client = demo.sample.cardPayer;
  const fillIn = async () => {
    await startAssigning(page, client, 'membership', 'Other', 'Monday start');
    await enter(page, { 'Start date': demo.clock.day() });
    await expect(page.locator('app-period-preview')).toBeVisible();
  };
  await fillIn();
  // The second tap comes with the toast, while the page is still leaving.
  await button(page, 'Save').evaluate(async (element: HTMLElement) => {
    element.click();
    while (!document.querySelector('#korvane-notice')) await new Promise(requestAnimationFrame);
    element.click();
  });
  await expect(page.locator('app-membership-client-item', { hasText: 'Monday start' }).first()).toBeVisible();
  expect(demo.db.client_memberships.where({ client_id: client.id, membership_name: 'Monday start' })).toHaveLength(1);

  await fillIn();
  await save(page);
  await expect(page.getByText('This membership has already been assigned')).toBeVisible();
});

test('a sold-out product can be assigned, and removed in the list of its holders', async ({ app, page, demo }) => {
  const { db } = demo;
  const client = db.clients.find({ first: 'Kim' })!;
  const towel = Object.assign(db.products.find({ name: 'Towel' })!, { stock_turned_on: 1, stock_quantities: 0 });
  await startAssigning(page, client, 'product', 'Gear', 'Towel');
  await expect(page.getByText('This product is out of stock')).toBeVisible();
  await save(page);
  await expect(page).toHaveURL('/clients-services/products');
  const held = db.client_products.find({ client_id: client.id, product_id: towel.id })!;
  expect(db.charges.where({ for_id: held.id })).toHaveLength(1);

  await app.open('/tabs/services');
  await button(page, 'Products').click();
  await row(page, 'Gear').getByRole('button').first().click();
  await row(page, 'Towel').locator('app-facts').getByRole('button').last().click();
  await row(page, 'Client: Kim Lowe').getByRole('button').click();
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(row(page, 'Client: Kim Lowe')).toHaveCount(0);
  expect(db.charges.where({ for_id: held.id })).toEqual([]);
});

test('cancelling a package in the list of its holders reloads the list, and the count in the catalogue', async ({
  app,
  page,
}) => {
  await app.open('/tabs/services');
  await button(page, 'Packages').click();
  await row(page, 'Sessions').getByRole('button').first().click();
  const count = page.locator('app-catalogue-list app-list-row', { hasText: '10 sessions' }).locator('app-facts button');
  const before = Number(/\d+/.exec(await count.innerText()));
  await count.click();
  const cards = page.locator('app-package-client-item');
  await expect(cards).toHaveCount(before);
  await cards.first().getByRole('button', { name: 'More' }).click();
  await button(page, 'Cancel').click();
  await button(page, 'Yes').click();
  await expect(cards).toHaveCount(before - 1);
  await page.locator('app-services-package-actives').getByRole('button', { name: 'Back' }).click();
  await expect(count).toContainText(String(before - 1));
});
