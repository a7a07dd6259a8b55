import type { Locator, Page } from '@playwright/test';
import { Services } from '#core/models/services/services';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { laterOn } from '../support/later';
import { openWith } from '../support/open-with';
import { button, dialog, expectOnePage, notice } from '../support/parts';
import { expect, test } from '../support/test';

const rows = (page: Page) => page.locator('app-list-row:visible');
const row = (page: Page, text: string) => rows(page).filter({ hasText: text });
const titles = (page: Page) => rows(page).locator('.title');

async function dragUp(page: Page, moved: Locator): Promise<void> {
  await moved.locator('ion-reorder').hover();
  const [handle, top] = [await moved.locator('ion-reorder').boundingBox(), await rows(page).first().boundingBox()];
  await page.mouse.down();
  await page.mouse.move(handle!.x + 10, handle!.y - 20, { steps: 4 });
  await page.mouse.move(handle!.x + 10, top!.y + 10, { steps: 8 });
  await page.mouse.up();
}

test.beforeEach(async ({ app }) => {
  await app.signIn('owner@northside.example');
  await app.open('/tabs/services');
});

test('staff see only the kinds of services that they may manage', async ({ app, page, demo }) => {
  const kinds = page.getByRole('main').getByRole('button');
  await expect(kinds).toHaveCount(6);
  const ines = demo.db.trainers.find({ email: 'ines@northside.example' })!;
  ines.permissions = [...ines.permissions, 'PRODUCTS'];
  await app.signIn(ines.email);
  await app.open('/tabs/services');
  await expect(kinds).toHaveText(['Products', 'Discounts']);
  await app.open('/services-class-template-list');
  await expect(page).toHaveURL(/dashboard/);
});

