import { businessMidnight, businessTime } from './business-time';
import { DATE_TIME_PATTERN, formatDate } from './dates';

// The tests run on a phone in Sydney.
test.each([
  ['2026-03-01', 'Pacific/Auckland', '2026-02-28T11:00:00Z'],
  ['2026-03-01', 'America/Los_Angeles', '2026-03-01T08:00:00Z'],
  ['2026-03-01', 'Asia/Kolkata', '2026-02-28T18:30:00Z'],
  // The clocks change within the day, and the day before.
  ['2026-03-08', 'America/New_York', '2026-03-08T05:00:00Z'],
  ['2026-03-09', 'America/New_York', '2026-03-09T04:00:00Z'],
  ['2026-11-01', 'America/New_York', '2026-11-01T04:00:00Z'],
  ['2026-11-02', 'America/New_York', '2026-11-02T05:00:00Z'],
  // They change at midnight: it comes twice, or the hour before it does.
  ['2026-11-01', 'America/Havana', '2026-11-01T04:00:00Z'],
  ['2026-04-05', 'America/Santiago', '2026-04-05T04:00:00Z'],
  // The phone's clock: none is known, or not to the phone.
  ['2026-03-01', '', '2026-02-28T13:00:00Z'],
  ['2026-03-01', 'Mars/Olympus', '2026-02-28T13:00:00Z'],
])('%s begins in "%s" at %s', (day, zone, moment) => {
  const seconds = Date.parse(moment) / 1000;
  expect(businessMidnight(day, zone)).toBe(seconds);
  expect(formatDate(businessTime(String(seconds), zone), DATE_TIME_PATTERN)).toBe(`${day} 00:00:00`);
});

test('a day whose midnight is skipped begins with its first hour', () => {
  const seconds = businessMidnight('2026-09-06', 'America/Santiago');
  expect(seconds).toBe(Date.parse('2026-09-06T04:00:00Z') / 1000);
  expect(formatDate(businessTime(seconds, 'America/Santiago'))).toBe('2026-09-06');
});

test('what is no time is an invalid date', () => {
  expect(businessTime('soon', 'Asia/Kolkata')).toEqual(new Date(NaN));
});
