import { joinedPeriod, missingPeriod } from './load-rules';
import { dayKey, Period } from '../data/periods';

/** "3-5": from the first instant of the third to the last of the fifth. */
function days(text: string): Period;
function days(text: string | undefined): Period | undefined;
function days(text: string | undefined): Period | undefined {
  if (!text) return undefined;
  const [first, last] = text.split('-').map(Number);
  return { start: new Date(2026, 2, first), end: new Date(2026, 2, last! + 1, 0, 0, 0, -1) };
}
const textOf = (period?: Period) => period && `${+dayKey(period.start).slice(8)}-${+dayKey(period.end).slice(8)}`;

test.each([
  // loaded, shown, with its neighbours, asked for next
  [undefined, '4-4', '3-5', '4-4'],
  ['4-4', '4-4', '3-5', '3-5'],
  ['3-5', '4-4', '3-5', undefined],
  ['3-5', '5-5', '4-6', '6-6'],
  ['3-5', '3-3', '2-4', '2-2'],
  ['3-5', '9-9', '8-10', '9-9'],
  ['1-31', '9-15', '2-22', undefined],
])('with %s loaded and %s shown between %s, %s is missing', (loaded, shown, around, missing) => {
  expect(textOf(missingPeriod(days(loaded), days(shown), days(around)))).toBe(missing);
});

test.each([
  [undefined, '4-4', '4-4'],
  ['3-5', '6-6', '3-6'],
  ['3-5', '2-2', '2-5'],
  ['4-4', '3-5', '3-5'],
  ['3-5', '7-7', '7-7'],
])('%s and then %s make %s', (loaded, period, known) => {
  expect(textOf(joinedPeriod(days(loaded), days(period)))).toBe(known);
});
