/*
 * Pins down until when a class can be cancelled under its policy, and which clients are offered a
 * refund. The deadline tests pass their own `now`, so the results don't depend on the clock, and
 * they look closely at both sides of the limit.
 */
import { getCancellationClassInfo, refundableClients } from './cancel-rules';

// Two days before 09:00 on the 10th is 09:00 on the 8th: at that very minute cancelling is still
// possible, at 09:01 it is too late. Months count from 0 in a Date, so 2 is March.
test.each([
  ['2 days', new Date(2026, 2, 8, 9, 0), false, 'day(s)'],
  ['2 days', new Date(2026, 2, 8, 9, 1), true, 'day(s)'],
  ['90 minutes', new Date(2026, 2, 10, 7, 30), false, 'minute(s)'],
  ['90 minutes', new Date(2026, 2, 10, 7, 31), true, 'minute(s)'],
  ['1 hours', new Date(2026, 2, 10, 8, 1), true, 'hour(s)'],
  // Without a policy the start itself is the limit.
  ['5 ', new Date(2026, 2, 10, 8, 59), false, ''],
  ['0 days', new Date(2026, 2, 10, 9, 1), true, 'day(s)'],
])('a class at 09:00 on the 10th with a policy of %s, seen at %s', (policy, now, isDisabledCancel, unit) => {
  // "5 " splits into "5" and an empty type, which matches no unit, so the 5 has no effect on the
  // deadline.
  const [count, type = ''] = policy.split(' ');
  const event = {
    date: '2026-03-10 09:00:00',
    class_cancellation_policy: Number(count),
    class_cancellation_policy_type: type,
  };
  expect(getCancellationClassInfo(event, now)).toEqual({ isDisabledCancel, unit });
});

test('when clocks change, a policy in days keeps the time of day, and one in hours counts elapsed hours', () => {
  // Sydney turns its clocks back at 3:00 on this Sunday.
  const event = { date: '2026-04-05 03:30:00', class_cancellation_policy: 1 };
  const deadline = (type: string, now: Date) =>
    getCancellationClassInfo({ ...event, class_cancellation_policy_type: type }, now).isDisabledCancel;
  // In Sydney 25 hours lie between these two times of 03:30. A day counted as 24 hours would put
  // the limit at 04:30 on the 4th.
  expect(deadline('days', new Date(2026, 3, 4, 3, 30))).toBe(false);
  expect(deadline('days', new Date(2026, 3, 4, 3, 31))).toBe(true);
  // Going back in milliseconds leads to the second 02:30 of that morning; a Date built from 02:30
  // would be the first one, an hour earlier.
  const anHourBefore = new Date(2026, 3, 5, 3, 30).getTime() - 3_600_000;
  expect([deadline('hours', new Date(anHourBefore)), deadline('hours', new Date(anHourBefore + 1))]).toEqual([
    false,
    true,
  ]);
});

test('offers a refund only to who paid with something that can be given back', () => {
  const actions = {
    Ann: { id: '1', used_credit: ['Package: Ten', '', 'Charge: 5.00'] },
    Bo: { id: '2', used_credit: ['Payment: 20.00'], is_payment: 1, allow_refund: 1 },
    'Not refundable': { id: '3', used_credit: ['Payment: 20.00'], is_payment: 1, allow_refund: 0 },
    'No credit used': { id: '4', used_credit: ['Package (1;0)'] },
    Unpaid: { id: '5', used_credit: [] },
    'No list': { id: '7', used_credit: null },
    Blank: { id: '6', used_credit: [''] },
  } as const;
  // Ann's blank entry is dropped before the texts are joined, and as she has no `is_payment`, her
  // missing `allow_refund` doesn't matter.
  expect(refundableClients(actions)).toEqual([
    { id: '1', name: 'Ann', payment_method: 'Package: Ten, Charge: 5.00' },
    { id: '2', name: 'Bo', payment_method: 'Payment: 20.00' },
  ]);
});
