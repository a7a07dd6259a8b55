/*
 * Checks what a row says about an event, depending on who looks at it. A few base records and two
 * base viewers, trainer and client, are varied by spreading changes over them, and every case
 * names just the display fields it is about. Two further tests cover the daily booking limit and
 * the record handed to the next page. All of them pass the same fixed time, so nothing depends on
 * the day they run.
 */
import { ClientSettings } from '#core/models/settings/client-settings';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { EventDisplay, eventDisplay, shownEvent, Viewer } from './event-display';

/**
 * Months count from 0 in a Date, so this is noon on 9 March 2026, the day before the class below.
 * The case 'what has begun' starts one second earlier and is therefore past.
 */
const now = new Date(2026, 2, 9, 12, 0);
const trainer: Viewer = {
  isClient: false,
  id: '1',
  hideBookingPrices: false,
  settings: new ClientSettings(),
  // Adds the sign without formatting the number. A rate of '20.00' is expected as '$20', so the
  // cases also rely on Event turning such strings into numbers.
  price: (amount) => `$${amount}`,
  trainers: [new Trainer({ id: '7', first_name: 'Mara', last_name: 'Ellison', avatar_color: '#123456' })],
  locations: [new EventLocation({ id: '3', name: 'Studio' })],
  categories: [new EventCategory({ id: '5', color: '#abcdef' })],
  isCalendarEvent: false,
  isClasses: false,
  isHideSessionCost: false,
  numOfClassBookings: 0,
};
/**
 * Keeps the id '1' of the trainer viewer. The left places are switched on because without that
 * setting a client reads nothing about places unless the class is full.
 */
const client: Viewer = { ...trainer, isClient: true, settings: new ClientSettings({ display_class_left_spaces: 1 }) };
/**
 * The case's settings are spread last, so they can also switch the left places off again.
 */
const withSettings = (settings: object): Viewer => ({
  ...client,
  settings: new ClientSettings({ display_class_left_spaces: 1, ...settings }),
});

const person = (client_id: string, more: object = {}) => ({ client_id, charged: 0, ...more });
/**
 * The ids run from c0 and never equal the viewer's '1', so these people fill places without
 * putting the viewer on the list.
 */
const people = (count: number, more?: object) => Array.from({ length: count }, (_, id) => person(`c${id}`, more));
const named = (first: string) => person(first, { client_info: { first, last: 'Ray' } });

/**
 * Three of ten places are taken, so 7 are left. Rate and cost are equal here; cases that must tell
 * them apart set the rate to 25, and then '$25' or '$20' shows which one was used.
 */
const aClass = {
  id: '4',
  is_class: 1,
  date: '2026-03-10 18:30:00',
  duration: 3600,
  description: 'Yoga',
  class_max_number: 10,
  class_type_id: '2',
  class_rate: '20.00',
  cost: '20.00',
  event_clients: people(3),
};
/**
 * With no class type and is_class off, the price is taken from cost, which gives '$60'.
 */
const aSession = { ...aClass, is_class: 0, description: '', class_type_id: '', class_rate: 0, cost: '60.00' };
/**
 * The entry carries the viewer's own id, so it counts as a booking even without is_booked, and its
 * package name turns the shown price into 'Package'.
 */
const aPackage = { event_clients: [person('1', { client_package_name: '10 classes' })] };
/**
 * Five entries, two of them cancelled late. Staff read 3 taken out of 10 - 2 = 8, hence '3/8'; a
 * client reads 10 - 5 = 5 spaces left. The ids c0 and c1 occur twice, which doesn't matter where
 * entries are only counted.
 */
const lateAndOthers = { event_clients: [...people(3), ...people(2, { checkin_attendance: 'cancelled' })] };
/**
 * Ten entries meet the maximum of ten exactly, which is what makes a class full. One with more
 * entries than places is not reported as full.
 */
const full = { event_clients: people(10), in_waiting_list_count: 4 };
/**
 * The id inside client_waiting_list.in marks the viewer as waiting, so the text gives the
 * position, #3, instead of the length of the queue, 4.
 */
const third = { ...full, client_waiting_list: { in: { id: '8' } }, client_position_in_waiting_list: 3 };

