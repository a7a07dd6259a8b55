import { BookingRestrictions } from '#calendar/data/event.service';
import { ReconcileRow } from './reconcile-shape';
import { restrictionText, unreconcileQuestion, withoutPrices } from './reconcile-texts';

it.each([
  ['none', undefined],
  ['payment_only', 'Payment only'],
  ['package_membership', 'Packages: Ten & more, Five\nMemberships: All in'],
])('says what an event is restricted to: %s', (restrict_booking_opts, expected) => {
  const choice = (text: string, checked = 1) => ({ id: text, text, checked });
  const restrictions = {
    restrict_booking_opts,
    packages: [choice('Ten &amp; more'), choice('Off', 0), choice('Five')],
    memberships: [choice('All in')],
  } as BookingRestrictions;
  expect(restrictionText(restrictions)).toBe(expected);
});

it('says nothing of a list that the service leaves out', () => {
  expect(restrictionText({ restrict_booking_opts: 'package_membership', packages: null })).toBe('');
});

it.each<[object, boolean, string]>([
  [{}, false, '(no show) charged $20.00'],
  [{ use_package: true }, false, '(no show) charged $20.00 (Package)'],
  [{ use_package: true, use_membership: true }, false, '(no show) charged $20.00 (Package + Membership)'],
  [{ use_package: true, booked_paid: true }, false, '(no show) charged $20.00'],
  [{ use_membership: true }, true, '(no show) (Membership)'],
])('says what unreconciling reverses: %o', (members, isHidden, expected) => {
  const client = { firstlast: 'Ann Lee', attendance: 'no show', chargedDisplay: '$20.00', ...members } as ReconcileRow;
  const { message } = unreconcileQuestion(client, 'class', isHidden);
  expect(String(message).split('<br/>').slice(1)).toEqual([
    'The following data will be reversed/removed: Ann Lee',
    expected,
  ]);
});

it('cuts amounts out of what finishing records', () => {
  const lines = ['Ann: charge ($20.00) now', 'Bo: package Ten (10)'];
  expect(withoutPrices(lines)).toEqual(['Ann: charge now', 'Bo: package Ten (10)']);
});
