/*
 * Pins down how report values become text: the balance tiles, the booking totals and dates, and
 * the wording of package and membership cards. Figures are compared after factsWithValue, so those
 * without a value drop out of the expected lists.
 */
import { formatPrice } from '#core/format/money';
import { SummaryReport } from '#core/models/clients/summary-report';
import { factsWithValue } from '#core/ui/display/facts';
import {
  bookingFacts,
  membershipCredits,
  packageCost,
  packageCredits,
  packageName,
  paymentFacts,
} from './summary-report';

const words = (figures: ReturnType<typeof bookingFacts>) =>
  factsWithValue(figures).map(({ label, text }) => `${label} ${String(text)}`);

// The text '0.00' is truthy and shows as balanced, while the number 0 is falsy and gives no
// balance line at all.
it.each<[SummaryReport, string[]]>([
  [{ amountdue: '0.00' }, ['Balanced $0.00']],
  [{ amountdue: '25.00' }, ['Amount due $25.00']],
  [{ amountdue: '', amountcredit: '10' }, ['In credit $10.00']],
  [{ amountdue: 0 }, []],
])('the balance of %j', (report, balance) => {
  const shown = words(paymentFacts(report, (amount) => formatPrice(amount, '$')));
  expect(shown).toEqual(['Total paid -', 'Total charged -', ...balance, 'Transactions 0']);
});

it('adds up bookings that come as markup, and reads dates as records or texts', () => {
  // One count is wrapped in tags and the other is a number, yet they add up to 7; the Sessions
  // line keeps its markup.
  const report = {
    total_booking_sessions: '<b>3</b>',
    total_booking_clases: 4,
    last_booking: { date: '2024-03-05 10:00:00' },
    next_booking: 'Soon',
  };
  expect(words(bookingFacts(report))).toEqual([
    'Sessions <b>3</b>',
    'Classes 4',
    'Total bookings 7',
    'Last booking 05, Mar 2024',
    'Next booking Soon',
    'Upcoming -',
  ]);
});

it('words a package and a membership', () => {
  expect(['40.00;55.00', '40.00', '40.00;'].map((cost) => packageCost({ id: '1', cost }))).toEqual([
    '55.00',
    '40.00',
    '',
  ]);
  // The slashes in the second date do not fit the three-word pattern, so that name stays whole.
  const names = ['10 Pack Expires: 31 Dec 2024', 'Pack Expires: 31/12/2024'];
  expect(names.map((package_name) => packageName({ id: '1', package_name }))).toEqual(['10 Pack ', names[1]]);
  expect([packageCredits(' '), packageCredits(0), membershipCredits(0)]).toEqual(['No credits', '0', 'No credits']);
});
