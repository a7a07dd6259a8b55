import { expect, it } from 'vitest';
import { Event } from '#core/models/calendar/event';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { ClientSettings } from '#core/models/settings/client-settings';
import { missingOf, sessionCost, sessionData, slotsOf, timeInfoOf, toMinutes } from './session-rules';
import { isShowCost, templateCost } from './template-rules';

const session = new SessionBookingRequest({
  date: '2026-12-21',
  time: '09:00AM',
  trainer_id: '1',
  location_id: '2',
  duration: 60,
});

it.each([
  [90, 50, false, 75],
  [90, 50, true, 50],
  [50, 80, false, 66.67],
])('%i minutes at %i an hour, fixed %s, cost %d', (minutes, hourly_session_rate, fixed_cost_by_session, cost) =>
  expect(sessionCost(minutes, new ClientSettings({ hourly_session_rate, fixed_cost_by_session }))).toBe(cost),
);

it.each(['', '0', '-5', '1.5', '1e2', 'an hour'])('"%s" is no duration', (text) =>
  expect(Object.keys(missingOf({ ...session, duration: toMinutes(text) }, true))).toEqual(['duration']),
);

it('words the time of a session', () => expect(timeInfoOf(session)).toBe('9:00 am - 10:00 am, Mon, 21st December'));

it('books the chosen half of the day', () =>
  expect(sessionData({ ...session, time: '02:30PM' }, 60).time).toBe('14:30'));

it('marks coming sessions and one just paid for, but no class and no session that has begun', () => {
  const slots = [6, 7, 8, 9].map((hour) => ({
    timeslot: `${hour}:00 AM`,
    to_between_label: `0${hour}:00AM`,
    is_show: true,
    max_duration: 0,
  }));
  const events = [6, 7, 8].map((hour) => new Event({ date: `2026-12-21 0${hour}:00:00`, is_class: hour === 7 }));
  const note = { name: '', trainer_id: '1', date: session.date, time: '9:00 AM' };
  const marked = slotsOf(slots, events, session, note, new Date('2026-12-21T06:30'));
  expect(marked.map(({ is_booked }) => is_booked)).toEqual([false, false, true, true]);
});

it.each([
  [{ cost: 40 }, true, 35],
  [{ cost: 0, online_booking_restrictions: { restriction: 'package_membership' } }, false, 0],
  [{ cost: 40, use_package_membership: 1, online_booking_restrictions: {} }, false, 40],
])("the client's own price replaces only a shown one: %j", (record, isShown, cost) => {
  const template = new SessionTemplate({ ...record, use_default_cost: 1, default_session_cost: 35 });
  expect([isShowCost(template), templateCost(template)]).toEqual([isShown, cost]);
});
