/*
 * Checks how stored birthday parts become the text of a form and return as request fields, with
 * today fixed at 5 March 2026. That day matters because a missing year is filled from it.
 */
import { isFutureBirthday, isYearUnknown, joinBirthday, splitBirthday } from './birthday';

beforeEach(() => vi.setSystemTime(new Date(2026, 2, 5, 12)));
afterEach(() => vi.useRealTimers());

test.each([
  [{ birthday_year: 1990, birthday_month: 3, birthday_day: '5' }, '1990-03-05', '1990'],
  [{ birthday_year: '', birthday_month: '03', birthday_day: '05' }, '2026-03-05', '2026'],
  [{ birthday_year: '0000', birthday_month: '03', birthday_day: '05' }, '2026-03-05', '2026'],
])('%o is %s', (parts, text, birthday_year) => {
  // Number('') and Number('0000') are both 0, so either gives 2026. Splitting then yields a real
  // "2026", and the gap can no longer be seen in the text.
  expect(joinBirthday(parts)).toBe(text);
  expect(splitBirthday(text)).toEqual({ birthday_year, birthday_month: '03', birthday_day: '05' });
});

test.each([
  ['', '2026-03-05', true],
  ['0000', '2026-03-05', true],
  [null, '2026-03-04', false],
  [null, '2026-12-31', true],
  [null, '2024-03-05', false],
  ['2026', '2026-03-05', false],
])('stored with the year %j and entered as %s, the year is unknown: %j', (birthday_year, entered, isUnknown) => {
  // With 2026 filled in, 4 March was picked and has passed, so its year counts; 31 December is
  // still to come, so the year stays unknown.
  expect(isYearUnknown({ birthday_year, birthday_month: 3, birthday_day: 5 }, '2026-03-05', entered)).toBe(isUnknown);
});

test('a 29 February without a year is shown in a leap year', () => {
  // 2026 and 2025 are no leap years, so the search stops at 2024.
  expect(joinBirthday({ birthday_month: '2', birthday_day: '29' })).toBe('2024-02-29');
  expect(joinBirthday({ birthday_month: '2', birthday_day: '28' })).toBe('2026-02-28');
});

test('no birthday', () => {
  expect(joinBirthday({ birthday_year: '1990', birthday_month: '00' })).toBe('');
  // `toEqual` ignores undefined properties, here the day and month.
  expect(splitBirthday('')).toEqual({ birthday_year: null });
  expect(splitBirthday('0000-03-05').birthday_year).toBeNull();
});

test('only days after today are in the future', () => {
  expect(['', '2026-03-05', '2026-03-06'].map(isFutureBirthday)).toEqual([false, false, true]);
});
