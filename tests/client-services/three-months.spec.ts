import { recordsOf } from '../../demo/records/db';
import { periodsOf } from '../../demo/rules/payments/periods';
import { giveMembership } from '../../demo/rules/services/selling';
import { button, dialog } from '../support/parts';
import { openProfile } from '../support/profile';
import { expect, test } from '../support/test';
import { answer, card, choose, period, press, tap } from './holdings';

test.use({ now: '2026-03-02 09:00' });

test('a linked membership runs for three months, with a pause and a failed payment', async ({ app, page, demo }) => {
  test.slow();
  const { db, clock } = demo;
  const { id: client_id, business_id, first, last } = demo.sample.holder;
  const offer = db.memberships.find({ business_id, name: '2 classes a week' })!;
  const terms = { membership_name: 'Spring term', start_date: '2026-03-09', term_count: 12 };
  const held = giveMembership(recordsOf(db, business_id), clock, client_id, offer, terms);
  const periods = periodsOf(db, held);
  const method = db.payment_methods.find({ client_id })!;
  const shown = card(page, 'Spring term');

  async function visitOn(day: string): Promise<void> {
    clock.set(`${day} 09:00`);
    await page.clock.setFixedTime(clock.now());
    await app.signIn('owner@northside.example');
    await openProfile(page, `${first} ${last}`);
    await button(page, 'Services').click();
    await page.locator('ion-segment-button', { hasText: 'Memberships' }).click();
  }

  await visitOn('2026-03-02');
  await choose(shown, 'Setup linked Stripe payment schedule');
  await tap(page, 'Setup linked Stripe payment schedule');
  await expect(shown).toContainText('View payments schedule');
  await choose(shown, 'Pause');
  await page.getByRole('switch', { name: 'Set pause date range' }).click();
  await page.getByLabel('Pause from').selectOption({ label: '30 March, 2026' });
  await page.getByLabel('Pause to').selectOption({ label: '12 April, 2026' });
  await tap(page, 'Accept & continue');
  await expect(shown).toContainText('scheduled pause');

  await visitOn('2026-04-02');
  await expect(shown.locator('app-badge')).toHaveText('paused');
  await shown.getByRole('button', { name: /View payments schedule/ }).click();
  await expect(period(page, 2)).toContainText('$30.00 (Paid)');
  await expect(period(page, 3)).toHaveClass(/is-struck/);
  await expect(page.locator('app-period-rows').getByRole('button')).toHaveCount(0);

  method.last_digits = '0002';
  await visitOn('2026-04-14');
  await expect(shown.locator('app-badge')).toHaveText('active');
  await choose(shown, 'Edit');
  await expect(period(page, 5)).toContainText(/\$30.00 \(Failed\).*Automatically retries until/s);
  await press(page, 5, 'Stop');
  await answer(page, 'Yes');
  await expect(period(page, 5)).not.toContainText('Automatically retries');
  method.last_digits = '4242';
  await press(page, 5, 'Retry');
  await answer(page, 'Yes');
  await expect(period(page, 5)).toContainText('$30.00 (Paid)');

  await visitOn('2026-06-02');
  await expect(page.getByText('No active memberships found')).toBeVisible();
  await page.locator('app-clients-memberships').getByText('History', { exact: true }).click();
  await expect(shown.locator('app-badge')).toHaveText('finished');
  await shown.getByRole('button', { name: 'View classes' }).click();
  const isPaused = (week: number) => week === 3 || week === 4;
  await expect(dialog(page).locator('app-list-row')).toContainText(
    periods.map((_, week) => `${isPaused(week) ? 0 : 2} left from 2`),
  );

  const money = periods.map(({ id: for_id }) => ({
    charged: db.charges.where({ for_id }).map(({ charge }) => charge),
    payments: db.payments.where({ for_id }).map(({ amount, status }) => (status === 'failed' ? status : amount)),
  }));
  expect(money).toEqual(
    periods.map((_, week) =>
      isPaused(week)
        ? { charged: [], payments: [] }
        : { charged: ['30.00'], payments: week === 5 ? ['failed', '30.00'] : ['30.00'] },
    ),
  );
  expect(db.recurring_payments.where({ client_membership_id: held.id })).toMatchObject([{ state: 'finished' }]);
});