test('when the last category goes the list shows everything, and can start a new one', async ({ page, demo }) => {
  await button(page, 'Products').click();
  for (const name of ['Vouchers', 'Gear']) {
    await button(page, 'Manage categories').click();
    await dialog(page).getByRole('button', { name }).click();
    await button(page, 'Remove').click();
    await button(page, 'Yes').click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  await expect(page).toHaveURL('/services-product-list');
  await expect(titles(page)).toHaveText([
    'Towel',
    'Bottle',
    'Balance top-up',
    'T-shirt',
    'Resistance bands',
    'Yoga mat',
    'Gift voucher',
  ]);

  await page.getByPlaceholder('Search product').fill('kettlebell');
  await expect(page.getByText('No products')).toBeVisible();
  await expect(button(page, 'New product')).toHaveCount(1);

  await button(page, 'Categories').click();
  await button(page, 'New category').click();
  await page.getByLabel('Product category name').fill('Drinks');
  await button(page, 'Add').click();
  await expect(page).toHaveURL('/services-categories');
  await expect(titles(page)).toHaveText(['Drinks', 'Other']);
  expect(demo.db.service_categories.where({ service: 'product' })).toMatchObject([{ name: 'Drinks' }]);
  await button(page, 'Other').click();
  await expect(page).toHaveURL('/services-product-list');
  await expect(titles(page)).toHaveCount(7);
});

test('packages are put in order by dragging, unless the server refuses', async ({ page, demo }) => {
  const orderOf = (name: string) => demo.db.packages.find({ name })?.order;
  await button(page, 'Packages').click();
  await button(page, 'Other').click();
  await expect(row(page, 'A month of classes')).toContainText('unlimited');
  await dragUp(page, row(page, 'A month of classes'));
  await expect(notice(page)).toHaveText('New sort order saved');
  expect(['A month of classes', '5 classes'].map(orderOf)).toEqual([1, 2]);
  expect(demo.requests.find(({ action }) => action === Services.SET_SORT_ORDER)?.body['category_id']).toBe('');

  demo.on(Services.SET_SORT_ORDER, { refuse: 'Not now' });
  await dragUp(page, row(page, '5 classes'));
  await expect(notice(page)).toHaveText('Not now');
  await expect(titles(page)).toHaveText(['A month of classes', '5 classes']);
});

test('after a save "Forward" does not bring back the editor with the old price', async ({ page }) => {
  await button(page, 'Packages').click();
  await button(page, 'Other').click();
  const pack = row(page, '5 classes');
  await pack.getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Price').fill('120');
  await button(page, 'Save').click();
  await expect(pack).toContainText('$120.00');
  await expectOnePage(page);
  await page.goForward();
  await expect(page).toHaveURL('/services-package-list');
  await expect(pack).toContainText('$120.00');
  await expect(button(page, 'Save')).toHaveCount(0);
});

test('with a client handed over, a tap on a template starts its assignment', async ({ page, demo }) => {
  await button(page, 'Memberships').click();
  await button(page, 'All inclusive').click();
  await expect(row(page, 'Half a year')).toContainText('$20.00/week');
  await page.locator('app-catalogue-list').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/services-categories');

  const client = demo.db.clients.get(
    demo.db.clients.find((one) => one.parent_family_account_id)!.parent_family_account_id,
  )!;
  await openWith(page, '/services-membership-list', { type: 'membership', client });
  await expect(titles(page)).toHaveText(['Unlimited', 'Half a year']);
  await expect(button(page, 'Edit')).toHaveCount(0);
  await expect(page.getByText('Active Clients')).toHaveCount(0);
  await row(page, 'Half a year').getByText('Duration').click();
  await expect(page).toHaveURL('/services-membership');
  expect(demo.requests.find(({ action }) => action === 'get_list_family_accounts')?.body['client_id']).toBe(client.id);
});

test('a class template is made, loses its cancellation policy, and is removed', async ({ page, demo }) => {
  const spin = () => demo.db.class_templates.find({ name: 'Spin' });
  await button(page, 'Class Templates').click();
  await button(page, 'New class template').click();
  await page.getByLabel('Class name').fill('Spin');
  await page.getByLabel('Duration').fill('45');
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Please fill in all required fields');
  await page.getByLabel('Spaces').fill('8');
  await page.getByLabel('Price per person').fill('17.5');
  await page.getByRole('switch', { name: 'Cancellation policy' }).click();
  await page.getByRole('textbox', { name: 'Notice' }).fill('3');
  await page.getByRole('switch', { name: 'Shared room/resource' }).click();
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Please select room');
  await page.getByRole('combobox', { name: 'Room' }).selectOption({ label: 'Bike room' });
  await button(page, 'Online booking restrictions').click();
  await dialog(page).getByRole('switch', { name: 'Payment only' }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await button(page, 'Save').click();
  await expect(row(page, 'Spin | $17.50')).toContainText('45 minutes');
  const rule = {
    restrict_booking_opts: 'payment_only',
    shared_room_event_id: demo.db.rooms.find({ name: 'Bike room' })!.id,
  };
  expect(spin()).toMatchObject({ duration: 2700, max_number: 8, cancellation_policy: 3, ...rule });

  await row(page, 'Spin').getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('switch', { name: 'Cancellation policy' }).click();
  await page.getByRole('switch', { name: 'Unlimited' }).click();
  await button(page, 'Save').click();
  await expect(row(page, 'Spin')).toContainText('unlimited');
  expect(spin()).toMatchObject({ max_number: -1, cancellation_policy: 0, ...rule });

  await row(page, 'Spin').getByRole('button', { name: 'Edit' }).click();
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toHaveText('Class template successfully removed');
  await expect(titles(page)).toHaveCount(3);
});

test('templates stay searched when the phone is taken up again', async ({ page, demo }) => {
  await button(page, 'Session Templates').click();
  await page.getByPlaceholder('Search session').fill('Rehab');
  await expect(titles(page)).toHaveCount(1);
  const loaded = page.waitForResponse(`**/${SessionTemplate.GET_ALL_SERVICES_REQUEST}/`);
  await laterOn(page, demo, '2036-03-06 08:00');
  await loaded;
  await expect(page.getByPlaceholder('Search session')).toHaveValue('Rehab');
  await expect(titles(page)).toHaveCount(1);
});

test('session templates keep a dragged order, and their trainers', async ({ page, demo }) => {
  const rehab = demo.db.session_templates.find({ name: 'Rehab' })!;
  await button(page, 'Session Templates').click();
  await dragUp(page, row(page, 'Rehab |'));
  await expect.poll(() => rehab.order).toBe(1);
  await row(page, 'Rehab |').getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('button', { name: '1 trainer selected' }).click();
  await dialog(page).getByRole('checkbox', { name: 'Tom Reyes' }).click();
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('2 trainers selected')).toBeVisible();
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('session template has been updated');
  expect(rehab.trainer_ids.map((id) => demo.db.trainers.get(id)?.first_name)).toEqual(['Mara', 'Tom']);
});

test('a discount is made for some services, switched off, and removed', async ({ page, demo }) => {
  await button(page, 'Discounts').click();
  await button(page, 'New discount').click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Summer');
  await page.getByRole('textbox', { name: 'Discount code' }).fill('welcome10');
  await page.getByRole('textbox', { name: 'Discount', exact: true }).fill('12.5');
  await page.getByRole('button', { name: '6 packages selected' }).click();
  await page.getByPlaceholder('Search packages').fill('classes');
  await expect(dialog(page).getByRole('checkbox')).toHaveCount(3);
  await dialog(page).getByRole('checkbox', { name: 'All packages' }).click();
  await button(page, 'Apply').click();
  await expect(page.getByText('4 packages selected')).toBeVisible();
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('This discount code already exists');
  await page.getByRole('textbox', { name: 'Discount code' }).fill('SUMMER');
  await button(page, 'Save').click();
  await expect(row(page, 'SUMMER')).toContainText('12.5%');
  const summer = demo.db.discounts.find({ promocode: 'SUMMER' })!;
  const links = () => demo.db.service_discounts.where({ discount_id: summer.id, service_type: 'package' });
  expect(links().map(({ service_id }) => demo.db.packages.get(service_id)?.name)).toEqual([
    '10 partner sessions',
    'Starter hour',
    '10 sessions',
    'Free trial',
  ]);

  await page.getByRole('button', { name: 'Summer · SUMMER' }).click();
  await page.getByRole('switch', { name: 'Active' }).click();
  await button(page, 'Save').click();
  await expect(notice(page)).toHaveText('Discount updated successfully');
  expect([summer.is_active, links().length]).toEqual([0, 4]);

  await page.getByRole('button', { name: 'Summer · SUMMER' }).click();
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(page).toHaveURL('/services-discount-list');
  await expect(row(page, 'Summer')).toHaveCount(0);
  await dragUp(page, row(page, 'FRIEND5'));
  await expect(notice(page)).toHaveText('New sort order saved');
  expect(demo.sample.discounts.friend.order).toBe(0);
});
