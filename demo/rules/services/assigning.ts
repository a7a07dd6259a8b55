/*
 * Turns a trainer's request to give a client a package, membership or product into a sale.
 * `assignmentFrom` reads what the three have in common, each function adds the terms of its own
 * kind, and the selling itself is left to the sales module. Terms typed into the request go onto
 * what the client holds, while the offer is looked up by its id. `previewPeriods` shows a term's
 * periods beforehand, and its keys come back as the periods to exclude from a membership.
 */
import { businessMidnight, businessTime } from '#core/format/business-time';
import { Body, ByTrainer, Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { BusinessRecord } from '../../records/business';
import type { ClientMembershipRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import { mainAccountOf } from '../../records/people';
import { addPeriods, dayFrom, toDay } from '../dates';
import { entryOf, idIn } from '../named';
import { addCharge } from '../payments/payments';
import { checkTerm, periodsOf } from '../payments/periods';
import { flag, idsFrom, int, money, text } from '../texts';
import { sellMembership, sellPackage, sellProduct, STORED } from './sales';
import { splitFrom, splitPackagePrice } from './split-payments';

/** The periods of a term, keyed "from-to" in Unix seconds. Without a count there are none. */
export function previewPeriods(terms: Body, { timezone }: BusinessRecord) {
  const [start, period, length] = [dayFrom(terms.start_date), text(terms.term_period), int(terms.term_count)];
  if (length < 1) return [];
  // Comes after the test for a missing count, which is answered with no periods and not checked as
  // a term.
  checkTerm(period, length, false);
  // Each boundary is counted from `start` and not from the one before, so a short month can't
  // shift the later ones. Midnight is that of the business's timezone.
  const startOf = (index: number) => businessMidnight(addPeriods(start, period, index), timezone);
  // A period ends at the very second the next one starts, so there are no gaps: three periods need
  // four boundaries.
  const spans = Array.from({ length }, (_, index) => ({ from: startOf(index), to: startOf(index + 1) }));
  return Object.fromEntries(spans.map((span) => [`${span.from}-${span.to}`, span]));
}

/** What every assignment has: the client, its own terms, and who is credited with it. */
function assignmentFrom({ db, body, clientFor }: ByTrainer, nameKey: string) {
  const client = clientFor(body.client_id);
  const fields = (body.custom_fields ?? {}) as Body;
  const name = text(fields[nameKey]);
  if (!name) throw new Refusal('Please enter name');
  // Relatives are the other clients with the same main account. Ids in `share_with` that aren't
  // among them are dropped without a refusal.
  const relatives = db.clients.where((other) => other !== client && mainAccountOf(other) === mainAccountOf(client));
  return {
    fields,
    name,
    sale: { client_id: client.id, discount_id: fields.discount_id },
    assigned_by_trainer_id: idIn(db.trainers, fields.assigned_by_trainer_id),
    share_with: idsFrom(body.share_with).filter((id) => relatives.some((member) => member.id === id)),
  };
}

/**
 * -1 is the lowest count kept: -5 becomes -1, while 0 and 10 stay as they are.
 */
const creditsFrom = (fields: Body) => ({
  count_sessions: Math.max(-1, int(fields.count_sessions)),
  count_classes: Math.max(-1, int(fields.count_classes)),
});

/**
 * `people` is what remains of the assignment, the trainer credited and the relatives it is shared
 * with, and is stored on the package as it is.
 */
export function assignPackage(call: ByTrainer) {
  const { db, clock, body } = call;
  const { fields, name, sale, ...people } = assignmentFrom(call, 'package_name');
  const offer = entryOf(db.packages, body.package_id);
  // Reads a pair of request fields, such as `collect_pay_now_for_package_count` and
  // `collect_pay_now_for_package_period`. The key for renewals further down must keep its
  // spelling, since it is part of the request's field names.
  const splitOf = (key: string) => splitFrom(db, sale.client_id, body[`${key}_count`], body[`${key}_period`]);
  const split = splitOf('collect_pay_now_for_package');
  // The request has seconds and `Date` takes milliseconds. `toJSON` gives null for a date out of
  // range, which then counts as no expiry, like 0.
  const expiry_date = int(body.expiry_date_ts) ? (new Date(int(body.expiry_date_ts) * 1000).toJSON() ?? '') : '';
  // The full time is compared with a bare day as text. "2024-05-10T00:00:00.000Z" is longer than
  // "2024-05-10" and so not less, which means that a package may expire today.
  if (expiry_date && expiry_date < clock.day()) throw new Refusal('The expiry date has passed');
  // With a split, the price is collected in parts, so the stored method isn't charged for the
  // whole as well.
  const pay = flag(body.collect_pay_now_for_package) && !split ? STORED : undefined;
  const held = sellPackage(db, clock, { ...sale, pay }, offer, {
    ...people,
    ...creditsFrom(fields),
    package_name: name,
    package_description: text(fields.package_description),
    owing: money(fields.owing),
    expiry_date: expiry_date.slice(0, 10),
    renew: flag(body.renew),
    collects_on_renewal: flag(body.collect_pay_for_auto_renew),
    renewal_split: splitOf('reccuring_payment_for_package'),
  });
  // Has to follow the sale, because it works on the package that the sale returns.
  if (split) splitPackagePrice(db, clock, held, split);
  return held;
}

export function assignMembership(call: ByTrainer) {
  const { db, clock, business, body } = call;
  const { fields, name, sale, ...people } = assignmentFrom(call, 'membership_name');
  const offer = entryOf(db.memberships, body.membership_id);
  // Excluded periods arrive under the keys of `previewPeriods`, and only the start is used. For a
  // business on UTC, "1709251200-1711929600" gives 2024-03-01.
  const billing = {
    isLinked: !!flag(body.connect_rec_payment),
    category_id: idIn(db.payment_categories, body.payment_category_id),
    excluded: idsFrom(fields.excluded_timeframes).map((key) =>
      toDay(businessTime(int(key.split('-')[0]), business.timezone)),
    ),
  };
  const start_date = dayFrom(body.start_date);
  // Only a linked schedule is held to this; a membership without one may be entered with a past
  // start.
  if (billing.isLinked && start_date < clock.day()) throw new Refusal('A payment schedule cannot start in the past');
  // Also the period over which sessions and classes are counted, where the request names none for
  // them.
  const term_period = text(fields.term_period);
  // Being 1 or 0, it doubles as the least `term_count`: an unlimited membership sent with a count
  // of 0 gets 1, while a count of 12 stays 12.
  const unlimited_membership = flag(fields.unlimited_membership);
  return sellMembership(db, clock, { ...sale, ...billing }, offer, {
    ...people,
    ...creditsFrom(fields),
    membership_name: name,
    description: text(fields.membership_description),
    owing: money(fields.owing),
    created_date: clock.time(),
    start_date,
    term_period,
    term_count: Math.max(int(fields.term_count), unlimited_membership),
    unlimited_membership,
    minimal_term: int(fields.minimal_term) || null,
    count_sessions_period: text(fields.count_sessions_period) || term_period,
    count_classes_period: text(fields.count_classes_period) || term_period,
  });
}

/**
 * A product isn't shared, so `share_with` is left behind here. The sale is told to ignore the
 * stock.
 */
export function assignProduct(call: ByTrainer) {
  const { db, clock, body } = call;
  const { fields, name, sale, assigned_by_trainer_id } = assignmentFrom(call, 'name');
  return sellProduct(db, clock, { ...sale, ignoresStock: true }, entryOf(db.products, body.product_id), {
    name,
    description: text(fields.description),
    product_price: money(fields.product_price),
    assigned_by_trainer_id,
  });
}

/** A membership that is paid in full after its assignment: one charge takes the place of its periods and theirs. */
export function settleUpfront(db: Db, clock: Clock, held: ClientMembershipRecord, amount: string): void {
  // Charges are found through the ids of the periods, so they must go before the periods do.
  for (const { id } of periodsOf(db, held)) db.charges.remove({ for_id: id });
  db.periods.remove({ of_id: held.id });
  // Read before the next statement sets it, the flag keeps a second call from charging the client
  // again.
  if (!held.upfront_paid) addCharge(db, held.client_id, clock.time(), amount, held.membership_name, held.id);
  Object.assign(held, { upfront_paid: 1, upfront_paid_amount: amount });
}
