/*
 * Pins the texts that the head shows for an event, which has a start and a length, and for a
 * window, which has two clock times or fills the day.
 */
import { Timeslot } from '#core/models/calendar/timeslot';
import { eventHead, windowHead } from './head-lines';

// Minutes may carry the end past midnight: 23:30 and 45 give 12:15am. A length of 0 drops the end,
// and an empty time still leaves the length.
it.each([
  ['09:30', 60, '9:30am - 10:30am', '60 mins'],
  ['23:30', 45, '11:30pm - 12:15am', '45 mins'],
  ['09:30', 0, '9:30am', '0 mins'],
  ['', 60, '', '60 mins'],
])('an event at "%s" for %s minutes', (time, durationM, line, length) => {
  expect(eventHead({ date: '2026-03-10', time, durationM })).toEqual({ date: '2026-03-10', time: line, length });
});

it.each([
  ['09:00', '09:45', '9:00am - 9:45am', '45 mins'],
  ['09:00', '10:30', '9:00am - 10:30am', '1 hour'],
  ['09:00', '18:00', '9:00am - 6:00pm', '9 hours'],
])('a window from %s to %s', (start_time, end_time, time, length) => {
  expect(windowHead(new Timeslot({ start_time, end_time }))).toMatchObject({ time, length });
});

it('a window for the whole day', () => {
  expect(windowHead(new Timeslot({ wholeday: 1 }))).toMatchObject({ time: 'whole day', length: '24 hours' });
});
