import { detailsRules } from './details-rules';
import { EventForm } from './event-form';
import { savedEvent } from './event-start';

/** Names of the rows that show; a locked one with an "!" behind it. */
function rows(changes: Partial<EventForm>, record: object = {}, mayEditAll = true): string {
  const event = Object.assign(savedEvent({ date: '2026-03-10 09:00:00', ...record }), changes);
  return Object.entries(detailsRules(event, mayEditAll))
    .flatMap(([name, { isShown, isLocked }]) => (isShown ? name + (isLocked ? '!' : '') : []))
    .join(' ');
}

const aClass = { is_class: 1, class_enable_booking: 1 };

it.each([
  [
    'a new session',
    rows({}),
    'template when duration clients trainer description price subscription specify category recurring',
  ],
  [
    'a new class with a client, which repeats',
    rows({ clientSelected: ['1'], bookingRestrictions: {}, isRecurring: true }, aClass),
    'template when duration clients trainer name description spaces price subscription specify category policy notify booking restrictions recurring schedule',
  ],
  [
    'a class that may only be looked at',
    rows({ clientSelected: ['1'] }, { id: 4, ...aClass, disabled_edition: 1 }),
    'when! duration! attendees trainer! name! description! spaces! price! subscription! specify! category! policy! booking!',
  ],
  [
    'a past, reconciled session that is held',
    rows({}, { id: 4, reconcile_status: 2, prevent_editing_past_reconciled_bookings: 1 }),
    'template! when! duration! reconciled trainer! description! price! subscription! specify! category!',
  ],
  [
    'a session of a series, for staff with their own calendar, who see no prices',
    rows({ hide_booking_prices: true }, { id: 4, repeat_type: 'weekly' }, false),
    'template when duration clients trainer! description category recurring! schedule',
  ],
  [
    'a session that a package pays',
    rows({ clientSelected: ['1'], use_subscription: true, servicesToDeduct: { 1: {} as never } }),
    'template when duration clients trainer description price! subscription specify category notify recurring',
  ],
  [
    'a session whose client has no package',
    rows({ clientSelected: ['1'], use_subscription: true, servicesToDeduct: {} }),
    'template when duration clients trainer description price subscription! specify category notify recurring',
  ],
])('%s', (_, shown, expected) => expect(shown).toBe(expected));
