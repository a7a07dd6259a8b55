import { Membership } from '#core/models/services/membership';
import { recordsOf } from '../../demo/records/db';
import { addSchedule, periodsOf } from '../../demo/rules/payments/periods';
import { giveMembership } from '../../demo/rules/services/selling';
import { fill } from '../payment-methods/capture';
import { openWith } from '../support/open-with';
import { answer, dialog, notice, tap } from '../support/parts';
import { expect, test } from '../support/test';
import { card, choose, openTab, period, press, showList } from './holdings';

test.use({ now: '2026-03-02 09:00' });

test.describe('at a Stripe business', () => {
  test.beforeEach(({ app }) => app.signIn('owner@northside.example'));

  test('a period is repriced and put back, skipped and restored, and a failed one is retried', async ({
    page,
    demo,
  }) => {
    const client_id = demo.sample.latePayer.id;
    const [failed, next] = periodsOf(demo.db, demo.db.client_memberships.find({ client_id })!);
    await openTab(page, demo.sample.latePayer, 'memberships');
    await choose(card(page, '2 classes a week'), 'Edit');
    for (const amount of ['25.00', '30.00']) {
      await press(page, 1, 'Change amount');
      await period(page, 1).getByRole('textbox').fill(amount);
      await press(page, 1, 'Save amount');
      await expect(period(page, 1)).toContainText(`$${amount}`);
      expect(next!.amount).toBe(amount);
    }

    await press(page, 1, 'Skip period');
    await page.getByRole('switch', { name: /Skip membership credits/ }).click();
    await tap(page, 'Skip both payment & charge');
    await expect(period(page, 1)).toHaveClass(/is-struck/);
    expect(next).toMatchObject({ deleted: 1, skip_charge: 1, skip_credits: 1 });
    demo.on(Membership.RECURRING_PERIOD_REQUEST, { refuse: 'Not now', times: 1 });
    await press(page, 1, 'Restore period');
    await answer(page, 'Yes');
    await expect(notice(page)).toContainText('Unable to restore this period');
    await press(page, 1, 'Restore period');
    await answer(page, 'Yes');
    await expect(period(page, 1)).not.toHaveClass(/is-struck/);
    expect(next).toMatchObject({ deleted: 0, skip_charge: 0, skip_credits: 0 });

    await press(page, 0, 'Retry');
    await answer(page, 'Yes');
    await expect(notice(page)).toContainText('Your card was declined.');
    demo.db.payment_methods.find({ client_id })!.last_digits = '4242';
    await press(page, 0, 'Retry');
    await answer(page, 'Yes');
    await expect(period(page, 0)).toContainText('$30.00 (Paid)');
    expect(failed!.state).toBe('paid');
  });

  test('after a lost answer the periods load again, and a second retry asks first', async ({ page, demo }) => {
    const [failed] = periodsOf(demo.db, demo.db.client_memberships.find({ client_id: demo.sample.latePayer.id })!);
    await openTab(page, demo.sample.latePayer, 'memberships');
    await choose(card(page, '2 classes a week'), 'Edit');
    demo.on(Membership.RETRY_CHARGE_REQUEST, { fail: 504, times: 1 });
    await press(page, 0, 'Retry');
    failed!.stop_failed_charges = 1;
    await answer(page, 'Yes');
    await expect(period(page, 0)).not.toContainText('Stop');
    await press(page, 0, 'Retry');
    await answer(page, 'Yes');
    await expect(page.locator('ion-alert')).toContainText('Send again?');
    await answer(page, 'Cancel');
    await press(page, 0, 'Skip payment period');
    await answer(page, 'Yes');
    await expect(period(page, 0)).toHaveClass(/is-struck/);
    expect(failed).toMatchObject({ state: 'failed', deleted: 1 });
  });

  test('linking again after a lost answer asks first', async ({ page, demo }) => {
    const link = 'Setup linked Stripe payment schedule';
    await openTab(page, demo.sample.holder, 'memberships');
    await choose(card(page, 'scheduled pause'), link);
    demo.on(Membership.MANAGEMENT_REQUEST, { lose: true, times: 1 });
    await tap(page, link);
    await expect(card(page, 'scheduled pause')).toContainText('View payments schedule');
    await tap(page, link);
    await expect(page.locator('ion-alert')).toContainText('Send again?');
  });

  test('a linked membership cannot be saved before its periods have loaded', async ({ page, demo }) => {
    await openTab(page, demo.sample.latePayer, 'memberships');
    demo.on(Membership.PAYMENT_PERIODS_REQUEST, { refuse: 'Not now', times: 1 });
    await choose(card(page, '2 classes a week'), 'Edit');
    await page.getByLabel('Price').fill('35');
    await expect(dialog(page).getByRole('button', { name: 'Save', exact: true })).toBeDisabled();
    await tap(page, 'Try again');
    await expect(period(page, 1)).toContainText('$35.00');
    await tap(page, 'Save');
    await expect(card(page, '2 classes a week')).toContainText('$35.00/week');
  });

  test('the holders of a template load again after a lost answer', async ({ page, demo }) => {
    const held = demo.db.client_memberships.find({ client_id: demo.sample.latePayer.id })!;
    await page.goto('/tabs/dashboard');
    await page.locator('ion-tab-bar').waitFor();
    await openWith(page, '/services-membership-actives', { membership: demo.db.memberships.get(held.membership_id) });
    const shown = card(page, `${demo.sample.latePayer.first} ${demo.sample.latePayer.last}`);
    await choose(shown, 'Cancel');
    demo.on(Membership.MANAGEMENT_REQUEST, { fail: 504, times: 1 });
    held.type = 'cancelled';
    await tap(page, 'Accept');
    await expect(shown).toHaveCount(0);
  });

  test('a membership is paused, the pause is changed and ended; a later cancellation is taken back', async ({
    page,
    demo,
  }) => {
    const held = demo.db.client_memberships.find({ client_id: demo.sample.member.id, type: 'active' })!;
    const [, second, third] = periodsOf(demo.db, held);
    await openTab(page, demo.sample.member, 'memberships');
    const shown = card(page, '2 classes a week');
    const pause = async (action: string, from: string, to: string) => {
      await choose(shown, action);
      await page.getByRole('switch', { name: 'Set pause date range' }).click();
      await page.getByLabel('Pause from').selectOption(from);
      await page.getByLabel('Pause to').selectOption(to);
      await tap(page, 'Accept & continue');
    };
    await pause('Pause', third!.id, second!.id);
    await expect(notice(page)).toContainText('Pause to date must be greater than pause from date');
    await page.getByLabel('Pause to').selectOption(third!.id);
    await tap(page, 'Accept & continue');
    await expect(shown).toContainText('scheduled pause');
    await pause('Change pause', second!.id, third!.id);
    await expect.poll(() => [held.pause_date_from, held.pause_date_to]).toEqual([second!.from, third!.to]);
    await choose(shown, 'Remove pause');
    await answer(page, 'Yes');
    await expect(shown).not.toContainText('scheduled pause');

    await choose(shown, 'Cancel');
    await dialog(page).getByLabel('Membership cancellation date').fill('2026-04-01');
    await tap(page, 'Accept');
    await expect(shown).toContainText('SCHEDULED CANCEL');
    await choose(shown, 'Remove scheduled cancellation');
    await answer(page, 'Accept');
    await expect(shown).not.toContainText('SCHEDULED CANCEL');

    await choose(shown, 'Edit');
    await tap(page, 'Cancel');
    await tap(page, 'Accept');
    await expect(page.getByText('No active memberships found')).toBeVisible();
    await showList(page, 'History');
    await choose(shown, 'Delete');
    await answer(page, 'Yes');
    await expect(page.getByText('No history memberships found')).toBeVisible();
  });

  test('a paused membership is resumed, and a new price warns of a separate payment schedule', async ({
    page,
    demo,
  }) => {
    const client_id = demo.sample.holder.id;
    const held = demo.db.client_memberships.find({ client_id, membership_name: 'Evening classes' })!;
    const terms = { start_date: '2026-04-01', term_count: 2, term_period: '7', amount: '5.00' };
    addSchedule(recordsOf(demo.db, held.business_id), demo.clock, { client_id, name: 'Towels', ...terms });
    await openTab(page, demo.sample.holder, 'memberships');
    const shown = card(page, 'Evening classes');
    await choose(shown, 'Resume');
    await answer(page, 'Yes');
    await expect(shown).toContainText('active');

    await choose(shown, 'Edit');
    await page.getByLabel('Price').fill('0');
    await page.getByLabel('Membership duration').fill('');
    await tap(page, 'Save');
    await expect(notice(page)).toContainText(/Payment amount must.*Duration must/s);
    await page.getByLabel('Price').fill('35');
    await page.getByLabel('Membership duration').fill('4');
    await expect(period(page, 1)).toContainText('$35.00');
    await tap(page, 'Save');
    await answer(page, 'Accept');
    await expect(shown).toContainText('$35.00/week');
    expect(periodsOf(demo.db, held).map(({ amount }) => amount)).toEqual(Array(4).fill('35.00'));

    await shown.getByRole('button', { name: 'View sessions' }).click();
    await expect(dialog(page)).toContainText('No credits');
    await tap(page, 'Back');
    await shown.getByRole('button', { name: 'View classes' }).click();
    await page.getByLabel('Number of classes').fill('3');
    await tap(page, 'Save');
    await expect(shown).toContainText('3 per week');
    await choose(shown, 'Setup linked Stripe payment schedule');
    await tap(page, 'Setup linked Stripe payment schedule');
    await expect(shown).toContainText('View payments schedule');
  });

  test('a membership that was paid upfront has no periods, and can be renamed', async ({ page, demo }) => {
    const held = demo.db.client_memberships.find({ upfront_paid: 1, type: 'active' })!;
    await openTab(page, demo.db.clients.get(held.client_id)!, 'memberships');
    await choose(card(page, 'Half a year'), 'Edit');
    await expect(page.getByText('already paid upfront full membership price $520')).toBeVisible();
    await page.locator('app-field').getByRole('button', { name: /Edit/ }).click();
    await page.getByLabel('Name', { exact: true }).fill('Winter');
    await tap(page, 'Save');
    await expect(card(page, 'Winter')).toBeVisible();
  });
});

