/*
 * Opens a form from one record of an event, changes it as a trainer would, then resyncs it with a
 * later record and checks what survives. The cases cover the client list, the places of a class,
 * its booking restrictions and plain fields.
 */
import { Event } from '#core/models/calendar/event';
import { eventPayload, isEventChanges } from './event-payload';
import { resync } from './event-resync';
import { savedEvent } from './event-start';

const record = (clients: readonly number[], details: object = {}) =>
  new Event({
    ...{ id: '40', is_class: 1, date: '2026-03-10 09:00:00', class_max_number: 4, class_rate: 20 },
    event_clients: clients.map((client_id) => ({ client_id })),
    ...details,
  });

// After the name come the clients at opening, the trainer's choice, the clients now, then the
// expected left, added and final choice. In the last row 2 was known and is gone, so it is
// dropped; 5 was never in a record, so it stays; 3 is new and goes to the end: 1 5 3.
it.each([
  ['nothing', [1, 2], ['1', '2'], [1, 2], '', '', '1 2'],
  ['somebody left', [1, 2], ['1', '2'], [1], '2', '', '1'],
  ['somebody was added', [1, 2], ['1', '2'], [1, 2, 3], '', '3', '1 2 3'],
  ['somebody left whom the trainer removed too', [1, 2], ['1'], [1], '', '', '1'],
  ['somebody was added whom the trainer added too', [1], ['1', '3'], [1, 3], '', '', '1 3'],
  ['one left and one came, beside an addition of the trainer', [1, 2], ['1', '2', '5'], [1, 3], '2', '3', '1 5 3'],
])('clients: %s', (_, before, chosen, now, left, added, expected) => {
  const event = savedEvent(record(before));
  event.clientSelected = chosen;
  const changes = resync(event, record(now));
  expect([changes.left.join(), changes.added.join(), event.clientSelected.join(' ')]).toEqual([left, added, expected]);
  // The next save finds nothing to tell.
  expect(resync(event, record(now))).toEqual({ left: [], added: [] });
});

it('makes room for who was added', () => {
  const event = savedEvent(record([1, 2]));
  // Three clients do not fit this 2, so the limit becomes the larger of the record's 4 and the 3
  // clients.
  event.class_max_number = 2;
  resync(event, record([1, 2, 3]));
  expect(event.class_max_number).toBe(4);
});

it.each([[['5']], [{ 0: '5' }], ['["5"]']])('keeps the packages that a class may be booked with, sent as %j', (ids) => {
  const details = { restrict_booking_opts: 'package_membership', restrict_booking_package_ids: ids };
  const event = savedEvent(record([1], details));
  resync(event, record([1], details));
  expect(eventPayload(event)).toMatchObject({ restrict_booking_package_ids: ['5'] });
});

it('keeps them also when the record holds them empty, since they came in an answer of their own', () => {
  const details = { restrict_booking_opts: 'package_membership', restrict_booking_package_ids: [] };
  const event = savedEvent(record([1], details));
  // The resync leaves out the record's empty list, so this 5 survives.
  event.fill({ restrict_booking_package_ids: ['5'] });
  resync(event, record([1], details));
  expect(eventPayload(event)).toMatchObject({ restrict_booking_package_ids: ['5'] });
});

it('keeps what the trainer changed, and does not undo what somebody else did', () => {
  const event = savedEvent(record([1]));
  event.notes = 'Mine';
  // The notes were edited here and stay; rate and time were not, so they follow the record.
  resync(event, record([1], { class_rate: 25, notes: 'Theirs', date: '2026-03-10 10:00:00' }));
  expect(eventPayload(event)).toMatchObject({ notes: 'Mine', class_rate: 25, time: '10:00' });
  expect(isEventChanges(event)).toBe(true);
});