/** What is looked at, by whom, and what it says. */
const cases: [string, object, Viewer, Partial<EventDisplay>][] = [
  ['a class', aClass, trainer, { time: '6:30 PM', title: 'Yoga', duration: '60 mins', shownPrice: '$20' }],
  ['its places', aClass, trainer, { subTitle: '3/10' }],
  ['late cancellations', { ...aClass, ...lateAndOthers }, trainer, { subTitle: '3/8' }],
  ['late cancellations, to a client', { ...aClass, ...lateAndOthers }, client, { subTitle: '5 spaces left' }],
  ['one place left', { ...aClass, class_max_number: 4 }, client, { subTitle: '1 space left' }],
  [
    'more bookings than places',
    { ...aClass, class_max_number: 2 },
    client,
    { subTitle: '-1 spaces left', isFull: false },
  ],
  ['unlimited places', { ...aClass, class_max_number: -1 }, trainer, { subTitle: '3/unlimited' }],
  ['unlimited places, to a client', { ...aClass, class_max_number: -1 }, client, { subTitle: 'unlimited spaces' }],
  ['places that are hidden', aClass, withSettings({ display_class_left_spaces: 0 }), { subTitle: '' }],
  ['a full class', { ...aClass, ...full }, client, { subTitle: 'FULL (4 in queue)', isFull: true }],
  ['who waits', { ...aClass, ...third }, client, { subTitle: 'FULL (#3 in queue)' }],
  ['a hidden queue', { ...aClass, ...third }, withSettings({ hide_queue_info: 1 }), { subTitle: 'FULL ' }],
  [
    'a full class where places are hidden',
    { ...aClass, ...full },
    withSettings({ display_class_left_spaces: 0 }),
    { subTitle: 'FULL (4 in queue)' },
  ],

  ['a session', { ...aSession, event_clients: [named('Ana')] }, trainer, { title: 'Ana Ray', subTitle: '' }],
  ['three clients', { ...aSession, event_clients: ['Ana', 'B', 'C'].map(named) }, trainer, { title: 'Ana Ray +2 ...' }],
  [
    'a class without a name',
    { ...aClass, description: '', event_clients: ['Ana', 'B'].map(named) },
    trainer,
    { title: 'Ana Ray +1 ...' },
  ],
  ['a session, to a client', aSession, client, { title: 'Session', shownPrice: '$60' }],
  ['a session with "0" for no class type', { ...aSession, class_type_id: '0' }, client, { shownPrice: '$60' }],
  ['its template', { ...aSession, session_template_name: 'Boxing' }, client, { title: 'Boxing' }],
  ['a word about a session', { ...aSession, description: 'Knee' }, trainer, { description: 'Knee' }],
  ['a word about a class', { ...aClass, big_description: 'Bring a mat' }, trainer, { description: 'Bring a mat' }],

  ['90 seconds', { ...aClass, duration: 90 }, trainer, { duration: '2 mins' }],
  ['30 seconds', { ...aClass, duration: 30 }, trainer, { duration: '1 min' }],
  ['no time at all', { ...aClass, date: '', duration: 0 }, trainer, { time: '', duration: '0 min' }],

  ['a free class', { ...aClass, class_rate: 0, cost: 0 }, trainer, { shownPrice: '' }],
  ['a class without a template', { ...aClass, class_type_id: '', class_rate: '25' }, trainer, { shownPrice: '$25' }],
  [
    'one that nobody has booked',
    { ...aClass, class_type_id: '', class_rate: '25', event_clients: [] },
    trainer,
    { shownPrice: '$20' },
  ],
  ['a class, to a client', aClass, client, { price: '$20', shownPrice: '' }],
  ['how it was booked', { ...aClass, ...aPackage }, client, { shownPrice: 'Package', isBooked: true }],
  ['a hidden session price', aSession, { ...client, isHideSessionCost: true }, { shownPrice: '' }],
  ['hidden class prices', { ...aClass, ...aPackage }, withSettings({ hide_schedule_rate: 1 }), { shownPrice: '' }],
  ['a session beside them', aSession, withSettings({ hide_schedule_rate: 1 }), { shownPrice: '$60' }],
  ['prices hidden by the event', { ...aClass, calendar_hide_prices: 1 }, trainer, { shownPrice: '' }],
  ['staff who see no prices', aClass, { ...trainer, hideBookingPrices: true }, { shownPrice: '' }],

  ['a queue, outside the calendar', { ...aClass, ...full }, trainer, { waitingInfo: '' }],
  ['a queue, in the calendar', { ...aClass, ...full }, { ...trainer, isCalendarEvent: true }, { waitingInfo: 'WL 4' }],
  [
    'a queue, to who looks for classes',
    { ...aClass, ...full },
    { ...client, isClasses: true },
    { waitingInfo: 'WL 4' },
  ],

  ['its trainer', { ...aClass, trainer_id: 7 }, trainer, { trainerName: 'Mara Ellison', avatar_color: '#123456' }],
  ['no trainer', { ...aClass, trainer_id: 'NULL' }, trainer, { trainerName: '', first: 'No trainer assigned' }],
  ['its place', { ...aClass, location_id: '3' }, trainer, { locationName: 'Studio', categoryColor: '' }],
  ['its colour', { ...aClass, category_id: '5' }, { ...trainer, isCalendarEvent: true }, { categoryColor: '#abcdef' }],
  ['no category', aClass, { ...trainer, isCalendarEvent: true }, { categoryColor: '#99ccff' }],

  ['a booking', { ...aClass, is_booked: 1 }, client, { isBooked: true }],
  [
    'a booking that was cancelled too late',
    { ...aClass, ...aPackage, is_booked: 1, cancelled_outside_allowed_time_date: '2026-03-08' },
    client,
    { isBooked: false, isOnList: true },
  ],
  [
    'a booking whose event is cancelled',
    { ...aClass, is_booked: 1, cancelled: 1 },
    client,
    { isBooked: false, isOnList: true },
  ],
  ['what has begun', { ...aClass, date: '2026-03-09 11:59:59' }, client, { isPast: true }],
];

