import { Deed } from '#core/feedback/doubts.service';
import { isSet } from '#core/format/checks';
import { listOf } from '#core/format/lists';
import { BookingInfo, PayMode } from '#core/models/calendar/booking-info';
import { ClientSettings } from '#core/models/settings/client-settings';

const { PAY_WITH_CARD, PAY_WITH_INCREDIT, PAY_WITH_MEMBERSHIP, PAY_WITH_PACKAGE, PAY_WITH_PAYPAL } = BookingInfo;
const { BOOKING_FORCE_CREDITS, BOOKING_FORCE_PAYMENT, BOOKING_IMMEDIATELY, BOOKING_OPTIONAL_PAYMENT } = ClientSettings;

/** What the service takes to book a class or a session. */
export interface BookingParams {
  /** Null for a session. */
  readonly event_id: string | null;
  readonly force_book?: true;
  readonly mode?: PayMode | 'free_booking';
  readonly client_package_id?: string;
  readonly membership_owing_id?: string;
}

/** A booking as it can be sent, or the notice that says why it can't. */
export interface BookingChoice {
  readonly params?: BookingParams;
  readonly danger?: string;
  readonly info?: string;
}

/** Taking a place in a class, or in several, however it is paid for. */
export const classDeed = (of: Deed[1]): Deed => ['class', of];

export const heldMemberships = ({ memberships }: BookingInfo) => memberships.list_of_client_memberships;

/** What the service says about a booking, with what follows from it and a way to pay chosen in advance. */
export function preBookingPermission(record: object | null | undefined, isModeKept = false): BookingInfo {
  const info = new BookingInfo(record);
  const { way_payment: ways, class_details: details, restrictions_data: restrictions } = info;
  const isNoPaymode = !(ways.allow_payment || ways.allow_in_credit || ways.allow_membership || ways.allow_package);
  info.isNoPaymode = isNoPaymode;
  info.need_to_pay = !(
    isNoPaymode &&
    !info.is_class &&
    info.global_event_pay_options === BOOKING_OPTIONAL_PAYMENT &&
    info.restriction !== 'payment_or_package_membership'
  );
  info.paymode = firstPayMode(info, isModeKept);
  info.packageId = info.packages[0]?.id ?? info.packageId;
  info.membershipId = heldMemberships(info)[0]?.id ?? info.membershipId;
  info.restricPackages = checkedIds(restrictions?.packages);
  info.restricMemberships = checkedIds(restrictions?.memberships);
  info.disabledBooking = !!details?.is_event_blocked_to_book;
  info.isHideBookClassNew =
    !!(info.is_class && (info.disallow_bookings || !details?.enable_class_booking)) ||
    !!info.is_full_class ||
    (info.event_cost === 0 && !ways.allow_membership && !ways.allow_package) ||
    (isNoPaymode && !info.free_booking && !details?.specific_payment_for_online_package_purchases && !info.paymode);
  return info;
}

function firstPayMode(info: BookingInfo, isModeKept: boolean): PayMode | '' {
  const { way_payment: ways, payment } = info;
  const hasPackage = info.packages.length > 0;
  const hasMembership = heldMemberships(info).length > 0;
  // Funds that cover the booking pay for it before anybody is asked for a card.
  const isCovered = !!info.in_credit_pay && !!ways.allow_in_credit && !payment.has_pay_method_connected;
  const byMoney = isCovered ? PAY_WITH_INCREDIT : PAY_WITH_CARD;
  // A client who holds both must choose.
  if (hasPackage && !hasMembership) return PAY_WITH_PACKAGE;
  if (hasMembership && !hasPackage) return PAY_WITH_MEMBERSHIP;
  if (info.allow_paymethod_add && info.is_client_pay_allowed) return byMoney;
  const isPaymentElsewhere =
    info.global_event_pay_options === BookingInfo.PAY_WITH_PAYMEMT_ONLY &&
    info.specific_payment_for_online_package_purchases;
  if (isPaymentElsewhere || (payment.paypalform && !payment.gateway_name)) return PAY_WITH_PAYPAL;
  if (!info.need_to_pay) return '';
  if (isModeKept || ways.allow_membership || ways.allow_package) return info.paymode;
  if (ways.allow_payment) return byMoney;
  return ways.allow_in_credit ? PAY_WITH_INCREDIT : info.paymode;
}

