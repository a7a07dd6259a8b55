import { ClientSettings } from '#core/models/settings/client-settings';
import { Event } from '#core/models/calendar/event';
import { bookingArea } from './booking-area';
import { EventDisplay } from './event-display';

const now = new Date(2026, 2, 9, 12, 0);
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now }));
afterEach(() => void vi.useRealTimers());

const closed = 'Sorry, this class is already unavailable for booking';
const tooLate = "Sorry, you can't cancel this class due to the 2 day(s) cancellation policy";
const strict = { class_cancellation_policy: 2, class_cancellation_policy_type: 'days' };

/** The event, what its row knows, the settings; then the button, the words below it, and why nothing can be done. */
const cases: [string, object, Partial<EventDisplay>, object, string[], boolean][] = [
  ['free places', {}, {}, {}, ['Book', 'places', ''], true],
  ['as many as a day allows', {}, { isReachMaximumBooking: true }, {}, ['Book (off)', 'places', ''], true],
  ['no booking online', {}, {}, { signup_class_pay_options: 'disallow_bookings' }, ['', 'places', ''], false],
  ['booked', {}, { isBooked: true, isFull: true }, {}, ['Booked In', 'Cancel this booking', ''], true],
  ['too late to cancel', strict, { isBooked: true }, {}, ['Booked In', 'Cancel this booking', tooLate], false],
  [
    'late, but allowed to cancel',
    strict,
    { isBooked: true },
    { enable_cancel_within_cancellation_period: true },
    ['Booked In', 'Cancel this booking', ''],
    true,
  ],
  ['full', { client_waiting_list: { allowed: 1 } }, { isFull: true }, {}, ['Join Waiting List', 'places', ''], true],
  ['full without a queue', { client_waiting_list: {} }, { isFull: true }, {}, ['', 'places', ''], false],
  [
    'already in the queue',
    { client_waiting_list: { in: { id: '1' } } },
    { isFull: true },
    {},
    ['Leave Waiting List', 'places', ''],
    true,
  ],
  ['begun', {}, { isPast: true }, {}, ['', 'Finished', 'Sorry, this class is already booked out'], false],
  ['cancelled', { cancelled: 1 }, {}, {}, ['', 'Unavailable', closed], false],
  ['closed', { is_disallowed_to_took: 1 }, {}, {}, ['', 'Unavailable', closed], false],
  [
    'closed for a reason',
    { is_disallowed_to_took: 1, message_disallowed_to_took: 'Too early' },
    {},
    {},
    ['Book (off)', 'places', 'Too early'],
    false,
  ],
];

test.each(cases)('a class that is %s', (_, record, display, settings, said, isOpen) => {
  const event = new Event({ date: '2026-03-10 09:00:00', ...record });
  const area = bookingArea(event, { subTitle: 'places', ...display } as EventDisplay, new ClientSettings(settings));
  const button = area.button ? area.button + (area.isOff ? ' (off)' : '') : '';
  expect([button, area.note, area.hint ?? '']).toEqual(said);
  expect(!area.isClosed).toBe(isOpen);
});