for (const [webaddr, word] of [
  ['dunes', 'Ezidebit'],
  ['ferny', 'Debitsuccess'],
] as const) {
  test(`a schedule is linked and removed at ${word}`, async ({ app, page, demo }) => {
    const client = demo.db.clients.find({ email: `paid@${webaddr}.example` })!;
    const { id } = demo.db.client_memberships.find({ client_id: client.id, membership_name: 'Open gym' })!;
    const state = () => demo.db.recurring_payments.find({ client_membership_id: id })?.state;
    await app.signIn(`owner@${webaddr}.example`);
    await openTab(page, client, 'memberships');
    const shown = card(page, 'Open gym');
    await choose(shown, `Setup linked ${word} payment schedule`);
    await tap(page, `Setup linked ${word} payment schedule`);
    if (word === 'Ezidebit') {
      await tap(page, 'Proceed');
      await expect(notice(page)).toContainText('Email has been sent');
    }
    await expect(shown).toContainText('View payments schedule');
    expect(state()).toBe('running');
    await choose(shown, `Linked ${word} payment options`);
    await tap(page, `Remove ${word} payment schedule`);
    await answer(page, 'Yes');
    await expect.poll(state).toBe('cancelled');
  });
}

test('a client without a DebitSuccess account is linked by opening one; going back changes nothing', async ({
  app,
  page,
  demo,
}) => {
  const client = demo.db.clients.find({ email: 'new@ferny.example' })!;
  await app.signIn('owner@ferny.example');
  await openTab(page, client, 'memberships');
  await choose(card(page, 'Open gym'), 'Setup linked Debitsuccess payment schedule');
  await expect(dialog(page)).toContainText(/Payment start date\s*09\/03\/2026/);
  await tap(page, 'Back');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(demo.db.recurring_payments.find({ client_id: client.id })).toBeUndefined();

  await choose(card(page, 'Open gym'), 'Setup linked Debitsuccess payment schedule');
  await dialog(page).locator('ion-segment-button', { hasText: 'Bank Account' }).click();
  await fill(page, { Bank: '12', Branch: '3113', Account: '0003099', Suffix: '11', 'Account name': 'New Client' });
  await fill(page, { Mobile: '21555123', Street: '1 High St', Suburb: 'Ponsonby', State: 'AKL', Postcode: '1011' });
  await dialog(page).getByLabel('I have read and accept').check();
  // A colleague lowers the price while the form is filled in.
  demo.db.client_memberships.find({ client_id: client.id })!.owing = '99.00';
  await dialog(page).locator('ion-footer ion-button').last().click();
  await expect(page.locator('ion-alert')).toContainText('$99.00 per month');
  await answer(page, 'Yes');
  await expect(card(page, 'Open gym')).toContainText('View payments schedule');
  const { id } = demo.db.client_memberships.find({ client_id: client.id })!;
  expect(demo.db.recurring_payments.where({ client_id: client.id })).toMatchObject([{ client_membership_id: id }]);
});

test('a membership is disconnected from Paysmart in its editor', async ({ app, page, demo }) => {
  const client = demo.db.clients.find({ email: 'paid@orchard.example' })!;
  const offer = demo.db.memberships.find({ name: 'Monday start' })!;
  const { id } = giveMembership(
    recordsOf(demo.db, client.business_id),
    demo.clock,
    client.id,
    offer,
    {},
    { isLinked: true },
  );
  await app.signIn('owner@orchard.example');
  await openTab(page, client, 'memberships');
  await choose(card(page, 'Monday start'), 'Edit');
  await tap(page, 'Remove Paysmart payment schedule');
  await answer(page, 'Yes');
  await expect(notice(page)).toContainText('removed linked paysmart payment schedule');
  expect(demo.db.recurring_payments.find({ client_membership_id: id })!.state).toBe('cancelled');
});
