import { decodeQR } from 'qr/decode.js';
import { answerTo, giveEliACard, turnFormsOff } from '../bookings/booking';
import { browse, buyByCard } from '../store/shop';
import { button, dialog, tapBack } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-02 09:00' });

test('a client sees her figures and holdings, and shows a code that the kiosk can read', async ({
  app,
  page,
  demo,
}) => {
  await app.signIn('dana@northside.example');
  await app.open('/tabs/dashboard');
  await expect(page.getByRole('button', { name: /^Sessions [1-9]\d* Upcoming/ })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Past' })).toBeHidden();
  await expect(page.locator('app-membership-client-item-small').first()).toContainText('active');
  await page.locator('app-package-client-item-small').getByRole('button', { name: 'View sessions' }).first().click();
  await expect(page.locator('app-package-credit-allocation-component')).toBeVisible();
  await dialog(page)
    .getByRole('button', { name: /^(Back|Close)$/ })
    .first()
    .click();

  await button(page, 'Onsite Check-in').click();
  const data = await dialog(page)
    .getByAltText('Your check-in code')
    .evaluate(async (image: HTMLImageElement) => {
      await image.decode();
      const context = new OffscreenCanvas(200, 200).getContext('2d')!;
      context.fillStyle = getComputedStyle(image).backgroundColor;
      context.fillRect(0, 0, 200, 200);
      context.drawImage(image, 0, 0, 200, 200);
      return [...context.getImageData(0, 0, 200, 200).data];
    });
  const { id, custom_qr_code } = demo.sample.dana;
  expect([id, custom_qr_code]).toContain(decodeQR({ width: 200, height: 200, data: Uint8Array.from(data) }));
});

test('the business decides what the home shows', async ({ app, page, demo }) => {
  Object.assign(demo.sample.northside.client_area_settings, { hide_payments: 1, hide_online_store_purchases: 1 });
  await app.signIn('dana@northside.example');
  await app.open('/tabs/dashboard');
  await expect(page.locator('app-tiles .tile')).toHaveText([
    /Sessions/,
    /Classes/,
    /Assessments/,
    /Workout/,
    /Nutrition/,
  ]);
  await expect(page.locator('app-package-client-item-small')).toHaveCount(0);
});

test('a purchase shows on the home, also after a finance page has loaded the report', async ({ app, page, demo }) => {
  const openTab = (hasText: string) => page.locator('ion-tab-button', { hasText }).click();
  turnFormsOff(demo);
  giveEliACard(demo);
  await app.signIn('eli@northside.example');
  await app.open('/tabs/dashboard');
  await expect(button(page, 'Last payment -')).toBeVisible();
  await openTab('Store');
  await page
    .getByText(/\d available/)
    .first()
    .waitFor();
  await browse(page, ['Packages', 'Other'], '5 classes');
  await page.getByLabel('I accept the Terms').check();
  await buyByCard(page);
  await answerTo(page, 'for $85.00?');
  await expect(page.locator('app-package-client-item')).toContainText('5 classes');
  await tapBack(page);
  const report = page.waitForResponse(/clientsummary/);
  await button(page, 'Transactions').click();
  await report;
  await tapBack(page);
  await openTab('Dashboard');
  await expect(page.locator('app-package-client-item-small')).toContainText('5 left from 5');
});
