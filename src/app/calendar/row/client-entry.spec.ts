import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { bookingStep, clientEntry } from './client-entry';
import { EventDisplay } from './event-display';

const open = { class_enable_booking: 1 };

test.each([
  ['a class on offer', open, {}, true, 'booking'],
  ['a booked class on offer', open, { isOnList: true }, true, 'booking'],
  ['a booked class among the bookings', open, { isOnList: true }, false, 'info'],
  ['a class that has begun', open, { isPast: true }, false, 'info'],
  ['a session', {}, {}, false, 'info'],
  ['one class more than a day allows', open, { isReachMaximumBooking: true }, true, undefined],
  [
    'one more that the client waits for, and may leave',
    { ...open, client_waiting_list: { in: { id: '4' } } },
    { isReachMaximumBooking: true },
    true,
    'booking',
  ],
])('a tap on %s', (_, record, display, isClasses, page) => {
  expect(clientEntry(new Event(record), display as EventDisplay, isClasses)).toBe(page);
});

const series = { is_class: 1, repeat_type: 'weekly', repeat_type_value: '3', class_max_number: 10 };
const full = { is_full_class: true };

test.each([
  ['a single class', { is_class: 1 }, false, {}, 'book'],
  ['a class of a series', series, false, {}, 'options'],
  [
    'an unlimited one',
    { ...series, class_max_number: -1, event_settings: { class_left_spaces: 0 } },
    false,
    {},
    'options',
  ],
  ['a booked one', series, true, {}, 'cancel'],
  [
    'a full one of a series',
    { ...series, event_settings: { class_left_spaces: 0 } },
    false,
    { ...full, waiting_list_join_enabled: true },
    'join',
  ],
  [
    'a full one without a queue',
    {},
    false,
    { ...full, disable_waiting_list: true, waiting_list_join_enabled: true },
    undefined,
  ],
  ['a full one whose queue is closed to the client', {}, false, full, 'book'],
  ['a full one that the client waits for', { client_waiting_list: { in: { id: '4' } } }, false, full, 'leave'],
])('what follows the answer about %s', (_, record, isBooked, class_details, step) => {
  expect(bookingStep(new Event(record), isBooked, new BookingInfo({ class_details }))).toBe(step);
});
