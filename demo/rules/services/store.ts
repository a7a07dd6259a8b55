/*
 * Lists what a client can buy in the online store and carries out the purchase. The list and the
 * purchase apply the same two tests, an open store and an offer that allows purchase, so an item
 * left out of the list is refused when requested too. A purchase is charged to the stored method
 * through the sell functions of sales.ts. Prices sent by the screen are only compared with those
 * worked out here and never used as the amount.
 */
import { format } from 'date-fns';
import { toPeriodName } from '#core/models/value-parsers';
import { ANY_DATE, renderStartDate } from '#core/rules/membership-start';
import { Body, ByClient, Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import type { MembershipRecord, OfferRecord } from '../../records/services';
import { byOrder } from '../../records/table';
import { isOnceOffByPaypal, isPaypalOpen } from '../bookings/booking-terms';
import { addPeriods, dayFrom, fromText } from '../dates';
import { cents, fromCents, priceText } from '../payments/money';
import { storedMethod } from '../payments/stored-methods';
import { flag } from '../texts';
import { discounted, discountFor } from './discounts';
import { durationOf, OFFER_TYPES, offersOf } from './offers';
import { checkShown, sellMembership, sellPackage, sellProduct, STORED } from './sales';

/**
 * Needs some way to pay (a gateway, or PayPal being open to this client), the store setting turned
 * on, and a client without a parent family account. Leads are kept out only where the business
 * hides purchases from them. The id must belong to a stored client.
 */
function isStoreOpen({ db, business }: ByClient, clientId: string): boolean {
  const client = db.clients.get(clientId)!;
  const canPay = !!business.payment_gateway || isPaypalOpen(db, client);
  const isBarred = client.status === 'lead' && business.client_area_settings.hide_online_store_purchases;
  return (
    canPay &&
    !isBarred &&
    business.client_area_settings.mywebsite_show_clients_store &&
    !client.parent_family_account_id
  );
}

export function storeData(call: ByClient) {
  const { db, clock, business, user } = call;
  const hasMethod = !!storedMethod(db, user.id);
  const isOpen = isStoreOpen(call, user.id);
  // A closed store gives empty lists, so the answer keeps its shape.
  const onSale = <T extends OfferRecord>(offers: readonly T[]) =>
    offers.filter((offer) => isOpen && offer.allow_purchase);
  // Description and price are parameters because each kind of offer keeps them under different
  // names. `has_discounts` says only that an enabled discount exists for the service; whether this
  // client gets it is decided by `discountFor` at the purchase.
  const item = (offer: OfferRecord, description: string, price: string) => ({
    id: offer.id,
    name: offer.name,
    description,
    price,
    order: offer.order,
    payment_category_id: offer.payment_category_id,
    service_category_id: offer.service_category_id,
    service_category_name: db.service_categories.get(offer.service_category_id)?.name ?? '',
    has_discounts: flag(!!db.service_discounts.find({ service_id: offer.id, is_enabled: 1 })),
  });
  // `store_items_types_order` is keyed by position counted from 1: a list of two names becomes
  // `{1: first, 2: second}`. A business without an order has its empty value passed on.
  return {
    no_store_available: flag(!isOpen),
    clientpay_is_empty: flag(!hasMethod),
    restricts: {
      store_items: OFFER_TYPES,
      store_no_memberships_allowed: flag(!business.payment_gateway),
      client_has_pay_method_connected: flag(hasMethod),
      pay_method_card_enabled: flag(!!business.payment_gateway),
      paypal_enabled: flag(isPaypalOpen(db, db.clients.get(user.id)!)),
    },
    store_items_types_order:
      business.store_types_order &&
      Object.fromEntries(business.store_types_order.map((plural, index) => [index + 1, plural])),
    packages: onSale(byOrder(db.packages)).map((offer) => {
      // The expiry shown is counted from today with the same term as in `givePackage`. A package
      // without a period keeps its empty value, since there is no date to format.
      const { count_sessions, count_classes, package_term_count, package_term_period: period } = offer;
      return {
        ...item(offer, offer.package_description, offer.total_cost),
        count_sessions,
        count_classes,
        package_term_count,
        expiry_date: period && format(fromText(addPeriods(clock.day(), period, package_term_count)), 'dd MMM yyyy'),
      };
    }),
    memberships: onSale(byOrder(db.memberships)).map((offer) => ({
      ...item(offer, offer.membership_description, offer.payment_amount),
      ...startRuleOf(db, offer),
      count_sessions: creditsText(offer.count_sessions, offer.count_sessions_period),
      count_classes: creditsText(offer.count_classes, offer.count_classes_period),
      duration: offer.unlimited_membership ? 'Ongoing (rollover)' : durationOf(offer).replace(/<\/?b>/g, ''),
      duration_f: durationOf(offer),
      minimal_term: offer.minimal_term,
      payment_period: offer.payment_period,
      payment_period_title: toPeriodName(offer.payment_period),
      price_title: `${priceText(business, offer.payment_amount)} per ${toPeriodName(offer.payment_period)}`,
      membership_full_cost: mayPayAtOnce(offer) ? fullCostOf(offer) : '',
      membership_once_off_purchase: 0,
      is_accumulate_membership: offer.is_accumulate_membership,
    })),
    products: onSale(byOrder(db.products)).map((offer) => ({
      ...item(offer, offer.description, offer.product_price),
      photo: offer.photo,
      stock_turned_on: offer.stock_turned_on,
      stock_quantities: offer.stock_quantities,
    })),
  };
}

/**
 * A negative count means unlimited. A count of 0 is returned as the number 0, not as a text; 8
 * gives "8 per" and the name of the period.
 */
const creditsText = (count: number, period: string) =>
  count < 0 ? 'unlimited' : count && `${count} per ${toPeriodName(period)}`;
/**
 * Multiplies whole cents, which avoids the rounding errors of decimal fractions: 19.99 for 12
 * periods is 1999 * 12 = 23988, so 239.88.
 */
const fullCostOf = (offer: MembershipRecord) => fromCents(cents(offer.payment_amount) * offer.term_count);
/**
 * A membership without an end has no full term to price, and `sellMembership` refuses to sell one
 * upfront as well.
 */
const mayPayAtOnce = (offer: MembershipRecord) => !!offer.allow_once_off_purchase && !offer.unlimited_membership;

/** The membership's own rule, or else the business's. */
function startRuleOf(db: Db, offer: MembershipRecord) {
  // The three fields are taken from one source together, so a membership's own rule is never mixed
  // with the date or day of the business's rule.
  const { membership_enforce_start_date, membership_enforce_fixed_start_date, membership_enforce_day_of_month } =
    offer.membership_enforce_start_date ? offer : db.businesses.get(offer.business_id)!.client_area_settings;
  return { membership_enforce_start_date, membership_enforce_fixed_start_date, membership_enforce_day_of_month };
}

/** The client's choice counts only where no rule sets the start. */
export function startOfPurchase(db: Db, clock: Clock, offer: MembershipRecord, chosen: unknown): string {
  const rule = startRuleOf(db, offer);
  const isFree = ['', ANY_DATE].includes(rule.membership_enforce_start_date);
  // Without a choice the date comes from `renderStartDate`, even where the client is free to
  // choose.
  const start = isFree && chosen ? dayFrom(chosen) : renderStartDate(rule, fromText(clock.day()));
  // Days are compared as text, which needs them written year first with padded parts. Today is
  // accepted.
  if (start < clock.day()) throw new Refusal('The start date must not be in the past');
  return start;
}

/** The item that a request names by `mode` and `item_id`. */
export function itemOnSale(call: ByClient, { mode, item_id }: Body) {
  // An unknown `mode` leaves both `type` and `offer` undefined, so it ends in the same refusal as
  // an unknown id, an offer that is not for purchase or a closed store.
  const type = OFFER_TYPES.find((known) => known === mode);
  const offer = type && offersOf(call.db, type).get(item_id);
  if (!type || !offer?.allow_purchase || !isStoreOpen(call, call.user.id))
    throw new Refusal('This item is not on sale');
  return { type, offer };
}

export function buyItem(call: ByClient): void {
  const { db, clock, body, user } = call;
  const { type, offer } = itemOnSale(call, body);
  const sale = {
    client_id: user.id,
    pay: STORED,
    discount_id: body.discount_id,
    promocode: body.promocode,
    shown: body.total,
  };
  // The stored method cannot be used here by a client who pays once-off items with PayPal, unless
  // a discount brings the price down to 0. The price is worked out only for this test; `openSale`
  // does it again and records the use of the discount.
  if (type !== 'membership' && isOnceOffByPaypal(db, user)) {
    const price = type === 'package' ? db.packages.get(offer.id)!.total_cost : db.products.get(offer.id)!.product_price;
    const toPay = discounted(price, discountFor(db, clock, user.id, offer, sale));
    if (cents(toPay)) throw new Refusal('This can only be paid with PayPal');
  }
  if (type === 'package') return void sellPackage(db, clock, sale, db.packages.get(offer.id)!);
  if (type === 'product') return void sellProduct(db, clock, sale, db.products.get(offer.id)!);

  const membership = db.memberships.get(offer.id)!;
  const upfront_paid = flag(body.membership_once_off_purchase);
  // Tested again here because the flag comes from the request, whatever the store data offered.
  if (upfront_paid && !mayPayAtOnce(membership)) throw new Refusal('This membership cannot be paid at once');
  const start_date = startOfPurchase(db, clock, membership, body.membership_start_date);
  // Here `total` is the price of one period, which is what `openSale` compares it with.
  if (!upfront_paid) return void sellMembership(db, clock, sale, membership, { start_date });
  // `total` is the price of one period, here too.
  checkShown(discounted(membership.payment_amount, discountFor(db, clock, user.id, offer, sale)), body.total);
  // The full cost is compared before any discount, just as `storeData` shows it.
  checkShown(fullCostOf(membership), body.membership_full_cost);
  // `shown` is cleared because `openSale` would compare the whole term with the price of one
  // period. With 12 periods of 50.00 and 10% off, `total` is 45.00 but the sale comes to 540.00,
  // and would be refused.
  sellMembership(db, clock, { ...sale, shown: undefined }, membership, { start_date, upfront_paid });
}
