/*
 * Reads, saves and removes the packages, memberships and products on offer. The offer type picks
 * the table, so the three kinds share one path for listing, ordering and removal. The From
 * functions turn an untyped request into the fields of one kind; saveOffer takes those, adds the
 * fields that all kinds have, stores the record and then rebuilds its links to discounts.
 */
import { toPeriodName } from '#core/models/value-parsers';
import { Body, ByTrainer, Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import type { DiscountRecord, ServiceDiscountRecord } from '../../records/discounts';
import type { MembershipRecord, OfferRecord, PackageRecord, ProductRecord } from '../../records/services';
import { byOrder, type New, type Row, type Table } from '../../records/table';
import { entryOf, idIn } from '../named';
import { flag, idsFrom, int, money, rowsFrom, text } from '../texts';

export type OfferType = ServiceDiscountRecord['service_type'];

export const OFFER_TYPES = ['package', 'membership', 'product'] as const;
export const OFFER_RIGHTS = { package: 'PACKAGES', membership: 'MEMBERSHIPS', product: 'PRODUCTS' } as const;

/**
 * The table's name is the type with an s, so package reads db.packages. A new type needs a table
 * named the same way.
 */
export const offersOf = (db: Db, type: OfferType): Table<OfferRecord> => db[`${type}s`];

/**
 * The 0 gives an empty table its first order, 1, where Math.max without numbers would give
 * -Infinity. Orders 1, 2 and 5 lead to 6; gaps are not filled.
 */
const nextOrder = <T extends Row & { order: number }>(table: Table<T>) =>
  Math.max(0, ...table.all().map(({ order }) => order)) + 1;

export const discountEntry = ({ id, name, promocode, discount, type }: DiscountRecord) => ({
  id,
  name,
  promocode,
  discount,
  type,
});

/** The catalogue of one kind, as a trainer sees it. */
export function offerAnswers({ db, address }: ByTrainer, type: OfferType) {
  // Only memberships get a duration: for the other kinds false is spread, which adds nothing. Each
  // link must point at a discount that still exists, as its fields are read without a check.
  return byOrder(offersOf(db, type)).map(({ business_id, ...offer }) => ({
    ...offer,
    ...(type === 'membership' && { duration_f: durationOf(db.memberships.get(offer.id)!) }),
    active_clients: holdingsOf(db, type, offer.id).length,
    website_route_store: address(`demo/offer/${offer.id}`),
    discounts_ids: db.service_discounts
      .where({ service_id: offer.id })
      .map(({ discount_id, is_enabled }) => ({ ...discountEntry(db.discounts.get(discount_id)!), is_enabled })),
  }));
}

/** What clients hold of an item just now. */
export function holdingsOf(db: Db, type: OfferType, id: string) {
  if (type === 'package') return db.client_packages.where({ package_id: id, type: 'active' });
  if (type === 'membership') return db.client_memberships.where({ membership_id: id, type: 'active' });
  // Products are not filtered by type, so all that clients were ever given and still have on
  // record count.
  return db.client_products.where({ product_id: id });
}

/**
 * The result is HTML, for instance a bold 3 followed by the period's name in the plural.
 */
export function durationOf({ unlimited_membership, term_count, term_period }: MembershipRecord): string {
  if (unlimited_membership) return 'unlimited';
  return `<b>${term_count}</b> ${toPeriodName(term_period)}${term_count > 1 ? 's' : ''}`;
}

type Own<T> = Omit<T, keyof OfferRecord>;

/** -1 is unlimited. */
const credits = (count: unknown) => Math.max(-1, int(count));
/**
 * Null keeps a field left empty apart from a 0 that was entered.
 */
const countOrNull = (count: unknown) => (text(count) ? Math.max(0, int(count)) : null);
/**
 * An id without a period name becomes empty text, which lets callers fall back with ||.
 */
const period = (id: unknown) => (toPeriodName(id) ? text(id) : '');

/**
 * The term's period is kept only with a count above 0, so a package without a term has neither.
 */
export const packageFrom = (body: Body): Own<PackageRecord> => ({
  package_description: text(body.package_description),
  total_cost: money(body.total_cost),
  count_sessions: credits(body.count_sessions),
  count_classes: credits(body.count_classes),
  package_term_count: Math.max(0, int(body.package_term_count)),
  package_term_period: int(body.package_term_count) > 0 ? period(body.package_term_period) : '',
  share_with: idsFrom(body.share_with),
});

export function membershipFrom(body: Body): Own<MembershipRecord> {
  const unlimited_membership = flag(body.unlimited_membership);
  // The first field with a known period wins. The payment period comes last, so a request that
  // sends only that still has a term.
  const term_period = period(body.term_period) || period(body.term_period_unlimited) || period(body.payment_period);
  if (!term_period || (!unlimited_membership && int(body.term_count) < 1)) throw new Refusal('Please enter a duration');
  // Periods that were not sent fall back to the term's period. The term count is at least 1, also
  // for an unlimited membership that sent none.
  return {
    membership_description: text(body.membership_description),
    payment_amount: money(body.payment_amount),
    payment_period: period(body.payment_period) || term_period,
    term_count: Math.max(1, int(body.term_count)),
    term_period,
    unlimited_membership,
    minimal_term: countOrNull(body.minimal_term),
    count_sessions: credits(body.count_sessions),
    count_sessions_period: period(body.count_sessions_period) || term_period,
    count_classes: credits(body.count_classes),
    count_classes_period: period(body.count_classes_period) || term_period,
    allow_once_off_purchase: flag(body.allow_once_off_purchase),
    is_accumulate_membership: flag(body.is_accumulate_membership),
    is_accumulate_membership_has_expire: flag(body.is_accumulate_membership_has_expire),
    accumulate_membership_expire_periods: countOrNull(body.accumulate_membership_expire_periods),
    membership_enforce_start_date: text(body.membership_enforce_start_date),
    membership_enforce_fixed_start_date: text(body.membership_enforce_fixed_start_date),
    membership_enforce_day_of_month: text(body.membership_enforce_day_of_month),
    membership_enforce_day_of_week: text(body.membership_enforce_day_of_week),
    share_with: idsFrom(body.share_with),
  };
}

/**
 * The photo is carried over from the stored product and not read from the request; a new product
 * starts without one.
 */
export const productFrom = (db: Db, body: Body): Own<ProductRecord> => ({
  description: text(body.description),
  photo: db.products.get(body.id)?.photo ?? '',
  product_price: money(body.product_price),
  increase_client_balance: flag(body.increase_client_balance),
  stock_turned_on: flag(body.stock_turned_on),
  stock_quantities: int(body.stock_quantities),
  stock_alert: flag(body.stock_alert),
});

/** Adds a named, ordered record at the end of its list, or changes the one with the request's id. */
export function saveOrdered<T extends Row & { name: string; order: number }>(
  table: Table<T>,
  body: Body,
  fields: Partial<T>,
  defaults: Partial<T> = {},
) {
  const name = text(body.name);
  if (!name) throw new Refusal('Please enter name');
  // An existing record is changed in place and keeps its order; the defaults are for new records
  // only, where the fields sent win over them. The name is checked before this, so a refusal
  // stores nothing.
  const { id } = body.id
    ? Object.assign(entryOf(table, body.id), fields, { name })
    : table.add({ ...defaults, ...fields, name, order: nextOrder(table) } as unknown as New<T>);
  return { success: true, id };
}

export function saveOffer(db: Db, service_type: OfferType, body: Body, own: object) {
  // Saved before the links, since a new offer has no id to link to until then.
  const saved = saveOrdered(offersOf(db, service_type), body, {
    ...own,
    service_category_id: idIn(db.service_categories, body.service_category_id),
    payment_category_id: idIn(db.payment_categories, body.payment_category_id),
    allow_purchase: flag(body.allow_purchase),
    allow_limit_discount: Math.max(0, int(body.allow_limit_discount)),
  });
  const service_id = saved.id;
  // The links are replaced as a whole: a discount that the request leaves out loses its link, and
  // a request without discounts clears them all.
  db.service_discounts.remove({ service_id });
  for (const discount_id of idsFrom(rowsFrom(body.discounts_ids).map(({ id }) => id))) {
    // Unknown or archived discounts are passed over without a refusal, and the offer is saved all
    // the same.
    if (db.discounts.find({ id: discount_id, is_archived: 0 }))
      db.service_discounts.add({ discount_id, service_id, service_type, is_enabled: 1 });
  }
  return saved;
}

/** What clients hold is a copy, and stays. */
export function removeOffer(db: Db, type: OfferType, sent: unknown): void {
  const { id } = entryOf(offersOf(db, type), sent);
  offersOf(db, type).remove({ id });
  // The links go with the offer, so that no discount still names it.
  db.service_discounts.remove({ service_id: id });
}
