/*
 * Checks the texts made from a start and a length in seconds, including a night that crosses
 * midnight and the point where seconds round to the next minute.
 */
import { eventTimes } from './event-times';

// 89 seconds are 1.48 minutes and round to 1, while 90 are 1.5 and round to 2.
test.each([
  ['2026-03-05 09:00:00', 5400, '09:00 AM - 10:30 AM | 05 March, Thursday', '90 minutes'],
  ['2026-03-05 23:30:00', 5400, '11:30 PM | 05 March, Thursday - 01:00 AM | 06 March, Friday', '90 minutes'],
  ['2026-03-05 09:00:00', 89, '09:00 AM - 09:01 AM | 05 March, Thursday', '1 minute'],
  ['2026-03-05 09:00:00', 90, '09:00 AM - 09:02 AM | 05 March, Thursday', '2 minutes'],
])('%s for %i seconds', (date, duration, startTime, length) => {
  expect(eventTimes({ date, duration })).toMatchObject({ startTime, length, dayMonth: '05 Mar, Thu' });
});

test('an invalid date gives empty texts', () => expect(eventTimes({ date: '', duration: 60 })).toBeUndefined());
