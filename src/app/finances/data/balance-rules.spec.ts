/*
 * Pins down how balances are worded, split into sides and searched by name.
 */
import { matchesName, sidesOf, totalOf } from './balance-rules';

// In the last row plain subtraction would give 0.19999999999999998, so the exact 0.2 proves that
// the difference is taken in whole cents.
it.each([
  [{ amountdue: '25' }, 'Amount due', 25],
  [{ amountcredit: 10 }, 'In credit', 10],
  [{ amountdue: '0.00', amountcredit: '' }, 'Balanced', 0],
  [{ amountdue: '0.10', amountcredit: '0.30' }, 'In credit', 0.2],
])('sums up %j', (summary, text, value) => expect(totalOf(summary)).toMatchObject({ text, value }));

it('shows both sides of a balance, and no side that is zero', () => {
  expect(sidesOf({ owing: '5', incredit: 2 }).map(({ sign }) => sign)).toEqual(['-', '+']);
  expect(sidesOf({ owing: '0.00', incredit: '' })).toMatchObject([{ label: 'Balanced' }]);
});

// "nJ" fails because the search for J starts after the n; "Johnn" fails for want of a second n.
it.each([
  ['Jn', true],
  ['', true],
  ['jo', false],
  ['nJ', false],
  ['Johnn', false],
])('"%s" finds John: %s', (text, isFound) => expect(matchesName('John', text)).toBe(isFound));
