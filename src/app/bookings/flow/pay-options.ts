import { isFreeBooking } from '#calendar/data/booking-rules';
import { html, Text } from '#core/format/markup';
import { serverHtml } from '#core/format/server-html';
import { BookingInfo, PayMode } from '#core/models/calendar/booking-info';
import { ClientSettings } from '#core/models/settings/client-settings';

const { PAY_WITH_CARD, PAY_WITH_INCREDIT, PAY_WITH_MEMBERSHIP, PAY_WITH_PACKAGE, PAY_WITH_PAYPAL } = BookingInfo;
const { BOOKING_FORCE_CREDITS, BOOKING_FORCE_PAYMENT, BOOKING_OPTIONAL_PAYMENT } = ClientSettings;

interface PayOption {
  readonly mode: PayMode;
  readonly id: string;
  readonly label: string;
}

interface Context {
  readonly cost: number;
  /** The way in which other classes of the same payment are paid. */
  readonly purchasePaymode?: PayMode | '';
  /** The business's word for a method, where it takes US bank accounts. */
  readonly achWording?: string;
}

const present = <T>(entries: readonly (T | false)[]) => entries.filter((entry): entry is T => entry !== false);

/** Why the booking is free, or can't be made. */
export function noticesOf(info: BookingInfo, isClass: boolean): readonly string[] {
  const { class_details: details, free_booking } = info;
  const isOpen = !!details?.enable_class_booking && !info.disabledBooking;
  const hasOtherHint = info.allow_paymethod_add || info.restricted_services_text || info.payment_only;
  const isWaiting = !!details?.is_full_class && !!details.waiting_list_joined && !details.disable_waiting_list;
  return present<string>([
    isClass && !!info.booking_unavailable_due_times && 'Class is unavailable for booking due time restrictions',
    isClass && !!info.disallow_bookings && 'Booking is not allowed. Please contact your trainer',
    isFreeBooking(info) && 'Free bookings',
    !free_booking &&
      isOpen &&
      !!info.no_credits &&
      !hasOtherHint &&
      'No packages or memberships found with available credits',
    !free_booking && isWaiting && 'Sorry, this class is already booked out',
  ]);
}

export function hasPaySection({ class_details: details, ...info }: BookingInfo, isClass: boolean): boolean {
  return !isClass || (!!details?.enable_class_booking && !info.disabledBooking && !details.is_full_class);
}

/** If PayPal is the only way to pay, there is no tick that unfolds the choices, so they always show. */
export const hasChoices = ({ need_to_pay, isNoPaymode, payment }: BookingInfo) =>
  need_to_pay || (isNoPaymode && !!payment.paypalform);

export function headingOf(info: BookingInfo) {
  const { global_event_pay_options: rule, event_pay_options: ownRule, title_booking_form: title, way_payment } = info;
  if (info.isNoPaymode) return undefined;
  if (rule === BOOKING_FORCE_CREDITS) return { label: serverHtml(title) };
  if (rule !== BOOKING_OPTIONAL_PAYMENT && rule !== BOOKING_FORCE_PAYMENT) return undefined;
  const hasBothWays = title && (way_payment.allow_package || way_payment.allow_membership) && info.exist_way_of_payment;
  return {
    label: html`${hasBothWays ? 'Pay online or use credits' : serverHtml(title || 'Pay online')}:`,
    hasTick: rule === BOOKING_OPTIONAL_PAYMENT,
    isLocked: ownRule === BookingInfo.PAY_WITH_MEMBERSHIP_PACKAGE || ownRule === BookingInfo.PAY_WITH_PAYMEMT_ONLY,
  };
}

export function payOptionsOf(info: BookingInfo, { cost, purchasePaymode, achWording }: Context): readonly PayOption[] {
  const { way_payment: ways, payment } = info;
  const hasWay = !!info.exist_way_of_payment;
  const fitsPayment = (mode: PayMode) => !purchasePaymode || purchasePaymode === mode;
  const hasCard = cost > 0 && takesCard(info) && fitsPayment(PAY_WITH_CARD);
  const method =
    payment.paymethod_name ||
    (payment.need_stripe_js_verification && achWording) ||
    [payment.pay_method_name, payment.suffix_for_label_pay_with_card].filter(Boolean).join(' ');
  const option = (mode: PayMode, id: string, label: string) => ({ mode, id: `booking-use-${id}`, label });
  return present<PayOption>([
    !!ways.allow_package && option(PAY_WITH_PACKAGE, 'package', 'Use Package'),
    !!ways.allow_membership && option(PAY_WITH_MEMBERSHIP, 'membership', 'Use Membership'),
    hasWay && hasCard && option(PAY_WITH_CARD, 'card', `Pay with ${method}`),
    hasWay &&
      cost > 0 &&
      !!ways.allow_in_credit &&
      option(PAY_WITH_INCREDIT, 'incredit', "Pay from your 'In credit' funds"),
    !!payment.paypalform && fitsPayment(PAY_WITH_PAYPAL) && option(PAY_WITH_PAYPAL, 'paypal', 'Pay with Paypal'),
    !hasWay && hasCard && option(PAY_WITH_CARD, 'card-cost', `Pay with ${method}`),
  ]);
}

function takesCard({ payment, way_payment, global_event_pay_options: rule }: BookingInfo): boolean {
  const isCreditsOnly = rule === BOOKING_FORCE_CREDITS && payment.gateway_name === 'GoCardless';
  return (
    !!payment.gateway_name && !!way_payment.allow_payment && !isCreditsOnly && payment.payment_gateway !== 'paysmart'
  );
}

/** What the chosen way will take. */
export function chargeNotice({ paymode, payment }: BookingInfo, cost: number, costStr: string): Text {
  if (paymode === PAY_WITH_PAYPAL && payment.paypalform) {
    return html`You will be redirected to PayPal to charge <b>${costStr}</b>`;
  }
  return paymode === PAY_WITH_CARD && payment.has_pay_method_connected && cost > 0
    ? html`Your stored ${payment.pay_method_name} will be charged with <b>${costStr}</b>`
    : '';
}

/** The label of the button that adds a method; empty when there is none. */
export function addMethodLabel({ payment, ...info }: BookingInfo, cost: number): Text {
  const isMissing = info.paymode === PAY_WITH_CARD && !info.exist_way_of_payment && !payment.has_pay_method_connected;
  return isMissing && cost > 0 && !info.specific_payment_for_online_package_purchases
    ? serverHtml(payment.pay_button_title)
    : '';
}
