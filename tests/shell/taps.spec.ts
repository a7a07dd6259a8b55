import { answerTo, NOW, radio, tapClass, turnFormsOff } from '../bookings/booking';
import { button, openedPdf, tab } from '../support/parts';
import { expect, test } from '../support/test';

// Without its animation, a dialog closes within the tap too.
test.use({ now: NOW, contextOptions: { reducedMotion: 'no-preference' } });

test('menu entries and alerts open file choosers and windows within the tap, as Safari demands', async ({
  app,
  page,
  demo,
}) => {
  await app.signIn('owner@northside.example');
  await app.open('/setting-menu');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Change photo').click();
  await button(page, 'Photo Library').click();
  await chooser;

  await app.signIn('gina@northside.example');
  await app.open('/shared-documents');
  await page.getByText('House rules').click();
  expect(await openedPdf(page, () => button(page, 'View').click())).toMatch(/^%PDF/);

  turnFormsOff(demo);
  await tapClass(app, 'eli', demo.sample.workshop);
  await radio(page, 'Paypal').click();
  await button(page, 'Confirm booking').click();
  const paypal = page.waitForEvent('popup');
  await answerTo(page, 'PayPal opens in a new window', 'Open');
  await expect(button(await paypal, 'Pay')).toBeVisible();
});

test("the browser's Back closes a dialog on the first page of a visit too, and then leaves the app", async ({
  app,
  page,
}) => {
  const back = () => page.evaluate(() => history.back());
  await app.signIn('owner@northside.example');
  await app.open('/finances/expenses');
  for (let time = 0; time < 2; time++) {
    await button(page, 'New expense').click();
    await page.getByLabel('Supplier').waitFor();
    await back();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(page).toHaveURL('/finances/expenses');
  }
  await page.goBack();
  await expect(page).toHaveURL('about:blank');

  // Tabs replace the address of the first page.
  await app.open('/tabs/dashboard');
  for (const name of ['Past', 'Upcoming', 'Past']) {
    await tab(page, name).click();
    await page
      .locator(`app-dashboard-${name.toLowerCase()}`)
      .getByRole('button', { name: 'Filter by trainer' })
      .click();
    await expect(page.getByText('Select trainers')).toBeVisible();
    await back();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(page).toHaveURL(`/tabs/dashboard/${name.toLowerCase()}`);
  }
  await page.reload();
  await tab(page, 'Past').waitFor();
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});
