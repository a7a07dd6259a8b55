/*
 * Drives one membership through the app at four dates, and then compares the demo's records with
 * what the screens said. Each step opens with visitOn, which moves the clock, signs the owner in
 * and opens the client's profile. Within a step the order of the helpers matters: open needs the
 * profile's buttons, and backToProfile needs the dialogs to be closed. What one step leaves
 * behind, such as the declined card, is what the next one meets.
 */
import { balanceOf } from '../../demo/rules/payments/money';
import { periodsOf } from '../../demo/rules/payments/periods';
import { card, choose, period, press, showList } from '../client-services/holdings';
import { typeCard } from '../payment-methods/capture';
import { enter, row, save, toggle } from '../services/editors';
import { answer, button, dialog, notice, tap, tapBack } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-02 09:00' });

const [GOOD_CARD, DECLINED_CARD] = ['4242424242424242', '4000000000000002'];
/**
 * Weeks count from 0 on 9 March, so week 5 is 13 to 19 April, the first one after the pause.
 */
const FAILED_WEEK = 5;
/**
 * The pause of 30 March to 12 April covers exactly weeks 3 and 4.
 */
const isPaused = (week: number) => week === 3 || week === 4;

/** Only the clock is moved by hand; the records are read, never written. */
test('a linked membership runs for three months, with a pause and a failed payment', async ({ app, page, demo }) => {
  test.setTimeout(240_000);
  const { db, clock } = demo;
  const { id: client_id } = db.clients.find({ email: 'eli@northside.example' })!;
  const shown = card(page, 'Spring term');
  const summary = page.locator('app-statement-summary:visible');

  async function visitOn(day: string): Promise<void> {
    // The demo's clock goes first, because the browser takes its time from it. With the two apart,
    // the pages and the records would disagree about the day.
    clock.set(`${day} 09:00`);
    await page.clock.setFixedTime(clock.now());
    await app.signIn('owner@northside.example');
    await openProfile(page, 'Eli Marsh');
  }
  async function open(link: string, tab: string): Promise<void> {
    await button(page, link).click();
    await page.locator('ion-segment-button', { hasText: tab }).click();
  }
  async function backToProfile(): Promise<void> {
    // Back is tapped once the dialogs are gone, and the Info button then shows that the profile is
    // reached.
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await tapBack(page);
    await button(page, 'Info').waitFor();
  }
  async function addCard(label: string, number: string): Promise<void> {
    await open('Finances', 'Stripe');
    await button(page, label).click();
    await typeCard(page, number);
    await tap(page, 'Save');
    // The last four digits tell the cards apart: 4242 for the first, 0002 for the declined one.
    await expect(page.locator('app-stored-method-panel')).toContainText(number.slice(-4));
    // A closing dialog still takes the keys.
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  async function switchCardTo(digits: string): Promise<void> {
    await button(page, 'Set as default').click();
    await expect(page.locator('app-method-card')).toContainText(digits);
  }

  await test.step('March: a card is stored, and the membership is assigned, linked and set to pause', async () => {
    await visitOn('2026-03-02');
    await addCard('Add card', GOOD_CARD);
    await backToProfile();
    await open('Services', 'Memberships');
    await button(page, 'Assign membership').click();
    await row(page, 'Classes').getByRole('button').first().click();
    await row(page, '2 classes a week').getByRole('button').first().click();
    await enter(page, { 'Start date': '2026-03-09', 'Membership name': 'Spring term' });
    // The schedule is not linked on this form, because linking it afterwards from the membership's
    // card is part of the journey.
    await expect(toggle(page, 'Setup linked')).not.toBeChecked();
    await save(page);

    await choose(shown, 'Setup linked Stripe payment schedule');
    await tap(page, 'Setup linked Stripe payment schedule');
    await expect(shown).toContainText('View payments schedule');
    await choose(shown, 'Pause');
    await toggle(page, 'Set pause date range').click();
    await page.getByLabel('Pause from').selectOption({ label: '30 March, 2026' });
    await page.getByLabel('Pause to').selectOption({ label: '12 April, 2026' });
    await tap(page, 'Accept & continue');
    await expect(shown).toContainText('scheduled pause');
  });

  await test.step('in the pause: three weeks are paid, and the client gives a card that will be declined', async () => {
    await visitOn('2026-04-02');
    await open('Services', 'Memberships');
    await expect(shown.locator('app-badge')).toHaveText('paused');
    await shown.getByRole('button', { name: /View payments schedule/ }).click();
    await expect(period(page, 2)).toContainText('$30.00 (Paid)');
    await expect(period(page, 3)).toHaveClass(/is-struck/);
    await expect(page.locator('app-period-rows').getByRole('button')).toHaveCount(0);
    await tap(page, 'Back');
    await backToProfile();
    await addCard('New card', DECLINED_CARD);
    // Week 5 falls due while this card is the default, which is what makes its payment fail by the
    // next step.
    await switchCardTo('0002');
  });

  await test.step('after the pause: the failed week is owed, until it is retried with the first card', async () => {
    await visitOn('2026-04-14');
    await open('Services', 'Memberships');
    await expect(shown.locator('app-badge')).toHaveText('active');
    await choose(shown, 'Edit');
    // The s flag lets the pattern run across line breaks between the amount and the retry text.
    await expect(period(page, FAILED_WEEK)).toContainText(/\$30.00 \(Failed\).*Automatically retries until/s);
    await press(page, FAILED_WEEK, 'Stop');
    await answer(page, 'Yes');
    // Stop ends the retries but not the debt: the statement below still shows $30.00 as due.
    await expect(period(page, FAILED_WEEK)).not.toContainText('Automatically retries');
    await tap(page, 'Back');
    await backToProfile();

    await open('Finances', 'Transactions');
    await expect(summary).toContainText(/\$30.00\s*Amount due/);
    await page.locator('ion-segment-button', { hasText: 'Stripe' }).click();
    // The default goes back to the first card before Retry is pressed, as the declined one would
    // fail again.
    await switchCardTo('4242');
    await backToProfile();
    await open('Services', 'Memberships');
    await choose(shown, 'Edit');
    await press(page, FAILED_WEEK, 'Retry');
    await answer(page, 'Yes');
    await expect(notice(page)).toContainText('The payment has been taken');
    await expect(period(page, FAILED_WEEK)).toContainText('$30.00 (Paid)');
  });

  // Read after the steps above, because the first of them creates the membership.
  const held = db.client_memberships.find({ client_id })!;
  const periods = periodsOf(db, held);

  await test.step('June: it has finished, and ten of its twelve weeks gave credits and were paid', async () => {
    await visitOn('2026-06-02');
    await open('Finances', 'Transactions');
    await expect(summary).toContainText(/\$300.00\s*Charges total\s*\$300.00\s*Payments total\s*\$0.00\s*Balanced/);
    await backToProfile();
    await open('Services', 'Memberships');
    await expect(page.getByText('No active memberships found')).toBeVisible();
    await showList(page, 'History');
    await expect(shown.locator('app-badge')).toHaveText('finished');
    await shown.getByRole('button', { name: 'View classes' }).click();
    // Weeks 3 and 4 read "0 left from 2" and the others "2 left from 2", since no class is booked
    // in this journey.
    await expect(dialog(page).locator('app-list-row')).toContainText(
      periods.map((_, week) => `${isPaused(week) ? 0 : 2} left from 2`),
    );
  });

  // Charges and payments belong to a period through for_id. A failed payment is shown by its
  // status, so that it can't be mistaken for money received.
  const money = periods.map(({ id: for_id }) => ({
    charged: db.charges.where({ for_id }).map(({ charge }) => charge),
    payments: db.payments.where({ for_id }).map(({ amount, status }) => (status === 'failed' ? status : amount)),
  }));
  // Week 5 holds the failed attempt and then the retry, but a single charge. Ten weeks at 30.00
  // make the $300.00 of the statement.
  expect(money).toEqual(
    Array.from({ length: 12 }, (_, week) =>
      isPaused(week)
        ? { charged: [], payments: [] }
        : { charged: ['30.00'], payments: week === FAILED_WEEK ? ['failed', '30.00'] : ['30.00'] },
    ),
  );
  expect(balanceOf(db, client_id)).toBe(0);
  // An array has to match in length too, so a second schedule for this client would fail the test.
  expect(db.recurring_payments.where({ client_id })).toMatchObject([
    { client_membership_id: held.id, state: 'finished' },
  ]);
});
