import { isFutureBirthday, joinBirthday, splitBirthday } from './birthday';

beforeEach(() => vi.setSystemTime(new Date(2026, 2, 5, 12)));
afterEach(() => vi.useRealTimers());

test.each([
  [{ birthday_year: 1990, birthday_month: 3, birthday_day: '5' }, '1990-03-05', '1990'],
  [{ birthday_year: '', birthday_month: '03', birthday_day: '05' }, '2026-03-05', '2026'],
  [{ birthday_year: '0000', birthday_month: '03', birthday_day: '05' }, '0000-03-05', null],
])('%o is %s', (parts, text, birthday_year) => {
  expect(joinBirthday(parts)).toBe(text);
  expect(splitBirthday(text)).toEqual({ birthday_year, birthday_month: '03', birthday_day: '05' });
});

test('no birthday', () => {
  expect(joinBirthday({ birthday_year: '1990', birthday_month: '00' })).toBe('');
  expect(splitBirthday('')).toEqual({ birthday_year: null });
});

test('only days after today are in the future', () => {
  expect(['', '2026-03-05', '2026-03-06'].map(isFutureBirthday)).toEqual([false, false, true]);
});
