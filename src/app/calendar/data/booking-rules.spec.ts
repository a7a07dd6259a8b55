/*
 * Pins down the rules that decide how a client can pay for a booking. Small records, merged by
 * spreading, stand for what the service answers. One group runs them through the permission step,
 * which derives the pay mode, the need to pay and whether booking is hidden. The others build the
 * model directly, so the mode and flags they set reach the choice, the button and the
 * missing-method check unchanged.
 */
import { BookingInfo } from '#core/models/calendar/booking-info';
import {
  bookingChoice,
  isDisabledBooking,
  isFreeBooking,
  isPayMethodMissing,
  preBookingPermission,
} from './booking-rules';

const card = { way_payment: { allow_payment: true } };
const credit = { way_payment: { allow_in_credit: true } };
const nothing = { way_payment: {} };
const aPackage = { packages: [{ id: '7' }, { id: '8' }], way_payment: { allow_payment: true, allow_package: true } };
const aMembership = {
  memberships: { list_of_client_memberships: [{ id: '9' }] },
  way_payment: { allow_membership: true },
};
/**
 * The spread is shallow: the ways to pay of the membership replace those of the package, so this
 * record allows a membership only, though it holds both.
 */
const both = { ...aPackage, ...aMembership };
/**
 * The two flags let a card be added, and the credit covers the booking; the rows below vary only
 * the payment part to see which of the two wins.
 */
const covered = {
  ...{ in_credit_pay: true, allow_paymethod_add: 1, is_client_pay_allowed: 1 },
  way_payment: { allow_payment: true, allow_in_credit: true },
};
/**
 * The empty form is enough, because the rule asks only whether there is one.
 */
const paypal = { payment: { paypalform: {} } };

// The rows follow the order of the rules. Holding just one of package and membership settles the
// mode at once; holding both leaves it empty for the client to choose, unless a card may be added.
// Covering credit beats a card only while none is stored. PayPal needs either a form without a
// gateway, or the payment-only rule together with the setting for one-off purchases.
test.each([
  ['a card', card, 'pay_with_card', '', ''],
  ['credit', credit, 'pay_with_incredit', '', ''],
  ['nothing', nothing, '', '', ''],
  ['packages', aPackage, 'deduct_package', '7', ''],
  ['a membership', aMembership, 'deduct_membership', '', '9'],
  ['a package and a membership', both, '', '7', '9'],
  [
    'both, and a card that may be added',
    { ...both, allow_paymethod_add: 1, is_client_pay_allowed: 1 },
    'pay_with_card',
    '7',
    '9',
  ],
  ['a card to be added, and credit that covers it', { ...covered, payment: {} }, 'pay_with_incredit', '', ''],
  [
    'a stored card, and credit that covers it',
    { ...covered, payment: { has_pay_method_connected: true } },
    'pay_with_card',
    '',
    '',
  ],
  ['PayPal without a gateway', { ...card, ...paypal }, 'paypal_payment', '', ''],
  [
    'PayPal beside a gateway',
    { ...card, payment: { paypalform: {}, gateway_name: 'Stripe' } },
    'pay_with_card',
    '',
    '',
  ],
  [
    'PayPal for one-off purchases',
    { ...card, global_event_pay_options: 'payment_only', specific_payment_for_online_package_purchases: '1' },
    'paypal_payment',
    '',
    '',
  ],
])('a client with %s', (_, record, paymode, packageId, membershipId) => {
  // Of the packages 7 and 8 the first is preselected, even where the mode itself stays empty.
  const info = preBookingPermission(record);
  expect(info).toMatchObject({ paymode, packageId, membershipId });
  expect(info.payModeObj).toEqual(paymode ? { [paymode]: true } : {});
});

// A kept mode is taken as it stands: the card record alone would give the card mode, yet here it
// stays empty, and a chosen credit survives although the record allows only a card.
test('the mode that the client has chosen is kept when asked to', () => {
  expect(preBookingPermission(card, true).paymode).toBe('');
  expect(preBookingPermission({ ...card, paymode: 'pay_with_incredit' }, true).paymode).toBe('pay_with_incredit');
});

// The need to pay falls away only when four things meet: no way to pay, no class, optional
// payment, and no restriction to payment or holders. Each later row breaks one of them.
test.each([
  ['a session with optional payment', { global_event_pay_options: 'optional_payment' }, false],
  ['a class', { global_event_pay_options: 'optional_payment', is_class: true }, true],
  ['a session that must be paid', { global_event_pay_options: 'force_payments' }, true],
  [
    'a session for holders',
    { global_event_pay_options: 'optional_payment', restriction: 'payment_or_package_membership' },
    true,
  ],
  ['a session that a card can pay', { global_event_pay_options: 'optional_payment', ...card }, true],
])('no way to pay, for %s', (_, record, need_to_pay) => {
  expect(preBookingPermission(record).need_to_pay).toBe(need_to_pay);
});

/**
 * A class that passes every test for showing its booking, so each row below can spoil one thing at
 * a time.
 */
const open = { is_class: true, event_cost: 20, class_details: { enable_class_booking: true }, ...card };

// A cost of 0 hides a class unless a package or membership is allowed. In that row the cost comes
// after the package in the spread, and the package's ways to pay replace the card's. The last row
// has no class details at all, which matters for classes only.
test.each([
  ['an open class', open, false],
  ['a business without online booking', { ...open, disallow_bookings: true }, true],
  ['a class that is not booked online', { ...open, class_details: {} }, true],
  ['a full class', { ...open, is_full_class: true }, true],
  ['a class for nothing', { ...open, event_cost: 0 }, true],
  ['a class for nothing, with a credit', { ...open, ...aPackage, event_cost: 0 }, false],
  ['a class that cannot be paid', { ...open, ...nothing }, true],
  ['a free class', { ...open, ...nothing, free_booking: true }, false],
  ['a session', { ...card, event_cost: 20 }, false],
])('hides the booking of %s: %#', (_, record, isHidden) => {
  expect(preBookingPermission(record).isHideBookClassNew).toBe(isHidden);
});

