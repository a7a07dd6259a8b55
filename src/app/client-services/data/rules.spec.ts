import { businessMidnight, followTimezone } from '#core/format/business-time';
import { ClientMembershipDetail } from '#core/models/services/client-membership';
import { ClientPackage } from '#core/models/services/client-package';
import { periodButtons, periodsFrom } from '#payment-methods/data/period-rules';
import { creditSchedule, firstPaymentDay, pauseOptions, withPrice } from './membership-periods';
import { isStartRefused, membershipMenu, MembershipView } from './membership-rules';
import { minimalTermText, pauseTooltip } from './membership-texts';
import { creditsLeft, packageCredits, packageExpiry, packageMenu } from './package-rules';
import { isSharedWithOthers } from './sharing';

const NOW = new Date(2026, 2, 10, 9);
const march = (day: number) => new Date(2026, 2, day).getTime() / 1000;
/** Weeks from 2 March, so that the second one holds `NOW`. */
const weeks = (...states: object[]) =>
  periodsFrom(
    states.map((state, at) => ({
      membership_owing_id: at + 1,
      from: march(2 + 7 * at),
      to: march(9 + 7 * at),
      ...state,
    })),
  );
const membership = (fields: object = {}) =>
  new ClientMembershipDetail({ owing: 30, term_period: '7', start_date: '2026-03-02', ...fields });
const keys = (entries: readonly { key: string }[]) => entries.map(({ key }) => key).join(' ');
const PAUSE = { pause_date_from: '2026-03-16', pause_date_to: '2026-03-30' };

describe('a package', () => {
  const ten = { package_count_sessions: 10, count_sessions_leave: 3 };

  it.each([
    [ten, {}, { text: '3 left from 10' }],
    [ten, { isEditable: true }, { text: '3 left from', total: 10 }],
    [{ ...ten, sessions: '4 left from 10' }, {}, { text: '4 left from 10' }],
    [{ count_sessions: -1 }, { isEditable: true }, { text: 'unlimited' }],
    [{ count_sessions: 5 }, {}, { text: 'No credits' }],
    [{ count_sessions: 5, count_sessions_leave: 2 }, { isClientApp: true }, { text: '2 left from 5' }],
  ])('%j, seen as %j, has the credits %j', (record, view, credits) => {
    expect(packageCredits(new ClientPackage(record), false, view)).toEqual(credits);
  });

  it.each([
    [{ ...ten, count_sessions: 0 }, '3 left from 10'],
    [{ ...ten, count_sessions: 5 }, '3 left from 10'],
    [{ count_sessions: 5, count_sessions_leave: 2 }, '2 left from 5'],
    [{ count_sessions: -1 }, 'unlimited'],
    [{}, 'No credits'],
  ])('%j is in short "%s"', (record, text) => {
    expect(creditsLeft(new ClientPackage(record), false)).toBe(text);
  });

  it.each([
    [{}, 'edit setExpiry renew cancel'],
    [{ expiry_date: '2026-04-01' }, 'edit editExpiry renew cancel'],
    [{ renew: '1' }, 'edit renew cancel'],
    [{ package_count_classes: -1 }, 'edit setExpiry cancel'],
  ])('%j offers %s', (record, offered) =>
    expect(keys(packageMenu(new ClientPackage(record), true, false))).toBe(offered),
  );

  it('reads as expired from its expiry day on', () => {
    expect(packageExpiry({ expiry_date: '2026-03-10' }, NOW)?.expiredDate).toBe('Expired: 10 Mar, 2026');
    expect(packageExpiry({ expiry_date: '2026-03-11' }, NOW)?.expiredDate).toBe('Expires: 11 Mar, 2026');
  });

  it.each([
    ['[7]', false],
    ['["8"]', true],
    [['7', '8'], true],
    ['broken', false],
    [null, false],
  ])('shared with %j shows the icon to client 7: %s', (shares, isShown) =>
    expect(isSharedWithOthers(shares, '7')).toBe(isShown),
  );
});

