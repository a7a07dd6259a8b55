import { format } from 'date-fns';
import type { Clock } from '../../engine/clock';
import type { EventClientRecord, EventRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import { newPayment, PaymentRecord } from '../../records/finances';
import { fromText } from '../dates';
import { cents, fromCents, sum } from './money';
import { MANUAL_TYPES } from './payment-methods';

/** How a place on an event is paid for: with a credit of what the client holds, or with money. */
export type Means =
  | { readonly by: 'package' | 'membership'; readonly id: string }
  | {
      /** "payment" is one that is made now; the others only charge the client's account. */
      readonly by: 'payment' | 'incredit' | '';
      readonly amount: string;
      readonly payment?: Partial<PaymentRecord>;
    };

export const FREE: Means = { by: '', amount: '0.00' };

/** What one client pays for an event. */
export const priceOf = ({ is_class, class_rate, cost }: EventRecord): string => (is_class ? class_rate : cost);

/**
 * Booking, reconciling, cancelling and removing all take money through this function and give it back through the next
 * one. A credit is taken by naming the package or membership on the booking.
 */
export function settle(db: Db, clock: Clock, booking: EventClientRecord, means: Means): void {
  booking.paid_by = means.by;
  if ('id' in means) {
    booking[means.by === 'package' ? 'client_package_id' : 'client_membership_id'] = means.id;
    return;
  }
  const { client_id, id: for_id } = booking;
  const { amount, payment } = means;
  const description = titleOf(db.events.get(booking.event_id)!);
  if (cents(amount) > 0) db.charges.add({ client_id, created: clock.time(), charge: amount, description, for_id });
  const paid = payment?.amount ?? amount;
  if (!payment || cents(paid) <= 0) return;
  db.payments.add({ ...newPayment(clock.time()), client_id, for_id, ...payment, amount: paid });
}

/** Undoes all that `settle` did, once. Money that was paid by hand stays: the client is then in credit. */
export function reverse(db: Db, booking: EventClientRecord): void {
  db.charges.remove({ for_id: booking.id });
  for (const payment of ownPayments(db, booking)) {
    const isGivenBack = !payment.status && !payment.refunded && !(payment.type in MANUAL_TYPES);
    if (isGivenBack) refund(payment, payment.amount, 'Booking reversed');
  }
  Object.assign(booking, { paid_by: '', client_package_id: '', client_membership_id: '' });
}

/** At most what is left of the payment. */
export function refund(payment: PaymentRecord, amount: string, reason: string): void {
  const given = Math.min(cents(amount), cents(payment.amount));
  payment.amount = fromCents(cents(payment.amount) - given);
  payment.refunded_amount = fromCents(cents(payment.refunded_amount) + given);
  payment.refunded = cents(payment.amount) ? 0 : 1;
  payment.refund_reason = reason;
}

export const chargedFor = (db: Db, { id }: EventClientRecord): string =>
  fromCents(sum(db.charges.where({ for_id: id }).map(({ charge }) => charge)));

/** Payments made for this place alone. One for several classes at once belongs to none of them. */
export const ownPayments = (db: Db, { id }: EventClientRecord): PaymentRecord[] => db.payments.where({ for_id: id });

export const isSettled = (db: Db, booking: EventClientRecord): boolean =>
  !!booking.paid_by || cents(chargedFor(db, booking)) > 0;

function titleOf({ is_class, description, date }: EventRecord): string {
  return `${is_class ? description : 'Session'}, ${format(fromText(date), 'dd MMM yyyy')}`;
}
