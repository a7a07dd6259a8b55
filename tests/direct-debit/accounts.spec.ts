/*
 * Runs the direct-debit pages of a client's account in a browser against a demo service whose
 * clock stands at 12 June 2030. Except for the client's own view, a test starts with openGateway,
 * which leads to the account's gateway page and also returns the client_id for finding records in
 * demo.db. It then works through the page as staff would and compares what the account shows with
 * what the service has stored. Changes by a colleague are made straight in demo.db, and failures
 * are set with demo.on, both after the page has loaded and before the tap that should meet them.
 */
import type { Page } from '@playwright/test';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { fill } from '../payment-methods/capture';
import { openGateway, press, tab, yes } from '../payment-methods/gateway-page';
import { button, dialog, notice } from '../support/parts';
import { expect, test } from '../support/test';

/**
 * A locator searches again at each use, so the result of this call stays valid when the account is
 * drawn anew.
 */
const account = (page: Page) => page.locator('app-clients-debitsuccess-integration-component');

// The dates below hang on this clock: 1 July has to lie in the future, and a suspension from 13
// June has to start tomorrow.
test.use({ now: '2030-06-12 09:00' });

test('a new DebitSuccess schedule takes over from the running one, and can be suspended', async ({
  app,
  demo,
  page,
}) => {
  const { client_id } = await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
  await press(page, 'New recurring payment schedule');
  await press(page, 'Save');
  // Both rules are reported in one go, and the notice's text joins the two messages without a
  // space.
  await expect(notice(page)).toHaveText('Start date must be in the futureAmount must be above 0');
  await fill(page, { 'Start date': '2030-07-01', Amount: '80' });
  // The option is picked by its value, which is also what the record keeps as term_period; the
  // account shows it as "Fortnightly".
  await dialog(page).locator('select').selectOption('14');
  await press(page, 'Save');
  await expect(dialog(page)).toContainText('Email contract');
  await page.goBack();
  // The new schedule starts on 1 July, so the running one has to end a day earlier, on 30 June.
  await expect(account(page)).toContainText('End date: 30 Jun 2030');
  // Relies on the order of the records: the schedule that ran before comes first, the one just
  // made second.
  const [former, added] = demo.db.recurring_payments.where({ client_id });
  expect(added).toMatchObject({ start_date: '2030-07-01', amount: '80.00', term_period: '14' });
  expect(demo.db.periods.where({ of_id: former!.id }).at(-1)?.from).toBe('2030-06-30');

  // A modal that is still closing could take the next tap, so it has to be out of the page first.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await press(page, 'Suspend');
  await yes(page);
  await expect(account(page)).not.toContainText('Fortnightly');
  // The record was looked up before the suspension. It shows the new state because the demo
  // service changes records in place; waiting for the page above ensures that the change has
  // happened.
  expect(added?.state).toBe('cancelled');
});

test('a suspended schedule cannot be suspended again while the account is out of date', async ({ app, demo, page }) => {
  await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
  // The account has to be there before the failure is set, or a request of the first load could
  // use up its single time.
  await expect(account(page)).toBeVisible();
  // Matches the label only inside an outdated account, so a "Suspend" that works again would not
  // count.
  const suspend = page.locator('.is-stale').getByText('Suspend', { exact: true });
  demo.on(PaymentGateway.MANAGE_DEBITSUCCESS_REQUEST, { fail: 500, times: 1 });
  await press(page, 'Suspend');
  await yes(page);
  // The message may stand in more than one place, and a locator with several matches would fail
  // the check.
  await expect(page.getByText('The service has a problem').last()).toBeVisible();
  await expect(suspend).toBeVisible();
  await button(page, 'Try again').click();
  await expect(suspend).toHaveCount(0);
  // The suspension itself had worked: once the account is read again, there is no schedule left to
  // suspend.
  await expect(account(page)).toContainText('No recurring payments found');
});

test('a DebitSuccess suspension is made, noted and removed', async ({ app, demo, page }) => {
  const { client_id } = await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
  await press(page, 'New suspension');
  await dialog(page).getByText('for number of payment cycles').click();
  // Two cycles from 13 June end on 26 June, so a cycle is a week here. Twenty would run to 30
  // October and meet the suspension that the client already has.
  await fill(page, { 'Suspension start date': '2030-06-13', 'Number of payment cycles': '20' });
  await press(page, 'Save');
  await expect(notice(page)).toHaveText('The account is already suspended in this time');
  // Only the number changes; the refused form is still open with its start date.
  await fill(page, { 'Number of payment cycles': '2' });
  await press(page, 'Save');
  await expect(account(page)).toContainText('End date: 26 Jun 2030');

  await expect(page.locator('ion-modal')).toHaveCount(0);
  await press(page, 'Add note');
  await page.getByPlaceholder('Enter note here').fill('Knee injury');
  await press(page, 'Save');
  await expect(account(page)).toContainText('Note: Knee injury');

  await expect(page.locator('ion-modal')).toHaveCount(0);
  await press(page, 'Remove');
  await yes(page);
  await expect(account(page)).not.toContainText('Knee injury');
  // Matching against an array also checks its length, so exactly the earlier suspension is left.
  expect(demo.db.debit_suspensions.where({ client_id })).toMatchObject([{ note: 'Away for two weeks' }]);
});