describe('a membership', () => {
  const stripe = { gateway: 'stripe', isStripeConnected: true };
  const debit = { gateway: 'debitsuccess', isDebitsuccessConnected: true };
  const subAccounts = { ...debit, isDebitsuccessAllowSubAccount: true };

  it.each<[object, Partial<MembershipView>, string]>([
    [{}, { isActive: false }, 'delete'],
    [{ start_date: '2026-03-11' }, {}, 'edit date cancel pause'],
    [{ is_paused: 1 }, {}, 'cancel resume'],
    [
      { ...PAUSE, schedule_cancellation_date: '2026-05-01' },
      {},
      'edit cancel remove_scheduled_cancellation removePause editPause',
    ],
    [{}, stripe, 'setupLinked edit cancel pause'],
    [{ clientpay_recurring_payment_id: '4' }, stripe, 'linkedOptions edit cancel pause'],
    [{ upfront_paid: 1 }, stripe, 'edit cancel pause'],
    [{ owing: 0 }, stripe, 'edit cancel pause'],
    [{}, { gateway: 'stripe' }, 'edit cancel pause'],
    [{}, { ...stripe, gateway: 'stripe_and_gocardless' }, 'edit cancel pause'],
    [{ clientpay_connected: 1 }, { gateway: 'paysmart' }, 'edit cancel'],
    [{}, { gateway: 'debitsuccess' }, 'setupLinked edit cancel pause'],
    [{ term_period: 21 }, { gateway: 'debitsuccess' }, 'edit cancel pause'],
    [{}, debit, 'edit cancel pause'],
    [{ unlimited_membership: 1 }, debit, 'setupLinked edit cancel pause'],
    [{ minimal_term: 3 }, subAccounts, 'setupLinked edit cancel pause'],
    [{ minimal_term: 3 }, { ...subAccounts, isDebitSubRecurringExists: true }, 'edit cancel pause'],
    [{ clientpay_connected: 1, clientpay_debitsuccess_schedule_id: '4' }, debit, 'linkedOptions edit'],
    // Whether the client has an account there is not known yet, or not for the eyes of this trainer.
    [
      { clientpay_connected: 1, clientpay_debitsuccess_schedule_id: '4' },
      { gateway: 'debitsuccess' },
      'linkedOptions edit',
    ],
    [{ recurring_connected: '(paid in advance)' }, { isViewActiveClient: true }, 'edit cancel pause'],
    [
      { recurring_connected: 'Setup', isSetupLinked: true },
      { isViewActiveClient: true },
      'setupLinked edit cancel pause',
    ],
  ])('%j, seen as %j, offers %s', (record, view, offered) => {
    expect(keys(membershipMenu(membership(record), { gateway: '', isActive: true, ...view }, NOW))).toBe(offered);
  });

  it('words its pause and its minimal term', () => {
    expect(pauseTooltip(membership(PAUSE))).toBe('Scheduled pause from 16 Mar 2026 to 29 Mar 2026');
    expect(pauseTooltip(membership({ ...PAUSE, is_paused: 1 }))).toBe('Pause will be removed 30 Mar 2026');
    const held = membership({ minimal_term: 6, payment_payment_period_title: 'week' });
    expect(minimalTermText(held, 'stripe')).toBe('Minimal term 6 weeks');
    expect(minimalTermText(held, 'debitsuccess')).toBe('Minimal term 6 months');
  });

  it('may start in the past unless a gateway collects for it', () => {
    const user = { payment_gateway: 'stripe', has_clientpay_no_paypal: true };
    const refuses = (record: object) =>
      isStartRefused('2020-01-01', membership(record), { force_clientpay_type: 'stripe' }, user);
    expect([refuses({}), refuses({ clientpay_recurring_payment_id: '4' })]).toEqual([false, true]);
  });
});

describe('periods', () => {
  it.each([
    [{}, 'edit skip'],
    [{ paid: '1' }, ''],
    [{ paid: '0', failed: '0' }, 'edit skip'],
    [{ is_paused_period: 1 }, ''],
    [{ deleted: 1 }, ''],
    [{ deleted: 1, from: march(11) }, 'restore'],
    [{ failed: 1 }, 'retry stop skipFailed'],
    [{ failed: 1, disable_retry: 1, stop_failed_charges: 1 }, 'skipFailed'],
  ])('one that is %j has the buttons "%s"', (state, buttons) => {
    expect(periodButtons(weeks(state)[0]!, true, NOW).join(' ')).toBe(buttons);
  });

  it.each([
    ['from today while the current one is unpaid', {}, {}, ['today', '3', '4'], 'today', '2'],
    ['from the next once it is paid', { paid: 1 }, {}, ['3', '4'], '3', '3'],
    ['as it is scheduled', {}, PAUSE, ['today', '3', '4'], '3', '4'],
  ])('can be paused %s', (_, current, pause, starts, pauseFrom, pauseTo) => {
    const options = pauseOptions(weeks({}, current, {}, {}), membership(pause), NOW);
    expect(options.pauseFromOptions.map(({ id }) => id)).toEqual(starts);
    expect(options).toMatchObject({ pauseFrom, pauseTo });
  });

  it('show a new price only where nothing has been paid', () => {
    const periods = weeks({ recurring_item_paid: 1 }, { completed: 1 }, { recurring_item_paid: '0' }, {});
    const amounts = (price?: number) => withPrice(periods, price).map(({ previewAmount }) => previewAmount);
    expect(amounts(45)).toEqual([undefined, undefined, 45, 45]);
    expect(amounts()).toEqual([undefined, undefined, undefined, undefined]);
  });

  it('strike through only the renewals that lie wholly in a skipped one', () => {
    const { reNewPeriods, warningCredits } = creditSchedule(weeks({}, { skip_credits: 1 }), [
      { renew_period_from: '2026-03-09', renew_period_to: '2026-03-16' },
      { renew_period_from: '2026-03-12', renew_period_to: '2026-03-18' },
    ]);
    expect(reNewPeriods.map((row) => row.isSkippedPaymentPeriod)).toEqual([true, false]);
    expect(warningCredits).toContain('09 Mar, 2026 - 16 Mar, 2026');
  });

  it.each([
    [NOW, '2026-03-16'],
    [new Date(2026, 1, 1), '2026-03-02'],
    [new Date(2026, 2, 20), '2026-03-23'],
  ])('seen on %s, are first paid at DebitSuccess on %s', (now, day) => {
    expect(firstPaymentDay(weeks({}, {}, {}), now)).toBe(day);
  });

  it('are first paid at DebitSuccess by the clock of the business', () => {
    followTimezone(() => 'America/Los_Angeles');
    const [first, second, third] = ['2026-03-02', '2026-03-09', '2026-03-16'].map((day) => businessMidnight(day));
    const periods = [
      { from: first!, to: second! },
      { from: second!, to: third! },
    ];
    expect(firstPaymentDay(periods, new Date(2026, 2, 2, 1))).toBe('2026-03-09');
    followTimezone(() => null);
  });
});
