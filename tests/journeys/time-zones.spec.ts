import { periodsOf } from '../../demo/rules/payments/periods';
import { card, choose, openTab } from '../client-services/holdings';
import { fill } from '../payment-methods/capture';
import { openGateway } from '../payment-methods/gateway-page';
import { button, dialog, notice, tap } from '../support/parts';
import { expect, test } from '../support/test';

test.use({ now: '2026-03-02 12:00' });

// The business is in Sydney. It is noon there, so the phones have the same day.
test.describe('on a phone in Auckland', () => {
  test.use({ timezoneId: 'Pacific/Auckland' });

  test('a payment that was skipped in a new schedule is not charged', async ({ app, demo, page }) => {
    const own = await openGateway({ app, demo, page }, 'paid@westgate', 'gocardless');
    await button(page, 'New recurring payment').click();
    await fill(page, {
      'Payment name': 'Coaching',
      'Start date': '2026-03-28',
      'Payment term': '3',
      'Payment amount': '49.90',
    });
    // The clocks change within this week.
    const second = dialog(page).locator('app-period-rows').getByRole('group').nth(1);
    await expect(second).toContainText('04 April, 2026 - 10 April, 2026');
    await second.getByRole('button', { name: 'Skip period' }).click();
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('Recurring payment added');
    const schedule = demo.db.recurring_payments.find(own)!;
    expect(periodsOf(demo.db, schedule).map(({ from, deleted }) => [from, deleted])).toEqual([
      ['2026-03-28', 0],
      ['2026-04-04', 1],
      ['2026-04-11', 0],
    ]);
  });
});

test.describe('on a phone in Perth', () => {
  test.use({ timezoneId: 'Australia/Perth' });

  test('a scheduled pause that is saved unchanged stays as it is', async ({ app, demo, page }) => {
    const { member } = demo.sample;
    const held = demo.db.client_memberships.find({ client_id: member.id, type: 'active' })!;
    const [, , third] = periodsOf(demo.db, held);
    const pause = { pause_date_from: third!.from, pause_date_to: third!.to };
    Object.assign(held, pause);
    await app.signIn('owner@northside.example');
    await openTab(page, member, 'memberships');
    await choose(card(page, '2 classes a week'), 'Change pause');
    await page.getByRole('switch', { name: 'Set pause date range' }).click();
    await tap(page, 'Accept & continue');
    await expect(notice(page)).toContainText('Membership has been successfully paused');
    expect(held).toMatchObject(pause);
  });

  test("a staff member's first day stays as it is", async ({ app, demo, page }) => {
    const { tom } = demo.sample;
    const enrolled = tom.enrollment_date;
    await app.signIn('owner@northside.example');
    await app.open(`/trainer-management/${tom.id}`);
    await button(page, 'Save').click();
    await expect(page).toHaveURL('/trainer-management');
    expect(tom.enrollment_date).toBe(enrolled);
  });
});