export const checkedIds = (choices?: readonly { readonly id: string; readonly checked?: unknown }[] | null) =>
  listOf(choices)
    .filter(({ checked }) => isSet(checked))
    .map(({ id }) => id);

export function isFreeBooking(info: BookingInfo | null | undefined, isOptionalToo = false): boolean {
  return !!info?.free_booking && (isOptionalToo || info.global_event_pay_options !== BOOKING_OPTIONAL_PAYMENT);
}

/** The booking button is off: nothing that the client has, or could do, pays for this. */
export function isDisabledBooking(info: BookingInfo, cost: number): boolean {
  if (isFreeBooking(info, true)) return false;
  const isCreditMissing =
    info.global_event_pay_options === BookingInfo.PAY_WITH_MEMBERSHIP_PACKAGE &&
    !info.packages.length &&
    !heldMemberships(info).length;
  return isCreditMissing || (info.isNoPaymode && !info.restricted_services_text && cost > 0);
}

/** The client has chosen to pay by card or bank account, has none stored yet, and no funds that cover the booking. */
export function isPayMethodMissing({ paymode, way_payment, payment, ...info }: BookingInfo): boolean {
  return (
    paymode === PAY_WITH_CARD &&
    !!way_payment.allow_payment &&
    !!payment.gateway_name &&
    !!payment.pay_button_title &&
    !payment.has_pay_method_connected &&
    !info.in_credit_pay &&
    !info.specific_payment_for_online_package_purchases
  );
}

/** The booking as the client has chosen to pay for it. */
export function bookingChoice(info: BookingInfo, event_id: string | null): BookingChoice {
  const { paymode, need_to_pay, global_event_pay_options: rule, event_pay_options: ownRule } = info;
  const params: BookingParams = { event_id, ...(info.force_book && { force_book: true }) };
  if (info.free_booking) {
    const isMarked = ownRule === BOOKING_IMMEDIATELY || ownRule === ClientSettings.BOOKING_NO_PAYMENT_FREE;
    return { params: isMarked ? { ...params, mode: 'free_booking' } : params };
  }
  if (rule === BOOKING_IMMEDIATELY && (!ownRule || ownRule === BOOKING_IMMEDIATELY)) return { params };
  if (rule === BOOKING_OPTIONAL_PAYMENT && !need_to_pay) return { params };
  if (!paymode) {
    if (rule === BOOKING_FORCE_PAYMENT) return { danger: 'Select a payment option or buy a package/membership' };
    if (rule === BOOKING_FORCE_CREDITS && !need_to_pay) return { danger: 'Select a payment option' };
    return { params: { event_id } };
  }
  switch (paymode) {
    case PAY_WITH_PACKAGE:
      return { params: { ...params, mode: paymode, client_package_id: info.packageId } };
    case PAY_WITH_MEMBERSHIP:
      return { params: { ...params, mode: paymode, membership_owing_id: info.membershipId } };
    case PAY_WITH_INCREDIT:
      if (!info.way_payment.allow_in_credit) return { danger: 'Select a payment option' };
      return { params: { ...params, mode: paymode } };
    case PAY_WITH_CARD:
      if (info.is_client_pay_allowed || info.restrict_booking_opts !== BookingInfo.PAY_WITH_PAYMEMT_ONLY) {
        return { params: { ...params, mode: paymode } };
      }
      return info.specific_payment_for_online_package_purchases
        ? { info: 'We will open up Add Payment Method form on next build. Please try again later' }
        : {
            danger:
              'For one-off purchases (e.g Packages, Products, Online Bookings), only allow the Paypal payment method',
          };
    default:
      // A PayPal order books by itself.
      return {};
  }
}
