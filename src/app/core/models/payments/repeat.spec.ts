/*
 * Checks the end dates and day names of `repeat`, including months of unequal length.
 */
import { getRepeatEnd, MONTH_DAYS } from './repeat';

// Months count from 0: [2023, 10, 30] is 30 November, and February 2024 has 29 days.
it.each([
  ['6', [2024, 0, 31], '2024-07-31'],
  ['3', [2023, 10, 30], '2024-02-29'],
  ['custom', [2024, 0, 31], '2024-02-29'],
  ['0', [2024, 0, 31], ''],
] as const)('the end date for "%s"', (choice, [year, month, day], expected) => {
  expect(getRepeatEnd(choice, new Date(year, month, day))).toBe(expected);
});

it('names the days of a month', () => {
  const names = MONTH_DAYS.map(({ name }) => name).join(' ');
  expect(names).toMatch(/^1st 2nd 3rd 4th .*10th 11th 12th 13th 14th .*20th 21st 22nd 23rd 24th .*30th 31st$/);
});
