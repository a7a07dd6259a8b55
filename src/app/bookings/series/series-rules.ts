import { heldMemberships } from '#calendar/data/booking-rules';
import { RecurringPermission } from '#calendar/data/event-answers';
import { sumMoney } from '#core/format/money';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { ClassBookingItem } from '#core/state/slices/bookings';
import { classCost, deriveRecord, isClassBookable, keepChoice, renewChoice, withChoice } from '../data/pay-rules';

const { PAY_WITH_CARD, PAY_WITH_INCREDIT, PAY_WITH_MEMBERSHIP, PAY_WITH_PACKAGE, PAY_WITH_PAYPAL } = BookingInfo;

export const costOf = ({ event, bookingInfo }: ClassBookingItem) => classCost(event, bookingInfo);

/** The classes of a series, each with the way of paying that was chosen for it before. */
export function itemsOf(entries: readonly RecurringPermission[], earlier: readonly ClassBookingItem[]) {
  return entries.map(({ event: record, class_params }): ClassBookingItem => {
    const fresh = deriveRecord(class_params.booking_permissions, true);
    const event = new Event({ ...record, is_class: true, is_booked: !!fresh.already_booked });
    const chosen = earlier.find((item) => item.event.id === event.id && !item.bookingInfo.already_booked)?.bookingInfo;
    return { event, bookingInfo: chosen ? renewed(fresh, chosen) : fresh, trainerName: class_params.trainer_name };
  });
}

/** The package that was picked may have been used up by another class; a membership stays while the client has it. */
function renewed(fresh: BookingInfo, chosen: BookingInfo): BookingInfo {
  const held = heldMemberships(fresh).find(({ id }) => `${id}` === `${chosen.membershipId}`);
  const { packageId, membershipId } = fresh;
  // What the app had preselected gives way to what was bought since; a choice of the client's own stays.
  const isPreselected = deriveRecord(withChoice(chosen, { paymode: '' }), true).paymode === chosen.paymode;
  const kept = (isPreselected ? renewChoice : keepChoice)(fresh, chosen);
  return withChoice(kept, { packageId, membershipId: held?.id ?? membershipId });
}

const isPaidNow = ({ paymode }: BookingInfo) => paymode === PAY_WITH_CARD || paymode === PAY_WITH_PAYPAL;

/** The one payment for several classes: its total and its ids come from the same list. */
export function paymentOf(items: readonly ClassBookingItem[]) {
  const payable = items.filter(({ bookingInfo: info }) => {
    return isPaidNow(info) && !info.already_booked && !info.booking_unavailable_due_times && isClassBookable(info);
  });
  /** What they have in common: the client's payment method. */
  const bookingInfo = payable.at(-1)?.bookingInfo;
  const purchasePaymode = bookingInfo?.paymode ?? '';
  const paid = payable.filter((item) => item.bookingInfo.paymode === purchasePaymode);
  return {
    bookingInfo,
    purchasePaymode,
    ids: paid.map(({ event }) => event.id),
    totalCost: sumMoney(paid.map(costOf)),
  };
}

export type SeriesPayment = ReturnType<typeof paymentOf>;

/** The class has a "Book class" button of its own. */
export function isBookedAlone(info: BookingInfo): boolean {
  const { paymode, packages, way_payment } = info;
  const isCreditMissing =
    (paymode === PAY_WITH_INCREDIT && !way_payment.allow_in_credit) ||
    (paymode === PAY_WITH_PACKAGE && !packages.length) ||
    (paymode === PAY_WITH_MEMBERSHIP && !heldMemberships(info).length);
  return !isPaidNow(info) && !isCreditMissing && isClassBookable(info);
}
