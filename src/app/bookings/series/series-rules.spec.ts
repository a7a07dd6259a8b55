import { expect, it } from 'vitest';
import { PayMode } from '#core/models/calendar/booking-info';
import { withChoice } from '../data/pay-rules';
import { isBookedAlone, itemsOf, paymentOf } from './series-rules';

const entry = (id: number, permissions: object = {}) => ({
  event: { id: String(id), class_rate: '10.10' },
  class_params: {
    trainer_name: '',
    booking_permissions: {
      is_class: true,
      way_payment: { allow_payment: true },
      class_details: { enable_class_booking: true },
      ...permissions,
    },
  },
});

function chosen(id: number, paymode: PayMode, permissions?: object) {
  const item = itemsOf([entry(id, permissions)], [])[0]!;
  return { ...item, bookingInfo: withChoice(item.bookingInfo, { paymode }) };
}

const held = (...ids: string[]) => ({
  list_of_client_memberships: ids.map((id) => ({ id, membership_name_f: id })),
});

it('pays only for open classes of one pay mode', () => {
  const items = [
    chosen(1, 'paypal_payment'),
    ...[2, 3, 4].map((id) => chosen(id, 'pay_with_card')),
    chosen(5, 'pay_with_card', { already_booked: true }),
    chosen(6, 'pay_with_card', { class_details: { enable_class_booking: true, is_full_class: true } }),
    chosen(7, 'pay_with_card', { free_booking: true }),
    chosen(8, 'deduct_package'),
  ];
  expect(paymentOf(items)).toMatchObject({ purchasePaymode: 'pay_with_card', ids: ['2', '3', '4'], totalCost: 30.3 });
  expect(isBookedAlone(items[6]!.bookingInfo)).toBe(true);
});

it('books nothing with a credit that an earlier class has used up', () => {
  const ways = [
    ['deduct_membership', { memberships: held('a') }],
    ['deduct_package', { packages: [{ id: 'a' }] }],
    ['pay_with_incredit', { way_payment: { allow_in_credit: true } }],
  ] as const;
  for (const [paymode, left] of ways) {
    expect([left, {}].map((rest) => isBookedAlone(chosen(1, paymode, rest).bookingInfo))).toEqual([true, false]);
  }
});

it.each([
  ['a package that still has credit', { packages: [{ id: 'used' }] }, { packages: [{ id: 'next' }] }, 'next', ''],
  ['the membership', { memberships: held('a', 'b') }, { memberships: held('a', 'b') }, '', 'b'],
  ['another membership for one that ended', { memberships: held('b') }, { memberships: held('a') }, '', 'a'],
])('keeps a choice over a reload, with %s', (_, before, after, packageId, membershipId) => {
  const earlier = chosen(1, 'deduct_package', before);
  const bookingInfo = withChoice(earlier.bookingInfo, { membershipId: 'b' });
  const [item] = itemsOf([entry(1, after)], [{ ...earlier, bookingInfo }]);
  expect(item?.bookingInfo).toMatchObject({ paymode: 'deduct_package', packageId, membershipId });
});

const WITHOUT_CARD = { allow_paymethod_add: true, is_client_pay_allowed: true };

it.each([
  ['the card that the app had preselected', 'deduct_package', 'pay_with_card', WITHOUT_CARD],
  ['PayPal, which the client took instead', 'paypal_payment', 'paypal_payment', WITHOUT_CARD],
  ['the card that the client chose', 'pay_with_card', 'pay_with_card', {}],
] as const)('after %s and a package bought on the way, a class is paid with %s', (_, after, paymode, before) => {
  const [item] = itemsOf([entry(1, { packages: [{ id: 'new' }] })], [chosen(1, paymode, before)]);
  expect(item?.bookingInfo.paymode).toBe(after);
});
