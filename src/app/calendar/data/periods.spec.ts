import { dayKey, Mode, move, numberOf, period, titleOf, Weekday } from './periods';

const at = (day: string) => new Date(`${day}T10:30:00`);

test.each<[Mode, string, Weekday, string, string, string]>([
  ['day', '2026-03-04', 1, '2026-03-04', '2026-03-04', 'Wednesday, 04 March 2026'],
  ['week', '2026-03-04', 1, '2026-03-02', '2026-03-08', '2 Mar – 8 Mar 2026'],
  ['week', '2026-03-08', 1, '2026-03-02', '2026-03-08', '2 Mar – 8 Mar 2026'],
  ['week', '2026-03-08', 0, '2026-03-08', '2026-03-14', '8 Mar – 14 Mar 2026'],
  // A month shows the weeks that it shares with its neighbours.
  ['month', '2026-03-04', 1, '2026-02-23', '2026-04-05', 'March 2026'],
  ['month', '2026-03-04', 0, '2026-03-01', '2026-04-04', 'March 2026'],
])('the %s of %s, weeks from day %i', (mode, day, weekStart, first, last, title) => {
  const { start, end } = period(mode, at(day), weekStart);
  expect([dayKey(start), start.getHours(), dayKey(end), end.getHours()]).toEqual([first, 0, last, 23]);
  expect(titleOf(mode, at(day), weekStart)).toBe(title);
});

test.each<[Mode, string, string]>([
  ['day', '2026-02-28', '2026-03-01'],
  ['week', '2026-12-28', '2027-01-04'],
  ['month', '2026-01-31', '2026-02-28'],
  // Clocks change in Sydney.
  ['day', '2026-04-04', '2026-04-05'],
])('one %s on from %s', (mode, from, to) => {
  expect(dayKey(move(mode, at(from), 1))).toBe(to);
  expect(numberOf(mode, at(to), 1) - numberOf(mode, at(from), 1)).toBe(1);
});
