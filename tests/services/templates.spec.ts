import type { Page } from '@playwright/test';
import { Package } from '#core/models/services/package';
import { DiscountAction } from '#core/models/services/promo-code';
import type { Db } from '../../demo/records/db';
import { button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';
import { control, enter, row, save, toggle } from './editors';

const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';

async function openList(page: Page, kind: string, category?: string): Promise<void> {
  await button(page, kind).click();
  if (!category) return;
  await row(page, category).getByRole('button').first().click();
  await page.waitForURL(/-list$/);
}

test.beforeEach(async ({ app }) => {
  await app.signIn('owner@northside.example');
  await app.open('/tabs/services');
});

test('a weekly membership with a start rule and a promo code', async ({ page, demo }) => {
  // Whether a template that is not saved yet may have codes is up to the server; the first save sends them.
  demo.on(DiscountAction.ASSIGN_DISCOUNT, { refuse: 'No such service' });
  await openList(page, 'Memberships', 'Classes');
  await button(page, 'New membership').click();
  await save(page);
  await expect(notice(page)).toContainText('Please fill in all required fields');

  await enter(page, {
    'Membership name': 'Early birds',
    'Number of periods': '6',
    Price: '12.5',
    'Number of classes': '2',
  });
  await toggle(page, 'Use global setting').click();
  await control(page, 'Starts on').selectOption('day_of_week');
  await control(page, 'Weekday').selectOption('Tuesday');
  await toggle(page, 'Allow online purchasing').click();
  await toggle(page, 'Allow to pay upfront full membership price $75.00?').click();
  await toggle(page, 'Discount/promo codes').click();
  await page.getByRole('button', { name: 'Promo codes' }).click();
  await button(page, 'Assign discount').click();
  await dialog(page).getByRole('button', { name: demo.sample.discounts.welcome.promocode }).click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('1 codes selected')).toBeVisible();
  await save(page);

  await expect(row(page, 'Early birds')).toContainText('$12.50/week');
  const saved = demo.db.memberships.find({ name: 'Early birds' })!;
  expect(saved).toMatchObject({
    term_count: 6,
    count_classes: 2,
    allow_once_off_purchase: 1,
    membership_enforce_start_date: 'tue',
    service_category_id: demo.db.memberships.find({ name: '2 classes a week' })!.service_category_id,
  });
  expect(demo.db.service_discounts.where({ service_id: saved.id })).toMatchObject([
    { discount_id: demo.sample.discounts.welcome.id },
  ]);
});

test('a free package without credits is asked about, survives a refusal, and can be removed', async ({
  page,
  demo,
}) => {
  await openList(page, 'Packages', 'Sessions');
  await row(page, '10 sessions').getByRole('button', { name: 'Edit' }).click();
  await enter(page, { Price: '', 'Number of sessions': '0' });
  await expect(control(page, 'Price')).toBeDisabled();
  await toggle(page, 'Package duration').click();

  demo.on(Package.SERVICE_REQUEST, { refuse: 'Not now', times: 1 });
  for (const told of ['Cannot save package', 'Package has been updated']) {
    await save(page);
    await expect(page.getByText('Your package price is update to $0.00, is this okay?')).toBeVisible();
    await button(page, 'Yes').click();
    await page.locator('ion-alert', { hasText: "You haven't allocated" }).getByRole('button', { name: 'Yes' }).click();
    await expect(notice(page)).toContainText(told);
  }
  const tenSessions = demo.db.packages.find({ name: '10 sessions' })!;
  expect(tenSessions).toMatchObject({ total_cost: '0.00', count_sessions: 0, package_term_period: '' });

  await expect(row(page, '10 sessions')).toContainText('Free');
  await row(page, '10 sessions').getByRole('button', { name: 'Edit' }).click();
  await button(page, 'Remove').click();
  await button(page, 'Yes').click();
  await expect(notice(page)).toContainText('removed');
  await expect(row(page, '10 sessions')).toHaveCount(0);
  expect(demo.db.packages.get(tenSessions.id)).toBeUndefined();
});

test('a new product gets its photo after it is created, also when nobody hears of it', async ({ page, demo }) => {
  await openList(page, 'Products', 'Gear');
  await button(page, 'New product').click();
  await enter(page, { 'Product name': 'Foam roller', Price: '9' });
  await toggle(page, 'Stock control').click();
  await button(page, 'One less').click();
  await button(page, 'One more').click();
  await button(page, 'Change photo').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Photo Library').click();
  await (await chooser).setFiles({ name: 'band.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') });
  await expect(page.locator('app-person-header img')).toBeVisible();
  demo.on('upload product_photo', { lose: true });
  await save(page);

  await expect(notice(page)).toContainText('New product has been created, but its photo may be missing');
  await expect(row(page, 'Foam roller').locator('img')).toBeVisible();
  expect(demo.db.products.find({ name: 'Foam roller' })).toMatchObject({ stock_turned_on: 1, stock_quantities: 1 });
});

test('a new template shows after a search that found nothing', async ({ page }) => {
  await openList(page, 'Class Templates');
  await page.getByPlaceholder('Search class').fill('Pilates');
  await expect(page.getByText('No class templates')).toBeVisible();
  await button(page, 'New class template').first().click();
  await enter(page, { 'Class name': 'Core 30', Duration: '30', Spaces: '8', 'Price per person': '17.5' });
  await save(page);
  await expect(row(page, 'Core 30')).toBeVisible();
});

const EDITED = [
  {
    list: 'Packages',
    category: 'Sessions',
    find: ({ packages }: Db) => packages.find({ name: '10 sessions' }),
    field: 'Package name',
    theirs: { total_cost: '640.00' },
  },
  {
    list: 'Memberships',
    category: 'Classes',
    find: ({ memberships }: Db) => memberships.find({ name: '2 classes a week' }),
    field: 'Membership name',
    theirs: { count_classes: 3 },
  },
  {
    list: 'Products',
    category: 'Gear',
    find: ({ products }: Db) => products.find({ name: 'Yoga mat' }),
    field: 'Product name',
    theirs: { stock_quantities: 1 },
  },
  {
    list: 'Class Templates',
    find: ({ class_templates }: Db) => class_templates.find({ name: 'Yoga Basics' }),
    field: 'Class name',
    theirs: { max_number: 5 },
  },
  {
    list: 'Session Templates',
    find: ({ session_templates }: Db) => session_templates.find({ name: 'Rehab' }),
    field: 'Session name',
    theirs: { duration: 1200 },
  },
];
for (const { list, category, find, field, theirs } of EDITED) {
  test(`what a colleague changes while one text is edited stays: ${list}`, async ({ page, demo }) => {
    const template = find(demo.db)!;
    await openList(page, list, category);
    await row(page, template.name).first().getByRole('button', { name: 'Edit' }).click();
    await enter(page, { [field]: 'Renamed' });
    Object.assign(template, theirs);
    await save(page);
    await expect(row(page, 'Renamed')).toBeVisible();
    expect(template).toMatchObject({ name: 'Renamed', ...theirs });
  });
}