// A false in place of the list must give an empty list, and a choice with 0 as its mark counts as
// not chosen.
test('names what the restriction of an event allows', () => {
  const packages = [
    { id: '1', checked: 1 },
    { id: '2', checked: 0 },
  ];
  const info = preBookingPermission({ restrictions_data: { packages, memberships: false } });
  expect([info.restricPackages, info.restricMemberships]).toEqual([['1'], []]);
});

const free = { free_booking: true };
const missing = 'Select a payment option';

// An expected object holds the parameters besides the event id, a text is the notice shown
// instead, and undefined means that there is neither, since a PayPal order books by itself. The
// rows on booking at once show that the event's own rule wins over the general one: with
// force_payments of its own, the chosen card is sent after all.
test.each([
  ['free', { ...free, event_pay_options: 'no_payment_free' }, { mode: 'free_booking' }],
  ['free, by a rule that asks for payment', { ...free, event_pay_options: 'force_payments' }, {}],
  ['booked at once', { global_event_pay_options: 'immediately', paymode: 'pay_with_card' }, {}],
  [
    'paid by its own rule',
    { global_event_pay_options: 'immediately', event_pay_options: 'force_payments', paymode: 'pay_with_card' },
    { mode: 'pay_with_card' },
  ],
  [
    'not to be paid now',
    { global_event_pay_options: 'optional_payment', need_to_pay: false, paymode: 'pay_with_card' },
    {},
  ],
  ['to be paid', { global_event_pay_options: 'force_payments' }, 'Select a payment option or buy a package/membership'],
  ['to be paid by credits', { global_event_pay_options: 'force_credits', need_to_pay: false }, missing],
  ['left open', { global_event_pay_options: 'optional_payment' }, {}],
  ['paid from a credit that is gone', { paymode: 'pay_with_incredit' }, missing],
  ['paid from credit', { paymode: 'pay_with_incredit', ...credit }, { mode: 'pay_with_incredit' }],
  [
    'paid by package',
    { paymode: 'deduct_package', packageId: '7' },
    { mode: 'deduct_package', client_package_id: '7' },
  ],
  [
    'paid by membership',
    { paymode: 'deduct_membership', membershipId: '9' },
    { mode: 'deduct_membership', membership_owing_id: '9' },
  ],
  ['forced', { paymode: 'pay_with_card', force_book: 1 }, { mode: 'pay_with_card', force_book: true }],
  [
    'paid by PayPal alone',
    { paymode: 'pay_with_card', restrict_booking_opts: 'payment_only' },
    'For one-off purchases (e.g Packages, Products, Online Bookings), only allow the Paypal payment method',
  ],
  ['ordered at PayPal', { paymode: 'paypal_payment' }, undefined],
])('a booking that is %s', (_, record, expected) => {
  // The model is built without the permission step, so a row's mode and need to pay are used
  // exactly as written.
  const { params, danger } = bookingChoice(new BookingInfo(record), '5');
  // Parameters are looked at first, so a notice is compared only when there are none.
  expect(params ?? danger).toEqual(typeof expected === 'object' ? { event_id: '5', ...expected } : expected);
});

// Having no way to pay turns the button off only when there is a cost and no text that explains
// what is needed. The rule for credits ignores the cost: with none held, the button is off even at
// 0.
test.each([
  ['a free booking', { free_booking: true, isNoPaymode: true }, 20, false],
  ['no way to pay', { isNoPaymode: true }, 20, true],
  ['no way to pay nothing', { isNoPaymode: true }, 0, false],
  [
    'a text that says what is needed',
    { isNoPaymode: true, restricted_services_text: { message: 'Ten pass' } },
    20,
    false,
  ],
  ['credits only, and none held', { global_event_pay_options: 'package_membership' }, 0, true],
  ['credits only, and one held', { global_event_pay_options: 'package_membership', ...aMembership }, 20, false],
])('the booking button with %s', (_, record, cost, isDisabled) => {
  expect(isDisabledBooking(new BookingInfo(record), cost)).toBe(isDisabled);
});

// The second argument is what lets optional payment through; without a booking the answer is false
// whatever it says.
test('where payment is optional, a free booking is shown as one only when asked for', () => {
  const info = new BookingInfo({ free_booking: true, global_event_pay_options: 'optional_payment' });
  expect([isFreeBooking(info), isFreeBooking(info, true), isFreeBooking(undefined, true)]).toEqual([
    false,
    true,
    false,
  ]);
});

// Starts from a record that meets every condition, then breaks one at a time: a stored method,
// covering credit, or another mode is each enough to make the answer false.
test('a payment method is missing only for who pays by card and could add one', () => {
  const payment = { gateway_name: 'Stripe', pay_button_title: 'Add a card' };
  const without = { ...card, payment, paymode: 'pay_with_card' };
  const isMissing = (record: object) => isPayMethodMissing(new BookingInfo({ ...without, ...record }));
  expect(isMissing({})).toBe(true);
  // The payment part is replaced as a whole, so the gateway and button title are repeated to leave
  // the stored method as the only difference.
  const stored = { payment: { ...payment, has_pay_method_connected: true } };
  expect([stored, { in_credit_pay: true }, { paymode: 'deduct_package' }].map(isMissing)).toEqual([
    false,
    false,
    false,
  ]);
});
