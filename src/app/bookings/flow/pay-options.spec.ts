import { BookingInfo, PayMode } from '#core/models/calendar/booking-info';
import { chargeNotice, payOptionsOf } from './pay-options';

const gateway = (gateway_name: string, payment: object = {}) => ({ payment: { gateway_name, ...payment } });
const cardAlone = { way_payment: { allow_payment: 1 }, exist_way_of_payment: 0 };

it.each<[string, object, number, PayMode | '', string]>([
  ['for money', {}, 20, '', 'deduct_package pay_with_card pay_with_incredit'],
  ['for nothing', {}, 0, '', 'deduct_package'],
  ['with nothing but a card', cardAlone, 20, '', 'pay_with_card'],
  ['with a card that may not be used', { way_payment: { allow_in_credit: 1 } }, 20, '', 'pay_with_incredit'],
  ['at Paysmart', gateway('Paysmart', { payment_gateway: 'paysmart' }), 20, '', 'deduct_package pay_with_incredit'],
  [
    'by credits alone, at GoCardless',
    { ...gateway('GoCardless'), global_event_pay_options: 'force_credits' },
    20,
    '',
    'deduct_package pay_with_incredit',
  ],
  [
    'beside classes that PayPal pays',
    gateway('Stripe', { paypalform: {} }),
    20,
    'paypal_payment',
    'deduct_package pay_with_incredit paypal_payment',
  ],
])('a booking %s is paid in one of these ways: %#', (_, record, cost, purchasePaymode, modes) => {
  const info = new BookingInfo({
    exist_way_of_payment: 1,
    way_payment: { allow_payment: 1, allow_in_credit: 1, allow_package: 1 },
    ...gateway('Stripe'),
    ...record,
  });
  const options = payOptionsOf(info, { cost, purchasePaymode });
  expect(options.map(({ mode }) => mode).join(' ')).toBe(modes);
});

it.each([
  [true, 'Your stored card will be charged with <b>$20</b>'],
  [false, ''],
])('a stored card is named only when there is one: %s', (has_pay_method_connected, text) => {
  const info = new BookingInfo({
    paymode: 'pay_with_card',
    way_payment: { allow_payment: 1, allow_in_credit: 1 },
    ...gateway('Stripe', { pay_method_name: 'card', has_pay_method_connected }),
  });
  expect(String(chargeNotice(info, 20, '$20'))).toBe(text);
});
