/*
 * Hands packages, memberships and products over to a client by adding the client's own record and
 * booking what is owed for it. Discounts, price agreement and payments are not handled here:
 * sales.ts works out the price first, passes it in through `details`, and records any payment once
 * the record exists. Offer values serve as defaults and `details` is spread over them, so what the
 * caller passes wins. Charges are read from the record that was added, so they follow those
 * overrides.
 */
import { Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { ClientMembershipRecord, ClientPackageRecord, ClientProductRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { MembershipRecord, PackageRecord, ProductRecord } from '../../records/services';
import { addPeriods } from '../dates';
import { addCharge } from '../payments/payments';
import { checkTerm, layOutPeriods, linkSchedule, settleDuePeriods } from '../payments/periods';
import { storedMethod } from '../payments/stored-methods';

/**
 * sales.ts passes its whole sale here with `isLinked` worked out anew, so a sale that is free or
 * paid upfront arrives unlinked.
 */
export interface MembershipBilling {
  /** The stored method pays each period as it starts. */
  readonly isLinked?: boolean;
  readonly category_id?: string;
  /** The first days of the periods that are left out. */
  readonly excluded?: readonly string[];
}

/** A client gets a package, and its charge with it. */
export function givePackage(
  db: Db,
  clock: Clock,
  client_id: string,
  offer: PackageRecord,
  details: Partial<ClientPackageRecord> = {},
): ClientPackageRecord {
  // A `created` passed in moves the expiry date and the date of the charge along with it.
  const created = details.created ?? clock.time();
  // The first ten characters are taken as the day, so `created` must begin with it.
  const day = created.slice(0, 10);
  const { package_term_period: period, package_term_count: count } = offer;
  // `details` must stay last. A key that is present but undefined would also replace the default.
  const held = db.client_packages.add({
    client_id,
    package_id: offer.id,
    package_name: offer.name,
    package_description: offer.package_description,
    type: 'active',
    created,
    expiry_date: period ? addPeriods(day, period, count) : '',
    owing: offer.total_cost,
    renew: 0,
    deleted: 0,
    count_sessions: offer.count_sessions,
    count_classes: offer.count_classes,
    assigned_by_trainer_id: '',
    share_with: offer.share_with,
    ...details,
  });
  // `held.owing` may be a discounted price, where `offer.total_cost` would still be the full one.
  addCharge(db, client_id, created, held.owing, held.package_name, held.id);
  return held;
}

/** A client gets a membership: paid upfront it is charged at once, else period by period as they begin. */
export function giveMembership(
  db: Db,
  clock: Clock,
  client_id: string,
  offer: MembershipRecord,
  details: Partial<ClientMembershipRecord> = {},
  { isLinked, category_id = offer.payment_category_id, excluded }: MembershipBilling = {},
): ClientMembershipRecord {
  const start_date = details.start_date ?? clock.day();
  // Merged in the same order as the record below, so that the term that is checked is also the one
  // stored and used for the end date.
  const { term_period, term_count, unlimited_membership } = { ...offer, ...details };
  checkTerm(term_period, term_count, !!unlimited_membership);
  // Both refusals come before the record is added, so a refused membership leaves nothing behind.
  if (isLinked && !storedMethod(db, client_id)) throw new Refusal('There is no card or bank account to pay with');
  const held = db.client_memberships.add({
    client_id,
    membership_id: offer.id,
    membership_name: offer.name,
    description: offer.membership_description,
    type: 'active',
    owing: offer.payment_amount,
    created_date: `${start_date} 00:00:00`,
    updated_date: `${start_date} 00:00:00`,
    start_date,
    end_date: unlimited_membership ? '' : addPeriods(start_date, term_period, term_count),
    term_count,
    term_period,
    unlimited_membership,
    minimal_term: offer.minimal_term,
    count_sessions: offer.count_sessions,
    count_sessions_period: offer.count_sessions_period,
    count_classes: offer.count_classes,
    count_classes_period: offer.count_classes_period,
    pause_date_from: '',
    pause_date_to: '',
    schedule_cancellation_date: '',
    upfront_paid: 0,
    upfront_paid_amount: '',
    assigned_by_trainer_id: '',
    share_with: offer.share_with,
    ...details,
  });
  // One charge covers the whole term and no periods are laid out. With 12 periods of 50.00 and 10%
  // off, sales.ts passes 540.00 as `upfront_paid_amount` and 45.00 as `owing`; the charge is
  // 540.00.
  if (held.upfront_paid) {
    addCharge(db, client_id, held.created_date, held.upfront_paid_amount, held.membership_name, held.id);
    return held;
  }
  layOutPeriods(db, clock, held, excluded);
  // For a linked membership sales.ts closes the sale with an amount of 0 and so records no payment
  // itself.
  if (isLinked) linkSchedule(db, clock, held, category_id);
  settleDuePeriods(db, clock, held);
  return held;
}

/**
 * Kept apart from `giveProduct` so that a sale can be refused before its price and payment are
 * looked at, or can skip the check through `ignoresStock`. A quantity of 1 still passes, 0 does
 * not, and without stock keeping the quantity is ignored.
 */
export function checkStock({ stock_turned_on, stock_quantities }: ProductRecord): void {
  if (stock_turned_on && stock_quantities < 1) throw new Refusal('This product is sold out');
}

/** A client gets a product from the stock. A balance top-up has no charge, so that its payment becomes credit. */
export function giveProduct(
  db: Db,
  clock: Clock,
  client_id: string,
  offer: ProductRecord,
  details: Partial<ClientProductRecord> = {},
): ClientProductRecord {
  // This changes the offer that was passed in. A product given in spite of an empty stock leaves
  // the quantity at 0 instead of taking it below.
  if (offer.stock_turned_on && offer.stock_quantities > 0) offer.stock_quantities--;
  const { id: product_id, name, description, product_price } = offer;
  const held = db.client_products.add({
    ...{ client_id, product_id, name, description, product_price },
    assigned_date: clock.time(),
    assigned_by_trainer_id: '',
    ...details,
  });
  if (!offer.increase_client_balance)
    addCharge(db, client_id, held.assigned_date, held.product_price, held.name, held.id);
  return held;
}