test('a suspension that a colleague has removed already goes after the refusal', async ({ app, demo, page }) => {
  const { client_id } = await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
  // The suspension must be on the screen before it is removed behind the page's back, or there
  // would be nothing to press.
  await expect(account(page)).toContainText('Away for two weeks');
  demo.db.debit_suspensions.remove({ client_id });
  await press(page, 'Remove');
  await yes(page);
  await expect(notice(page)).toHaveText('This suspension no longer exists');
  await expect(account(page)).toContainText('No suspensions found');
});

test("a suspension note that was only looked at leaves a colleague's", async ({ app, demo, page }) => {
  const { client_id } = await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
  await press(page, 'Edit note');
  const note = page.getByPlaceholder('Enter note here');
  await expect(note).toHaveValue('Away for two weeks');
  const suspension = demo.db.debit_suspensions.find({ client_id })!;
  // Changes the record while the editor still holds the old text. Saving that untouched text must
  // not write it over the colleague's.
  suspension.note = 'Back on Monday';
  await press(page, 'Save');
  await expect(notice(page)).toHaveText('Suspension note saved');
  expect(suspension.note).toBe('Back on Monday');
});

test('the payment category is saved as it is chosen, and goes back when refused', async ({ app, demo, page }) => {
  const { id: business_id } = demo.db.businesses.find({ webaddr: 'ferny' })!;
  // Copies an existing category for its other fields. The id is cleared so that the new record
  // gets its own, and this happens before the page opens, so that the list offers it.
  const { id } = demo.db.payment_categories.add({
    ...demo.db.payment_categories.all()[0]!,
    id: undefined,
    business_id,
    name: 'Dues',
  });
  const { client_id } = await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
  const category = account(page).locator('select');
  demo.on('debitsuccess_payment_category', { refuse: 'Not now', times: 1 });
  await category.selectOption(id);
  await expect(notice(page)).toHaveText('Not now');
  // No category was set before, so the refused choice gives way to the empty value.
  await expect(category).toHaveValue('');
  await category.selectOption(id);
  // The select shows the choice before the service has stored it, so the record is polled.
  await expect.poll(() => demo.db.recurring_payments.find({ client_id })?.category_id).toBe(id);
});

test("an account that pays for a membership is offered the membership's own schedule", async ({ app, demo, page }) => {
  await openGateway({ app, demo, page }, 'member@ferny', 'debitsuccess');
  await expect(account(page)).toContainText('(connected membership)');
  await press(page, 'New suspension');
  await page.getByRole('button', { name: /^Suspend payments together/ }).click();
  await expect(page.locator('app-membership-recurring-payment-schedule-component')).toBeVisible();
});

test('a suspended Paysmart payment is not collected until it is resumed', async ({ app, demo, page }) => {
  const { client_id } = await openGateway({ app, demo, page }, 'regular@orchard', 'paysmart');
  // Counts anew at each call, which lets it serve as the probe of the poll below.
  const paid = () => demo.db.payments.where({ client_id }).length;
  const before = paid();
  await press(page, 'Suspend recurring payment');
  await fill(page, { 'Suspension start date': '2030-06-13' });
  await press(page, 'Create suspension');
  await expect(notice(page)).toHaveText('Please enter supension end date');
  // Without an end, the date that was just asked for is no longer needed.
  await dialog(page).getByText('Unlimited suspension').click();
  await press(page, 'Create suspension');
  await expect(page.locator('ion-modal')).toHaveCount(0);

  demo.clock.move({ days: 7 });
  await press(page, 'Remove suspension');
  await yes(page);
  await expect(button(page, 'Suspend recurring payment')).toBeVisible();
  // The week that passed under suspension is not collected at the moment of resuming either.
  expect(paid()).toBe(before);

  demo.clock.move({ days: 7 });
  await tab(page, 'Card payments').click();
  // Two weeks have passed but only one payment is added: the suspended week is not made up for
  // later.
  await expect.poll(paid).toBe(before + 1);
});

test('a client sees the own Paysmart payment without its actions', async ({ app, page }) => {
  await app.signIn('regular@orchard.example');
  await page.goto('/setting-payment-methods');
  // The payment has to be visible first; on a page that is still empty, the count of zero below
  // would prove nothing.
  await expect(page.getByText('Weekly training')).toBeVisible();
  await expect(page.getByRole('button', { name: /recurring/ })).toHaveCount(0);
});

test('a DebitSuccess schedule whose answer was lost is not sent again unasked', async ({ app, demo, page }) => {
  const { client_id } = await openGateway({ app, demo, page }, 'regular@ferny', 'debitsuccess');
  await press(page, 'New recurring payment schedule');
  await fill(page, { 'Start date': '2030-07-01', Amount: '80' });
  // The service carries the request out and only its answer is lost, as the single record at the
  // end shows.
  demo.on(PaymentGateway.DEBITSUCCESS_RECURRING_PAYMENT_REQUEST, { lose: true, times: 1 });
  await button(page, 'Save').click();
  await expect(account(page)).toContainText('$80.00');
  await button(page, 'Save').click();
  // The second tap has to end in a question, since sending again could create a second schedule.
  await expect(page.locator('ion-alert')).toContainText('Send again?');
  expect(demo.db.recurring_payments.where({ client_id, amount: '80.00' })).toHaveLength(1);
});