test.each(cases)('%s', (_, record, viewer, expected) => {
  const display = eventDisplay(new Event(record), viewer, now);
  // Picks only the fields the case names, so a new display field breaks no existing case. A title
  // may come from nameHtml rather than being a plain string, so it is converted before comparing;
  // where no title is named, spreading false adds nothing.
  const said = Object.fromEntries(Object.keys(expected).map((key) => [key, display[key as keyof EventDisplay]]));
  expect({ ...said, ...('title' in said && { title: String(said['title']) }) }).toEqual(expected);
});

// The limit applies from equality on: 2 bookings against '2' block, 1 does not. The last row needs
// ClientSettings to turn '0' into a number, because as a string it would be truthy and 0 >= '0'
// would report the limit as reached.
test.each([
  ['reached', '2', 2, {}, 'Maximum bookings reached'],
  ['not reached', '2', 1, {}, '7 spaces left'],
  ['without effect on a booked class', '2', 2, { is_booked: 1 }, '7 spaces left'],
  ['switched off with a 0', '0', 0, {}, '7 spaces left'],
])('the limit of a day, %s', (_, restrict_class_bookings_per_day, numOfClassBookings, more, subTitle) => {
  const viewer = { ...withSettings({ restrict_class_bookings_per_day }), numOfClassBookings };
  expect(eventDisplay(new Event({ ...aClass, ...more }), viewer, now).subTitle).toBe(subTitle);
});

// Both sides have a duration and a description, and the record's must win: 3600 rather than '60
// mins', and 'Yoga' rather than the empty text the row has for this class. Location name and price
// exist only on the display side. is_booked is the exception: the row's answer replaces the
// record's 1, as the booking was cancelled too late.
test('the next page is given the record, with what the row says beside it', () => {
  const event = new Event({
    ...aClass,
    location_id: '3',
    is_booked: 1,
    cancelled_outside_allowed_time_date: '2026-03-08',
  });
  const shown = shownEvent(event, eventDisplay(event, client, now));
  expect(shown).toMatchObject({ duration: 3600, description: 'Yoga', locationName: 'Studio', price: '$20' });
  expect(shown.is_booked).toBe(false);
});
