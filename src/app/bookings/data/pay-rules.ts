import { heldMemberships, preBookingPermission } from '#calendar/data/booking-rules';
import { findById } from '#core/base/records-by-id';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { ClientSettings } from '#core/models/settings/client-settings';

const { PAY_WITH_CARD, PAY_WITH_INCREDIT, PAY_WITH_MEMBERSHIP, PAY_WITH_PACKAGE, PAY_WITH_PAYPAL } = BookingInfo;

const TAKES_MONEY: readonly string[] = [PAY_WITH_CARD, PAY_WITH_INCREDIT, PAY_WITH_PAYPAL];

export type PayChoice = Partial<Pick<BookingInfo, 'paymode' | 'packageId' | 'membershipId' | 'need_to_pay'>>;

/** A copy with another choice. A free booking has no pay mode; a chosen one switches payment on, so that it shows. */
export function withChoice(info: BookingInfo, choice: PayChoice = {}): BookingInfo {
  const copy = Object.assign(new BookingInfo(), info, choice);
  if (copy.free_booking) copy.paymode = '';
  if (copy.paymode) copy.need_to_pay = true;
  return copy;
}

export const deriveRecord = (answer: object, keepPayMode = false) =>
  withChoice(preBookingPermission(answer, keepPayMode));

/** A fresh record with the client's earlier choice. If that has no package or membership, the preselected one stays. */
export function keepChoice(fresh: BookingInfo, earlier: BookingInfo): BookingInfo {
  const isOptional = fresh.global_event_pay_options === ClientSettings.BOOKING_OPTIONAL_PAYMENT;
  return withChoice(fresh, {
    paymode: earlier.paymode,
    packageId: earlier.packageId || fresh.packageId,
    membershipId: earlier.membershipId || fresh.membershipId,
    need_to_pay: fresh.need_to_pay && (earlier.need_to_pay || !isOptional),
  });
}

/** The same after a trip to the store: a package or membership that has come since goes before new money. */
export function renewChoice(fresh: BookingInfo, earlier: BookingInfo): BookingInfo {
  const kept = keepChoice(fresh, earlier);
  if (!TAKES_MONEY.includes(earlier.paymode)) return kept;
  const bought = fresh.packages.find(({ id }) => !findById(earlier.packages, id));
  if (bought) return withChoice(kept, { paymode: PAY_WITH_PACKAGE, packageId: bought.id });
  const joined = heldMemberships(fresh).find(({ id }) => !findById(heldMemberships(earlier), id));
  return joined ? withChoice(kept, { paymode: PAY_WITH_MEMBERSHIP, membershipId: joined.id }) : kept;
}

/** Preselects the only allowed pay mode if it takes no new money; in-credit funds only for a session. */
export function withSingleWay(info: BookingInfo, isSession = false): BookingInfo {
  const { allow_package, allow_membership, allow_in_credit } = info.way_payment;
  if (Object.values(info.way_payment).filter(Boolean).length !== 1) return withChoice(info);
  if (allow_package) return withChoice(info, { paymode: PAY_WITH_PACKAGE });
  if (allow_membership) return withChoice(info, { paymode: PAY_WITH_MEMBERSHIP });
  return withChoice(info, allow_in_credit && isSession ? { paymode: PAY_WITH_INCREDIT } : {});
}

export function isNoWayToPay(info: BookingInfo | null | undefined): boolean {
  if (!info) return false;
  const hasCredits = info.packages.length > 0 || heldMemberships(info).length > 0;
  return (
    (info.global_event_pay_options === BookingInfo.PAY_WITH_MEMBERSHIP_PACKAGE && !hasCredits) ||
    (info.isNoPaymode && !info.free_booking && !info.payment.paypalform)
  );
}

export function isClassBookable(info: BookingInfo): boolean {
  const { class_details: details } = info;
  if (!details || details.is_full_class || info.disabledBooking || isNoWayToPay(info)) return false;
  return !!info.free_booking || (!info.isHideBookClassNew && !!details.enable_class_booking);
}

/** Whether a purchase in the store could pay for this booking. */
export function isStoreOfUse(info: BookingInfo): boolean {
  const { class_details: details } = info;
  const isForWaitingList = details
    ? details.waiting_list_join_enabled || details.waiting_list_joined
    : info.waiting_list_join_enabled;
  return !info.free_booking && !!info.browse_purchase_pack_memb && !isForWaitingList;
}

/** The event may have been loaded before its price changed, or before it became free. */
export const classCost = (event: Event, info: BookingInfo) => Number(info.event_cost ?? event.class_rate) || 0;
