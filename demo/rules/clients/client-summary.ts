/*
 * Gathers the figures for a client's overview: money, packages and memberships, bookings and
 * training. The summaries are independent of each other; each reads its records afresh and changes
 * nothing in the database. "Now" and "today" come from the clock passed in. Dates are compared as
 * texts, which works because their largest unit comes first.
 */
import { format, subMonths } from 'date-fns';
import type { Clock } from '../../engine/clock';
import type { BusinessRecord } from '../../records/business';
import type { Db } from '../../records/db';
import { fromText } from '../dates';
import { clientMembershipAnswer, clientPackageAnswer } from '../services/holdings';
import { balanceOf, fromCents, priceText, settledPayments, sum } from '../payments/money';
import { nextCharge } from '../payments/periods';
import { escape } from '../texts';

const NONE = '-';
const longDate = (date: string) => format(fromText(date), 'dd MMM, yyyy');

/** The figures of a client's account. The balance stands in one of two pairs; the other one is empty. */
export function moneySummary(db: Db, clock: Clock, client_id: string) {
  // A payment entered by hand has no time of day, so within a day the order of entry counts.
  const payments = settledPayments(db, client_id).sort((a, b) =>
    a.date.slice(0, 10).localeCompare(b.date.slice(0, 10)),
  );
  const charges = db.charges.where({ client_id });
  // In cents, positive when the client owes. A balance of -2500 leaves amountdue empty and puts
  // the value of 2500 cents in amountcredit; a balance of 0 counts as an amount due.
  const balance = balanceOf(db, client_id);
  // The month is a prefix such as "2024-05", matched against the start of the date. For last month
  // subMonths keeps to the shorter month, so 31 May gives 30 April and not a day in May.
  const paidIn = (month: string) =>
    fromCents(sum(payments.filter(({ date }) => date.startsWith(month)).map(({ amount }) => amount)));
  // The list is in ascending order of day and the sort is stable, so this is the latest entry of
  // the latest day. It is undefined for a client without settled payments, which gives '' and '-'
  // below.
  const last = payments.at(-1);
  const next = nextCharge(db, clock, client_id);
  // The totals rest on settled payments, while total_transactions counts payments in any state
  // plus the charges.
  return {
    owing_reconciled: fromCents(sum(charges.map(({ charge }) => charge))),
    total_paid: fromCents(sum(payments.map(({ amount }) => amount))),
    amountdue: balance < 0 ? '' : fromCents(balance),
    amountcredit: balance < 0 ? fromCents(-balance) : '',
    paid_this_month: paidIn(format(clock.now(), 'yyyy-MM')),
    paid_last_month: paidIn(format(subMonths(clock.now(), 1), 'yyyy-MM')),
    last_payment_amount: last?.amount ?? '',
    last_payment_date: last ? longDate(last.date) : NONE,
    next_payment_amount: next?.amount ?? '',
    next_payment_date: next ? longDate(next.from) : NONE,
    total_transactions: db.payments.where({ client_id }).length + charges.length,
  };
}

/** What the client may use now, shared by the family included. */
export function holdingsSummary(db: Db, clock: Clock, business: BusinessRecord, client_id: string) {
  // Spelled out by shape so that one test serves both packages and memberships. A holding of
  // someone else counts as soon as share_with names this client.
  const isOpen = (holding: { type: string; client_id: string; share_with: readonly string[] }) =>
    holding.type === 'active' && [holding.client_id, ...holding.share_with].includes(client_id);
  return {
    packages: db.client_packages.where(isOpen).map((held) => {
      // The remaining counts are worked out by the answer function, whereas the totals beside them
      // come from the stored record.
      const { count_sessions_leave, count_classes_leave, ...own } = clientPackageAnswer(db, held);
      return {
        id: held.id,
        package_name: escape(held.package_name),
        cost: held.owing,
        expiry_date: held.expiry_date,
        formatted_expiry_date: held.expiry_date && `Expires: ${longDate(held.expiry_date)}`,
        sessions: credits(count_sessions_leave, held.count_sessions),
        classes: credits(count_classes_leave, held.count_classes),
        share_with: own.share_with,
        share_with_account_name: own.share_with_account_name,
      };
    }),
    memberships: db.client_memberships.where(isOpen).map((held) => {
      const { count_sessions_leave, count_classes_leave, ...own } = clientMembershipAnswer(db, held, clock.day());
      return {
        id: held.id,
        client_membership_name: escape(held.membership_name),
        payment: priceText(business, held.owing),
        date: longDate(held.start_date),
        duration: held.end_date ? `until ${longDate(held.end_date)}` : 'rolling',
        sessions: credits(count_sessions_leave, held.count_sessions),
        classes: credits(count_classes_leave, held.count_classes),
        count_sessions: held.count_sessions,
        count_classes: held.count_classes,
        share_with: own.share_with,
        share_with_account_name: own.share_with_account_name,
      };
    }),
  };
}

/** "" reads as "No credits". */
function credits(left: number, total: number): string {
  // A negative total stands for no limit and has to be tested first, for it is truthy too. With a
  // total of 8 and 3 left the text is "3 left from 8"; a total of 0 gives "".
  if (total < 0) return 'Unlimited';
  return total ? `${left} left from ${total}` : '';
}

export function bookingSummary(db: Db, clock: Clock, client_id: string) {
  const now = clock.time();
  // A booking whose event no longer exists yields an empty list and so drops out, as do bookings
  // the client has left and cancelled events.
  const events = db.event_clients
    .where({ client_id, has_left: 0 })
    .flatMap(({ event_id }) => db.events.get(event_id) ?? [])
    .filter(({ cancelled }) => !cancelled)
    .sort((a, b) => a.date.localeCompare(b.date));
  // An event that starts exactly now is upcoming, not last, so none is counted as both.
  const upcoming = events.filter(({ date }) => date >= now);
  // Both picks rely on the ascending sort: the last past event is the most recent one, the first
  // upcoming event the nearest.
  const [last, next] = [events.findLast(({ date }) => date < now), upcoming[0]];
  const count = (list: typeof events, is_class: 0 | 1) => list.filter((event) => event.is_class === is_class).length;
  return {
    total_booking_sessions: count(events, 0),
    total_booking_clases: count(events, 1),
    last_booking: last ? { date: last.date } : NONE,
    last_booking_under_text: last?.description ?? '',
    next_booking: next ? { date: next.date } : NONE,
    next_booking_under_text: next?.description ?? '',
    upcoming_events_count: upcoming.length,
    upcoming_sessions: count(upcoming, 0),
    upcoming_clases: count(upcoming, 1),
  };
}

/** The days of one series count as one assignment. */
export function trainingSummary(db: Db, clock: Clock, client_id: string) {
  // The prefix keeps a series id from being mistaken for an equal assignment id. Three days of
  // series 7 and one single assignment give 2.
  const count = (kind: 'workout' | 'nutrition') =>
    new Set(
      db.training_assignments
        .where({ client_id, kind, is_active: 1 })
        .map(({ id, series_id }) => (series_id ? `series ${series_id}` : id)),
    ).size;
  // Days are counted one by one here, today included, so a series with five days ahead adds 5 and
  // the result can exceed the number of assignments.
  const upcoming = (kind: 'workout' | 'nutrition') =>
    db.training_assignments
      .where({ client_id, kind, is_active: 1 })
      .filter(({ assigned_date }) => assigned_date >= clock.day()).length;
  return {
    workout_assigns: count('workout'),
    nutrition_assigns: count('nutrition'),
    upcoming_workout: upcoming('workout'),
    upcoming_nutrition: upcoming('nutrition'),
  };
}
