/*
 * Works out which packages and memberships can pay for a client's place, and shapes held records
 * into answers. Remaining credits are counted afresh on each call, from the event_clients that
 * name the holding, and set against its total. The choices, labels and answers all rest on those
 * two counts. A result of -1 means no limit and 0 means nothing left, so callers must compare with
 * 0 and not test for a positive number.
 */
import { format } from 'date-fns';
import { toPeriodName } from '#core/models/value-parsers';
import type { EventClientRecord, EventRecord } from '../../records/calendar';
import type { ClientMembershipRecord, ClientPackageRecord, ClientProductRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { ClientRecord } from '../../records/people';
import { addPeriods, dayOf, fromText } from '../dates';
import { fullName } from '../accounts/people';
import { isPausedOn, scheduleOf } from '../payments/periods';
import { escape, flag } from '../texts';

/** What credits are asked for: an event, or one that may be booked. */
export type Occasion = Pick<EventRecord, 'is_class' | 'date'>;

/**
 * Takes the client first, so that one test can serve packages and memberships alike. A holding
 * shared with the client counts like an own one.
 */
const isHeldBy = (client_id: string) => (holding: ClientPackageRecord | ClientMembershipRecord) =>
  holding.type === 'active' && (holding.client_id === client_id || holding.share_with.includes(client_id));

/** What could pay for the client's place: running on that day, shared by the family included, with a credit left. */
export function usableHoldings(db: Db, client_id: string, occasion: Occasion) {
  const day = dayOf(occasion.date);
  const isOwn = isHeldBy(client_id);
  // A package is still good on its expiry date, while a membership has already ended on its end
  // date. Comparing credits with !== 0 lets unlimited holdings through.
  return {
    packages: db.client_packages.where(
      (row) =>
        isOwn(row) &&
        !row.deleted &&
        (!row.expiry_date || row.expiry_date >= day) &&
        packageCredits(db, row, occasion) !== 0,
    ),
    memberships: db.client_memberships.where(
      (row) => isOwn(row) && isRunning(row, day) && membershipCredits(db, row, occasion) !== 0,
    ),
  };
}

/** Always lists what pays for the booking already: its last credit may be the one that the booking has used. */
export function holdingChoices(
  db: Db,
  client_id: string,
  occasion: Occasion,
  booking?: Pick<EventClientRecord, 'client_package_id' | 'client_membership_id'>,
) {
  const { packages, memberships } = usableHoldings(db, client_id, occasion);
  const used = db.client_packages.get(booking?.client_package_id);
  const usedMembership = db.client_memberships.get(booking?.client_membership_id);
  // What the booking uses goes first, even if it has expired or run out since. A Set compares
  // objects by identity, so a holding that is also usable is listed once.
  return {
    packages: [...new Set(used ? [used, ...packages] : packages)],
    memberships: [...new Set(usedMembership ? [usedMembership, ...memberships] : memberships)],
  };
}

function isRunning(membership: ClientMembershipRecord, day: string): boolean {
  const { start_date, end_date, schedule_cancellation_date } = membership;
  const ends = [end_date, schedule_cancellation_date].filter(Boolean);
  // Without any end the every test holds, so the membership runs on. With a start on 1 May and an
  // end on 1 June, 31 May is inside and 1 June is not.
  return start_date <= day && ends.every((end) => day < end) && !isPausedOn(membership, day);
}

/** Credits of the kind that are left; -1 without a limit. */
export function packageCredits(db: Db, held: ClientPackageRecord, { is_class }: Pick<Occasion, 'is_class'>): number {
  const total = is_class ? held.count_classes : held.count_sessions;
  if (total < 0) return -1;
  // Places at later events count as well, so a credit is taken as soon as it is booked. A place
  // whose event cannot be found takes none.
  const used = db.event_clients
    .where({ client_package_id: held.id })
    .filter(({ event_id }) => db.events.get(event_id)?.is_class === is_class);
  // Stays at 0 where more places are booked than the total allows: a total of 10 with 3 used gives
  // 7, with 12 used 0.
  return Math.max(0, total - used.length);
}

/** New credits come with every renewal: those of the one that holds the date count. */
export function membershipCredits(db: Db, held: ClientMembershipRecord, { is_class, date }: Occasion): number {
  const day = dayOf(date);
  // This is the payment period, which can differ in length from the credit renewal found below.
  // Its last day is the one before its to.
  const period = db.periods.find(({ of_id, from, to }) => of_id === held.id && from <= day && day < to);
  // A period that began in a pause is never charged, so it gives no credits after a resume either.
  const beganPaused = !!period?.skip_charge && !period.deleted;
  // Comes before the test for unlimited credits, so that an unlimited membership gives nothing in
  // a pause either.
  if (period?.skip_credits || beganPaused || isPausedOn(held, day)) return 0;
  const total = is_class ? held.count_classes : held.count_sessions;
  if (total < 0) return -1;
  // Classes and sessions renew on their own rhythm, both counted from the start date.
  const renewal = renewalOn(held.start_date, is_class ? held.count_classes_period : held.count_sessions_period, day);
  const used = db.event_clients.where({ client_membership_id: held.id }).filter(({ event_id }) => {
    const event = db.events.get(event_id);
    // Event dates carry a time and the bounds do not, yet comparing as text works: 2024-05-01
    // 09:00 sorts after 2024-05-01, and 2024-06-01 08:00 is not before 2024-06-01.
    return event?.is_class === is_class && event.date >= renewal.from && event.date < renewal.to;
  });
  return Math.max(0, total - used.length);
}

/**
 * Finds the renewal that holds the day, from included and to excluded. With a monthly period from
 * 15 January, 20 March gives a count of 2, so 15 March to 15 April. A day before the start gives
 * the first renewal.
 */
export function renewalOn(start: string, period: string, day: string): { from: string; to: string } {
  // An empty or zero period never renews: one renewal spans everything. It must return here, as
  // the loop below needs steps that move forward.
  if (!Number(period)) return { from: start, to: '9999-12-31' };
  let count = 0;
  while (addPeriods(start, period, count + 1) <= day) count++;
  return { from: addPeriods(start, period, count), to: addPeriods(start, period, count + 1) };
}

/**
 * Looks at the total and not at what is left, so an unlimited holding reads as unlimited even
 * while its credits come to 0 in a pause.
 */
export const creditText = (left: number, total: number) => (total < 0 ? 'unlimited' : `${left} left from ${total}`);

/** HTML, as the lists to choose from show it. */
export function packageLabel(db: Db, held: ClientPackageRecord, occasion: Occasion): string {
  const total = occasion.is_class ? held.count_classes : held.count_sessions;
  return `${escape(held.package_name)} (${creditText(packageCredits(db, held, occasion), total)})`;
}

export function membershipLabel(db: Db, held: ClientMembershipRecord, occasion: Occasion): string {
  const total = occasion.is_class ? held.count_classes : held.count_sessions;
  return `${escape(held.membership_name)} (${creditText(membershipCredits(db, held, occasion), total)})`;
}

/** As it travels. Two pairs of names mean the same. */
export function clientPackageAnswer(db: Db, held: ClientPackageRecord) {
  // Taken out so that business_id does not travel with the answer.
  const { business_id, ...own } = held;
  return {
    ...own,
    name: own.package_name,
    text_for_collect_pay_for_auto_renew: own.collects_on_renewal ? '(payment is collected on renewal)' : '',
    subscription_discount: savedOn(db, held),
    client_name: nameOf(db, own.client_id),
    package_count_sessions: own.count_sessions,
    package_count_classes: own.count_classes,
    count_sessions_leave: packageCredits(db, held, { is_class: 0 }),
    count_classes_leave: packageCredits(db, held, { is_class: 1 }),
    share_with_account_name: own.share_with.map((id) => nameOf(db, id)),
  };
}

/** The credits are those on the given day. */
export function clientMembershipAnswer(db: Db, held: ClientMembershipRecord, date: string) {
  const { business_id, ...own } = held;
  const schedule = scheduleOf(db, held.id);
  // The prefixed schedule id is filled only where the business uses this gateway and a schedule
  // exists.
  const isAtDebitsuccess = db.businesses.get(business_id)?.payment_gateway === 'debitsuccess';
  return {
    ...own,
    is_paused: flag(isPausedOn(held, dayOf(date))),
    clientpay_connected: flag(!!schedule),
    clientpay_recurring_payment_id: schedule?.id ?? '',
    clientpay_debitsuccess_schedule_id: schedule && isAtDebitsuccess ? `DS${schedule.id}` : '',
    payment_payment_period_title: toPeriodName(own.term_period),
    subscription_discount: savedOn(db, held),
    client_name: nameOf(db, own.client_id),
    original_name: db.memberships.get(own.membership_id)?.name ?? own.membership_name,
    count_sessions_leave: membershipCredits(db, held, { is_class: 0, date }),
    count_classes_leave: membershipCredits(db, held, { is_class: 1, date }),
    share_with_account_name: own.share_with.map((id) => nameOf(db, id)),
  };
}

/**
 * The photo is the product's current one, and empty once the product is gone; the other fields
 * come from the client's own record.
 */
export function clientProductAnswer(db: Db, held: ClientProductRecord) {
  const { business_id, ...own } = held;
  return {
    ...own,
    assigned: format(fromText(own.assigned_date), 'dd MMM yyyy'),
    photo: db.products.get(own.product_id)?.photo ?? '',
  };
}

/**
 * Discount uses point at the holding by for_id. Without one, nothing was saved.
 */
const savedOn = (db: Db, { id }: { id: string }) => db.discount_uses.find({ for_id: id })?.saved ?? '0.00';

export function nameOf(db: Db, client_id: string): string {
  const client: ClientRecord | undefined = db.clients.get(client_id);
  return client ? fullName(client) : '';
}
