/*
 * Checks which event fields a class or session template yields, including the defaults where it
 * names no category or location. The rows list just the fields they care about, since the
 * comparison ignores others. The last test looks at the keys instead, because an absent key is
 * what leaves the event's value standing.
 */
import { ClassTemplate } from '#core/models/calendar/class-template';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { templateFields } from './event-template';

/**
 * The session category comes first, so a class gets 2 only if the default is searched by kind.
 */
const places = {
  categories: [
    { id: '1', is_class: false },
    { id: '2', is_class: true },
  ] as never,
  locations: [{ id: '6', name: 'Garden' }],
};

/**
 * Numbers arrive as text, and the duration in seconds: 3600 gives 60 minutes.
 */
const flow = { id: '8', name: 'Flow', description: 'Slow', duration: '3600', rate: '20.00', max_number: '12' };

// Without an id the texts and numbers are emptied, yet category and location still get their
// defaults.
it.each([
  [
    'a class',
    true,
    new ClassTemplate({ ...flow, shared_room_event_id: '3', enable_booking: 'on', cancellation_policy: '2' }),
    {
      ...{ class_type_id: '8', description: 'Flow', big_description: 'Slow', durationM: 60, class_rate: 20 },
      ...{ class_max_number: 12, classUnlimited: false, class_enable_booking: true, class_cancellation_policy: 2 },
      ...{ category_id: '2', location_id: '6', show_hide_event_rooms: true, shared_room_event_id: '3' },
    },
  ],
  [
    'a class without a limit, with a rate for its assistant',
    true,
    new ClassTemplate({ ...flow, max_number: -1, trainer_assistant_class_rate: '30' }),
    { class_max_number: 0, classUnlimited: true, trainer_rate_overrides: true, trainer_assistant_class_rate: '30' },
  ],
  [
    'no class template',
    true,
    new ClassTemplate(ClassTemplate.DEFAULT_TEMPLATE),
    {
      ...{ class_type_id: '', description: '', big_description: '', durationM: 0, class_rate: 0, class_max_number: 0 },
      ...{ class_enable_booking: false, category_id: '2', location_id: '6', trainer_rate_overrides: false },
    },
  ],
  [
    'a session',
    false,
    new SessionTemplate({ id: '9', name: 'Personal hour', duration: 2700, cost: '60.00', category_id: '4' }),
    { session_type_id: '9', big_description: 'Personal hour', durationM: 45, cost: 60, category_id: '4' },
  ],
])('%s', (_, isClass, template, expected) => {
  expect(templateFields(template, isClass, places)).toMatchObject(expected);
});

it('leaves the restrictions of the event where the template has none', () => {
  const names = (details: object) =>
    Object.keys(templateFields(new ClassTemplate({ ...flow, ...details }), true, places));
  // An empty restriction must yield no key, or it would replace the one that the event has.
  expect(names({ restrict_booking_opts: '', restrict_booking_package_ids: [] })).not.toContain('restrict_booking_opts');
  expect(names({ restrict_booking_opts: 'payment_only' })).toContain('restrict_booking_opts');
});
