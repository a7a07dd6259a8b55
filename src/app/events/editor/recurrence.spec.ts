/*
 * Checks which end dates a series may take, with a fixed today of 2024-12-30, so the outcome
 * doesn't depend on the day of the run. An empty string means that the date is accepted.
 */
import { endDateProblem } from './recurrence';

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

// The saved end is passed as well, to show that it plays no part once the series is unlimited.
it('a series without end needs no date', () => {
  expect(endDateProblem({ repeat_end: '', repeat_unlimited: true }, '2024-12-31')).toBe('');
});
