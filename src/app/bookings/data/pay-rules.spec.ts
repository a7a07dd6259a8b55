import { BookingInfo } from '#core/models/calendar/booking-info';
import { isClassBookable, isNoWayToPay, isStoreOfUse, renewChoice, withChoice, withSingleWay } from './pay-rules';

it.each([
  ['a package', { allow_package: 1 }, 'deduct_package', 'deduct_package'],
  ['a membership', { allow_membership: 1 }, 'deduct_membership', 'deduct_membership'],
  ['in-credit funds', { allow_in_credit: 1 }, '', 'pay_with_incredit'],
  ['new money', { allow_payment: 1 }, '', ''],
  ['a choice', { allow_package: 1, allow_in_credit: 1 }, '', ''],
])('where %s is the only way, a class and a session choose it themselves or not', (_, way_payment, ...chosen) => {
  const info = new BookingInfo({ way_payment });
  expect([withSingleWay(info), withSingleWay(info, true)].map(({ paymode }) => paymode)).toEqual(chosen);
});

it.each([
  ['a package goes before the card', 'pay_with_card', ['7'], [], 'deduct_package'],
  ['so does a second one', 'pay_with_card', ['1', '7'], [], 'deduct_package'],
  ['a membership goes before funds in credit', 'pay_with_incredit', ['1'], ['7'], 'deduct_membership'],
  ['the package that was chosen stays', 'deduct_package', ['1'], ['7'], 'deduct_package'],
  ['the card stays where nothing was bought', 'pay_with_card', ['1'], [], 'pay_with_card'],
] as const)('after a trip to the store %s', (_, paymode, packages, memberships, kept) => {
  const rows = (ids: readonly string[]) => ids.map((id) => ({ id }));
  const earlier = new BookingInfo({ packages: rows(['1']) });
  const fresh = new BookingInfo({
    packages: rows(packages),
    memberships: { list_of_client_memberships: rows(memberships) },
  });
  const info = renewChoice(fresh, withChoice(earlier, { paymode }));
  expect(info.paymode).toBe(kept);
  expect([info.packageId, info.membershipId].includes('7')).toBe(kept !== paymode);
});

const creditsOnly = { global_event_pay_options: 'package_membership' };

it.each([
  [{}, false],
  [{ isNoPaymode: true }, true],
  [{ isNoPaymode: true, free_booking: 1 }, false],
  [{ isNoPaymode: true, payment: { paypalform: {} } }, false],
  [creditsOnly, true],
  [{ ...creditsOnly, packages: [{ id: '7' }] }, false],
])('%j leaves no way to pay: %s', (record, isNone) => {
  const info = new BookingInfo({ ...record, class_details: { enable_class_booking: 1 } });
  expect([isNoWayToPay(info), isClassBookable(info)]).toEqual([isNone, !isNone]);
});

it.each([
  [{}, true],
  [{ free_booking: 1 }, false],
  [{ browse_purchase_pack_memb: 0 }, false],
  [{ waiting_list_join_enabled: 1 }, false],
  [{ class_details: { waiting_list_joined: 1 } }, false],
])('a purchase in the store could pay for a booking with %j: %s', (record, isOfUse) => {
  expect(isStoreOfUse(new BookingInfo({ browse_purchase_pack_memb: 1, ...record }))).toBe(isOfUse);
});
