/*
 * Starts a demo at a fixed time, changes three of its March payments in different ways, and checks
 * that the dashboard's totals agree with those added up from the payments and balances lists, all
 * read by the same owner.
 */
import { expect, it, onTestFinished } from 'vitest';
import { Event } from '#core/models/calendar/event';
import { fromCents, sum } from './rules/payments/money';
import { refundPayment } from './rules/payments/payments';
import { startDemo } from './start';
import { Caller } from './testing/caller';

type Rows = Record<string, string>[];

it('sums up what the finance pages list, after a refund and with unsettled payments', async () => {
  const demo = await startDemo({ now: '2026-03-20 09:00' });
  onTestFinished(() => demo.stop());
  const [refunded, pending, failed] = demo.db.payments
    .of(demo.sample.northside.id)
    .where(({ date, status }) => date.startsWith('2026-03') && !status);
  refundPayment(refunded!, '0.37', '');
  pending!.status = 'pending';
  failed!.status = 'failed';

  const owner = await new Caller(demo).signIn('owner@northside.example');
  const read = async <T>(action: string, query = {}) => (await owner.get(action, query)).member as T;
  const march = { filter_from: '2026-03-01', filter_to: '2026-03-31', offset: 0, limit: 1000 };
  // Drops the pending and the failed payment, so the sum holds settled money alone.
  const settled = (await read<Rows>('payments', march)).filter(({ status }) => !status);
  const earned = fromCents(sum(settled.map(({ amount }) => amount!)));
  const { balances } = await read<{ balances: Rows }>('balances');

  expect(await read(Event.GET_SUMMARY_REQUEST)).toMatchObject({
    earned_this_month: earned,
    total_owing_reconciled: fromCents(sum(balances.map(({ owing }) => owing!))),
  });
  const chart = await read<{ payments_recorded: Rows[0] }>(Event.GET_DASHBOARD_CHART_REQUEST);
  // The two amounts are compared as texts, so a chart value such as "1,234.50" must first become
  // "1234.50".
  expect(chart.payments_recorded['2026-03']!.replace(',', '')).toBe(earned);
});
