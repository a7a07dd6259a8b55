import { ClientSettings } from '#core/models/settings/client-settings';
import { cancelOffer } from './cancel-offer';

const session = { date: '2026-03-05 10:00:00', is_class: false, is_booked: true } as const;
const policy = { is_class: true, class_cancellation_policy: 3, class_cancellation_policy_type: 'hours' };
const own = { allow_clients_cancel_without_approval: 1 };
const inside = { enable_cancel_within_cancellation_period: 1 };
const tooLate = (policy: string) => `Sorry, you can't cancel this ${policy} cancellation policy`;

it.each<[string, object, object, string, string | undefined, string?]>([
  ['a past one', {}, own, '10:01', undefined],
  ['one without a booking', { is_booked: false }, own, '07:00', undefined],
  ['a session, by asking', {}, { session_cancellation_policy: 2 }, '09:59', 'Request cancellation'],
  ['a session at its deadline', {}, { ...own, session_cancellation_policy: 2 }, '08:00', 'Cancel this booking'],
  [
    'a session after it',
    {},
    { ...own, session_cancellation_policy: 2 },
    '08:01',
    'Cancel this booking',
    tooLate('session due to the 2 hour(s)'),
  ],
  ['a session with part of an hour', {}, { ...own, session_cancellation_policy: 1.5 }, '09:00', 'Cancel this booking'],
  [
    'a session after that',
    {},
    { ...own, session_cancellation_policy: 1.5 },
    '09:01',
    'Cancel this booking',
    tooLate('session due to the 1.5 hour(s)'),
  ],
  ['a session without a policy', {}, own, '09:59', 'Cancel this booking'],
  ['a class in time', policy, {}, '07:00', 'Cancel this booking'],
  ['a class too late', policy, {}, '07:01', 'Cancel this booking', tooLate('class due to the 3 hour(s)')],
  ['a class at a price', policy, inside, '07:01', 'Cancel this booking'],
])('how a client can cancel %s', (_, event, settings, time, button, whyNot = '') => {
  const now = new Date(`2026-03-05T${time}:00`);
  const booking = { class_cancellation_policy: 0, class_cancellation_policy_type: '', ...session, ...event };
  expect(cancelOffer(booking, new ClientSettings(settings), now)).toEqual(button && { button, whyNot });
});
