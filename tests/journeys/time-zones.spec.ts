/*
 * Checks that dates and times follow the business's clock in Sydney, whatever time zone the phone
 * is set to. The first two groups save forms that hold dates, and compare the records with the
 * days chosen or with the values from before. The later groups are made by loops, which register
 * the same tests again for each time zone. Where a test needs special data, it is written straight
 * into the demo's records before the page that shows it is opened.
 */
import { recordsOf } from '../../demo/records/db';
import { addBooking } from '../../demo/rules/bookings/booking';
import { periodsOf } from '../../demo/rules/payments/periods';
import { card, choose, openTab } from '../client-services/holdings';
import { fill } from '../payment-methods/capture';
import { openGateway } from '../payment-methods/gateway-page';
import { giveEliACard, row, turnFormsOff } from '../bookings/booking';
import { openItem } from '../store/shop';
import { answer, button, dialog, notice, tap } from '../support/parts';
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
    // Sydney and Auckland both set their clocks back on 5 April 2026. Seven times 24 hours from
    // midnight on 4 April end at 23:00 on 10 April, a day too early for the next period.
    await expect(second).toContainText('04 April, 2026 - 10 April, 2026');
    await second.getByRole('button', { name: 'Skip period' }).click();
    await button(page, 'Save').click();
    await expect(notice(page)).toContainText('Recurring payment added');
    const schedule = demo.db.recurring_payments.find(own)!;
    // The skipped period stays in the list with deleted set to 1, and the one after it keeps its
    // own start.
    expect(periodsOf(demo.db, schedule).map(({ from, deleted }) => [from, deleted])).toEqual([
      ['2026-03-28', 0],
      ['2026-04-04', 1],
      ['2026-04-11', 0],
    ]);
  });
});

test.describe('on a phone in Perth', () => {
  // Perth is three hours behind Sydney in March, so midnight in Sydney is still 21:00 of the day
  // before on this phone. A date turned into a moment and back could slip by one day.
  test.use({ timezoneId: 'Australia/Perth' });

  test('a scheduled pause that is saved unchanged stays as it is', async ({ app, demo, page }) => {
    const { member } = demo.sample;
    const held = demo.db.client_memberships.find({ client_id: member.id, type: 'active' })!;
    const [, , third] = periodsOf(demo.db, held);
    // The two dates are kept apart from the membership, so that the last check compares the saved
    // record with the values from before.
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
    // Reaching the list shows that the save is over, so the record can be read and compared with
    // the earlier date.
    await expect(page).toHaveURL('/trainer-management');
    expect(tom.enrollment_date).toBe(enrolled);
  });
});

// At 21:30 in Sydney it is 02:30 on the same day in Los Angeles, and already 00:30 on 3 March in
// Kiritimati.
for (const timezoneId of ['America/Los_Angeles', 'Australia/Sydney', 'Pacific/Kiritimati']) {
  test.describe(`on a phone in ${timezoneId}`, () => {
    test.use({ now: '2026-03-02 21:30', timezoneId });

    test("a class of this evening can be booked, and is cancelled by the business's clock", async ({
      app,
      demo,
      page,
    }) => {
      const { dana, northside, workshop } = demo.sample;
      Object.assign(workshop, { date: '2026-03-02 23:30:00', class_cancellation_policy_type: 'hours' });
      await app.signIn('dana@northside.example');
      await app.open('/tabs/bookings/classes');
      await page.getByRole('tab', { name: 'Week' }).click();
      await row(page, workshop.description).getByText('Book', { exact: true }).waitFor();

      // The booking is put into the records directly, since the rest of the test is about
      // cancelling it.
      addBooking(recordsOf(demo.db, northside.id), workshop, dana.id, { booked_by_client: 1 });
      // The class starts at 23:30, two hours from now. A limit of 2 hours is just met and costs
      // nothing, while a limit of 3 hours has passed, so the class is charged.
      for (const [hours, isCharged] of [
        [2, false],
        [3, true],
      ] as const) {
        workshop.class_cancellation_policy = hours;
        await app.open('/tabs/bookings/my-booking');
        await row(page, workshop.description).click();
        await button(page, 'Cancel this booking').click();
        // The question is never answered, so the booking is still there for the second round.
        const question = page.locator('ion-alert');
        // Awaited before the count below, because a count of 0 would also hold while the alert has
        // yet to appear.
        await expect(question).toContainText('Are you sure you want to cancel this class booking?');
        await expect(question.getByText('will still be charged')).toHaveCount(isCharged ? 1 : 0);
      }
    });

    test('a package that ends tomorrow has not expired', async ({ app, demo, page }) => {
      const held = demo.db.client_packages.find({ client_id: demo.sample.dana.id })!;
      // The phone in Kiritimati already has this date, while for the business it is still
      // tomorrow.
      Object.assign(held, { expiry_date: '2026-03-03' });
      await app.signIn('dana@northside.example');
      await app.open('/client-finances-my-purchases');
      await expect(page.getByText('Expires: 03 Mar, 2026')).toBeVisible();
    });

    test("the calendar opens on the business's day", async ({ app, page }) => {
      await app.signIn('owner@northside.example');
      await app.open('/tabs/calendar');
      // By its own clock the phone in Kiritimati would open on 3 March.
      await expect(page.locator('app-date-bar')).toContainText('2 March');
    });
  });
}

// 08:00 in Sydney is 13:00 on 1 March in Los Angeles, and 21:30 is 00:30 on 3 March in Kiritimati.
// One phone is a day behind the business and the other a day ahead.
for (const [timezoneId, now] of [
  ['America/Los_Angeles', '2026-03-02 08:00'],
  ['Pacific/Kiritimati', '2026-03-02 21:30'],
] as const) {
  test.describe(`where it is another day, in ${timezoneId}`, () => {
    test.use({ now, timezoneId });

    test("a membership starts on the business's day, and is paid at once", async ({ app, demo, page }) => {
      // Forms and card are settled before the item is opened, so that Buy leads straight to the
      // question about the payment.
      turnFormsOff(demo);
      giveEliACard(demo);
      await openItem(app, 'eli@northside.example', ['Memberships', 'All inclusive'], 'Half a year');
      await expect(page.getByLabel('Start date')).toHaveValue('2026-03-02');
      await button(page, 'Buy').click();
      // The start date is today for the business, so the first payment is due now. A phone that is
      // a day behind would take the same date for tomorrow.
      await expect(page.locator('ion-alert')).toContainText('The payment will be processed immediately.');
      await answer(page, 'Yes');
      await expect(notice(page)).toContainText('bought successfully');
    });

    test("a payment and an invoice are dated on the business's day", async ({ app, page }) => {
      await app.signIn('owner@northside.example');
      await app.open('/finances/payments');
      await button(page, 'New payment').click();
      await expect(dialog(page).getByLabel('Payment date')).toHaveValue('2026-03-02');
      await app.open('/finances/invoices');
      await button(page, 'New invoice').click();
      await expect(dialog(page).getByLabel('Issue date')).toHaveValue('2026-03-02');
    });
  });
}
