/*
 * Turns a purchase into the body of the buy request. Fields common to all items come first, then
 * those of a package or a membership, chosen by the item's class, so the item must be a class
 * instance and not a plain record. For a membership the expiry date is worked out here from start
 * date, period and count.
 */
import { addDays, addMonths, addYears, format, isValid, parseISO } from 'date-fns';
import { Event } from '#core/models/calendar/event';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { StoreMembership, StorePackage } from '#core/models/services/store-item';
import { toInt } from '#core/models/value-parsers';
import { priceOf } from './price';
import { Purchase } from './purchase';

export type BuyBody = ReturnType<typeof buyBody>;

/** What is undefined is left out of the request. */
export function buyBody(purchase: Purchase) {
  const { type, item, code } = purchase;
  // Of one period, also with "Pay now": the full cost has a field of its own.
  const { total, discountPrice } = priceOf(item, { code });
  // Spreading `false` adds nothing, so a product gets the common fields alone. The discount fields
  // stay undefined without a code; a code that takes nothing off still sends a `discount` of 0.
  return {
    id: item.id,
    name: item.name,
    description: item.description,
    price: item.price,
    order: item.order,
    payment_category_id: item.payment_category_id,
    service_category_id: item.service_category_id,
    service_category_name: item.service_category_name,
    mode: type,
    item_id: item.id,
    has_discounts: item.has_discounts,
    discount_id: code?.discount_id,
    promocode: purchase.promoCode || undefined,
    total,
    is_full_price_discount: code && purchase.isFullDiscount,
    discount: code && discountPrice,
    ...(item instanceof StorePackage && packageFields(item)),
    ...(item instanceof StoreMembership && membershipFields(item, purchase)),
  };
}

const packageFields = (item: StorePackage) => ({
  count_sessions: item.sessionUnlimited ? Event.UNLIMITED_VALUE : item.count_sessions,
  count_classes: item.classUnlimited ? Event.UNLIMITED_VALUE : item.count_classes,
});

const membershipFields = (item: StoreMembership, { isPayNow, startDate = '' }: Purchase) => ({
  duration: item.duration,
  count_sessions: item.count_sessions,
  count_classes: item.count_classes,
  price_title: item.price_title,
  membership_full_cost: item.membership_full_cost,
  minimal_term: item.minimal_term,
  duration_f: item.duration_f,
  payment_period: item.payment_period,
  payment_period_title: item.payment_period_title,
  membership_once_off_purchase: isPayNow,
  membership_start_date: startDate,
  expiry_date: expiryOf(item, startDate),
});

/** The last day of the term; none where the term has no known end. */
function expiryOf(item: StoreMembership, startDate: string): string | undefined {
  const start = parseISO(startDate);
  const period = String(item.payment_period);
  const count = item.term_count;
  // Checked before the arithmetic, because `format` throws on an invalid date.
  if (item.unlimited_membership || !count || !toInt(period) || !isValid(start)) return undefined;
  // Months and years go by the calendar: six months from 1 March lead to 1 September, where six
  // times 30 days would lead to 28 August. Other periods are a number of days.
  const addCalendarUnits = {
    [RecurringPeriod.MONTHLY_NUM_TYPE]: addMonths,
    [RecurringPeriod.YEARLY_NUM_TYPE]: addYears,
  }[period];
  const end = addCalendarUnits ? addCalendarUnits(start, count) : addDays(start, toInt(period) * count);
  // The first day belongs to the term, so one day comes off: 1 March plus 4 times 7 days is 29
  // March, and the last day is 28 March.
  return format(addDays(end, -1), 'dd MMMM, yyyy');
}
