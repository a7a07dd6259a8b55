import { Event } from '#core/models/calendar/event';
import { Timeslot } from '#core/models/calendar/timeslot';
import { bookingClassNumber } from '../widgets/booking-class-number';
import { filterSummary } from './filter-summary';
import { marksOf } from '../widgets/month-marks';
import { timeslotTitle } from './timeslot-choice.dialog';

const locations = ['Main studio', 'Garden', 'Track', 'Pool', 'Beach'].map((name, id) => ({ id: String(id), name }));

test.each([
  [[], 'All locations'],
  [['0', '1', '2', '3', '4'], 'All locations'],
  [['2', '0'], 'Main studio, Track'],
  [['0', '1', '2', '3'], '4 locations selected'],
  [['9'], 'No location selected'],
])('the filter %o reads "%s"', (ids, text) => {
  expect(filterSummary('location', ids, locations, ({ name }) => name)).toBe(text);
});

const blocked = { is_blocked: true, wholeday: false, format_from: '9:00 am', format_to: '10:00 am' };
const free = { is_blocked: false, wholeday: true };

test.each([
  [{ ...blocked, block_description: '' }, 'Unavailable 9:00 am - 10:00 am'],
  [{ ...free, block_description: 'Open day' }, 'Available whole day , Open day'],
])('the window %o reads "%s"', (record, title) => expect(timeslotTitle(new Timeslot(record))).toBe(title));

test('a day in the month is marked once for each kind of its windows', () => {
  expect(marksOf([blocked, free, blocked])).toBe('month_cal_blocked_partday month_cal_avail_allday');
  expect(marksOf()).toBe('');
});

test('a booking that was cancelled too late no longer counts', () => {
  const events = [{ is_booked: 1 }, { is_booked: 1, cancelled_outside_allowed_time_date: '2026-03-04' }, {}];
  expect(bookingClassNumber(events.map((event) => new Event(event)))).toBe(1);
});
