/*
 * Checks the tiles and payment rows through the words a client would read, not through their
 * objects. Each case builds both lists from a small report, flattens every entry to one line and
 * compares that line. The first test covers the figures and their fallbacks, the second what the
 * settings and a sub-account leave out.
 */
import { SummaryReport } from '#core/models/clients/summary-report';
import { homePayments, homeTiles, HomeView } from './home-tiles';

/**
 * Hides nothing and formats an amount by putting a dollar sign before it, so an expected text
 * shows exactly which amount was passed to `price`.
 */
const VIEW: HomeView = { settings: {}, isSubAccount: false, price: (amount) => `$${amount}` };
/**
 * A missing note joins as an empty text and leaves a space at the end, which `trim` removes: "Last
 * payment", "-" and no note give "Last payment -".
 */
const words = (report: SummaryReport, view: Partial<HomeView> = {}) =>
  [...homeTiles(report, { ...VIEW, ...view }), ...homePayments(report, { ...VIEW, ...view })].map(
    ({ label, value, note }) => [label, value, note].join(' ').trim(),
  );

it.each<[SummaryReport, string]>([
  [{}, 'Sessions 0 Upcoming'],
  [{}, 'Last payment -'],
  [{ last_payment_date: '02 Mar, 2026' }, 'Last payment - 02 Mar, 2026'],
  [{ next_payment_date: '-' }, 'Next payment -'],
  [{ next_payment_date: '09 Mar, 2026' }, 'Next payment 09 Mar, 2026'],
  [{ next_payment_amount: '40', next_payment_date: '09 Mar, 2026' }, 'Next payment $40 09 Mar, 2026'],
  [{ amountdue: '0.00', amountcredit: '' }, 'Balanced $0'],
  [{ amountdue: '12' }, 'Amount due $12'],
  [{ amountcredit: '7' }, 'In credit $7'],
  [{ amountdue: '12', amountcredit: '7' }, 'Amount due $5'],
])('%j shows "%s"', (report, tile) => {
  // `toContain` on an array compares whole entries, so "Next payment -" does not pass on a line
  // that goes on with a date.
  expect(words(report)).toContain(tile);
});

it('leaves out what the business hides, and the payments of a family member', () => {
  const settings = { hide_sessions: true, hide_workout: true, hide_nutrition: true };
  // `toEqual` also fixes the order and the absence of anything else, so a stray payment row would
  // fail the test.
  expect(words({ upcoming_clases: '3' }, { settings, isSubAccount: true })).toEqual([
    'Classes 3 Upcoming',
    'Assessments 0',
  ]);
});
