/*
 * Shapes payments and charges into the rows and answers that lists show, and cuts such lists into
 * pages. `paymentRow` does the main wording; `statement` merges its rows with those of charges,
 * and `gatewayPaymentRow` builds a second shape on top of it. Nothing here changes a record.
 * Amounts are shown as they stand after refunds, because a refund lowers `amount` and raises
 * `refunded_amount`.
 */
import type { BusinessRecord } from '../../records/business';
import type { Db } from '../../records/db';
import type { ChargeRecord, PaymentRecord } from '../../records/finances';
import { dayOf } from '../dates';
import { escape, flag, int } from '../texts';
import { paymentTypes } from './payment-methods';
import { cents, priceText } from './money';

const PAGE_SIZE = 20;
/**
 * Keyed by the payment's own status, where an empty one means that the money has arrived.
 */
const STATUS_WORDS = { '': 'Successful', pending: 'Waiting', failed: 'Failed' };

/**
 * Pages count from 1, and anything lower is read as 1. Page 3 starts at offset 40 and holds rows
 * 40 to 59.
 */
export const pageOf = <T>(rows: readonly T[], page: unknown): T[] =>
  sliceOf(rows, { offset: (Math.max(1, int(page)) - 1) * PAGE_SIZE });

export function sliceOf<T>(rows: readonly T[], { offset, limit }: { offset?: unknown; limit?: unknown }): T[] {
  // A negative start would make `slice` count from the end of the list.
  const start = Math.max(0, int(offset));
  // A limit of 0 falls back to the page size, so it doesn't ask for an empty list.
  return rows.slice(start, start + (int(limit) || PAGE_SIZE));
}

/** By day, since payments entered by hand have no time; within a day, as they were recorded. */
export const newestFirst = <T extends { id: string; date: string }>(rows: readonly T[]): T[] =>
  rows.toSorted((a, b) => dayOf(b.date).localeCompare(dayOf(a.date)) || Number(b.id) - Number(a.id));

/**
 * A type that the business's own list lacks is shown as its raw key, except for PayPal.
 */
export function typeTitle(business: BusinessRecord, type: string): string {
  return paymentTypes(business).find(({ value }) => value === type)?.title ?? (type === 'paypal' ? 'PayPal' : type);
}

/** Until it has settled, an Ezidebit payment exists in Ezidebit's records alone. */
export const isHeldAtEzidebit = ({ type, status }: PaymentRecord) => type.startsWith('ezidebit') && !!status;

export function paymentAnswer(business: BusinessRecord, payment: PaymentRecord) {
  const { id, pt_id, client_id, date, amount, category_id, type, notes, status } = payment;
  const { refunded, refunded_amount, refund_reason, email_receipt } = payment;
  // After 20.00 of 50.00 is refunded, `amount` is 30.00, `refunded_amount` is 20.00 and `refunded`
  // is still 0, so the tooltip appears. A full refund sets `refunded` to 1 and leaves the tooltip
  // empty.
  const isPartRefunded = !refunded && cents(refunded_amount) > 0;
  return {
    ...{ id, pt_id, client_id, date, amount, category_id, type, notes, status },
    ...{ refunded, refunded_amount, refund_reason, email_receipt },
    amount_tooltip: isPartRefunded ? `Left after a refund of</br>${priceText(business, refunded_amount)}` : '',
  };
}

/**
 * `status` carries the word for display and `payment_status` the raw key. `refund_status` is
 * filled only by a full refund, while `refunded_tooltip` also appears after a partial one.
 */
export function paymentRow(db: Db, business: BusinessRecord, payment: PaymentRecord) {
  const { id, client_id, date, amount, status, notes, refunded_amount, refund_reason } = payment;
  const what = `${typeTitle(business, payment.type)} payment`;
  return {
    ...{ id, client_id, date, amount, refunded_amount, refund_reason },
    payment_id: id,
    is_payment: 1,
    is_ezidebit: flag(isHeldAtEzidebit(payment)),
    is_deleteable: flag(status !== 'pending'),
    category: db.payment_categories.get(payment.category_id)?.name ?? '',
    description: notes ? `${what}: ${notes}` : what,
    status: STATUS_WORDS[status],
    status_tooltip: status === 'failed' ? 'The bank declined this payment.' : '',
    payment_status: status,
    refund_status: payment.refunded ? 'succeeded' : '',
    refunded_tooltip: cents(refunded_amount) ? `${priceText(business, refunded_amount)} was refunded.` : '',
  };
}

/**
 * `created` is renamed to `date` so that `newestFirst` can sort charges among payments.
 */
function chargeRow({ id, client_id, created, charge, description }: ChargeRecord) {
  return { id, charge_id: id, client_id, is_payment: 0, date: created, amount: charge, description };
}

/** The payments and charges that pass the test, newest first. */
export function statement(db: Db, business: BusinessRecord, isWanted: (row: PaymentRecord | ChargeRecord) => boolean) {
  // One test runs on both kinds of record, so it has to cope with either.
  const payments = db.payments.where(isWanted).map((payment) => paymentRow(db, business, payment));
  return newestFirst([...payments, ...db.charges.where(isWanted).map(chargeRow)]);
}

/** The server's web pages show a refund as an icon inside the amount. */
export function gatewayPaymentRow(db: Db, business: BusinessRecord, payment: PaymentRecord) {
  // An empty `refunded_tooltip` stands for "no refund" below: the amount then stays a bare number
  // without currency or icon, and `refund_data` is left out altogether.
  const row = paymentRow(db, business, payment);
  const { id, date, description, status, status_tooltip, is_deleteable, refunded_tooltip } = row;
  const icon = `<i class="fa fa-undo" data-original-title="${escape(refunded_tooltip)}"></i>`;
  return {
    ...{ id, date, description, status, status_tooltip, is_deleteable },
    amount: refunded_tooltip ? `${priceText(business, payment.amount)} ${icon}` : payment.amount,
    notes: payment.notes,
    category_id: payment.category_id,
    ...(refunded_tooltip && { refund_data: { amount: payment.refunded_amount } }),
    payment_formatted_trans: row,
  };
}
