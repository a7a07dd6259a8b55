import { endDateProblem, getRepeatEnd, MONTH_DAYS } from './recurrence';

it.each([
  ['6', [2024, 0, 31], '2024-07-31'],
  ['3', [2023, 10, 30], '2024-02-29'],
  ['custom', [2024, 0, 31], '2024-02-29'],
  ['0', [2024, 0, 31], ''],
] as const)('the end date for "%s"', (choice, [year, month, day], expected) => {
  expect(getRepeatEnd(choice, new Date(year, month, day))).toBe(expected);
});

it.each([
  ['no date', '', '', 'Select a recurring end date'],
  ['today', '2024-12-30', '', ''],
  ['yesterday', '2024-12-29', '', "'Repeat Until' does not allow date in the past"],
  ['the end that it has', '2024-12-31', '2024-12-31', ''],
  [
    'an earlier end than it has',
    '2024-12-30',
    '2024-12-31',
    'New until date value should not be less than current until date value (Dec 31, 2024)',
  ],
])('a series until %s', (_, repeat_end, savedEnd, expected) => {
  expect(endDateProblem({ repeat_end, repeat_unlimited: false }, savedEnd, '2024-12-30')).toBe(expected);
});

it('a series without end needs no date', () => {
  expect(endDateProblem({ repeat_end: '', repeat_unlimited: true }, '2024-12-31')).toBe('');
});

it('names the days of a month', () => {
  const names = MONTH_DAYS.map(({ name }) => name).join(' ');
  expect(names).toMatch(/^1st 2nd 3rd 4th .*10th 11th 12th 13th 14th .*20th 21st 22nd 23rd 24th .*30th 31st$/);
});
