/*
 * Records, changes, refunds and removes single payments and charges, and lists them for clients
 * and invoices. A new payment goes through addPayment, which either takes it at the gateway or
 * merely records it, depending on its type. An existing one goes through changePayment, which
 * limits what may still be edited. Both read the request with detailsFrom and moneyFrom, and these
 * refuse bad input before anything is stored.
 */
import { Client } from '#core/models/clients/client';
import { PaymentType } from '#core/models/payments/payment-type';
import { ByTrainer, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import { receiptPages } from '../pages/receipts';
import type { PaymentRecord } from '../records/finances';
import { dayFrom, dayOf } from '../rules/dates';
import { sendMail } from '../rules/messaging/mails';
import { entryOf } from '../rules/named';
import { paymentTypes } from '../rules/payments/payment-methods';
import { cents, priceText } from '../rules/payments/money';
import { recordPayment, refundPayment, takePayment } from '../rules/payments/payments';
import {
  gatewayPaymentRow,
  isHeldAtEzidebit,
  newestFirst,
  pageOf,
  paymentAnswer,
  sliceOf,
  typeTitle,
} from '../rules/payments/statements';
import { settleUpfront } from '../rules/services/assigning';
import { flag, money, text } from '../rules/texts';

const BOOKS = ['FINANCES', 'CLIENTS_FINANCE'] as const;
const TAKE_PAYMENTS = 'MAKE_PAYMENT_ON_RECONCILE_FORM';

/** Single payments and charges, refunds and receipts. */
export const payments: Room = {
  get: {
    payment: trainer(BOOKS, ({ db, business, body }) => ({
      payment: paymentAnswer(business, entryOf(db.payments, body.id)),
    })),
    [Client.PAST_CLIENTPAY_PAYMENTS_REQUEST]: trainerOrClient(
      'CLIENTS_FINANCE',
      ({ db, business, body, clientFor }) => {
        const own = db.payments.where({ client_id: clientFor(body.cid).id });
        // Narrowed to gateway payments and sorted before slicing, so the requested slice is cut
        // from the finished order.
        const taken = newestFirst(own.filter(({ type }) => PaymentType.isClientPayType(type)));
        return sliceOf(taken, body).map((payment) => gatewayPaymentRow(db, business, payment));
      },
    ),
    invoice_assign_payments: trainer(BOOKS, ({ db, business, body, sees }) => {
      const client_id = text(body.client_id);
      // Open means tied to no invoice, without a status and with nothing refunded. An empty
      // client_id spreads to nothing, so the search then covers all clients, and sees narrows it
      // to those visible to the caller.
      const open = db.payments.where({ invoice_id: '', status: '', refunded: 0, ...(client_id && { client_id }) });
      const rows = newestFirst(open.filter(sees));
      // A request with a page number is cut by pageOf, any other by sliceOf. Only the rows kept
      // are turned into answers.
      return (body.page ? pageOf(rows, body.page) : sliceOf(rows, body)).map((payment) => {
        const { id, date, category_id, type, amount } = payment;
        // Relies on the payment's client still being stored; there is no fallback for a missing
        // one.
        const { first, last } = db.clients.get(payment.client_id)!;
        const clients = `${first} ${last}`;
        return {
          id,
          date: dayOf(date),
          category_id,
          clients,
          type: typeTitle(business, type),
          amount: priceText(business, amount),
        };
      });
    }),
  },

  set: {
    payment: trainer(TAKE_PAYMENTS, (call) => {
      try {
        return { success: (call.body.id ? changePayment(call) : addPayment(call)).id };
      } catch (reason) {
        // This action names its refusal `errors`.
        throw reason instanceof Refusal ? new Refusal(reason.message, { errors: reason.message }) : reason;
      }
    }),
    payment_refund: trainer(TAKE_PAYMENTS, ({ db, body }) => {
      refundPayment(entryOf(db.payments, body.payment_id), money(body.amount), text(body.reason));
    }),
    client_charge: trainer(BOOKS, ({ db, body, clientFor }) => {
      // Shared by adding and editing. The time is fixed at midnight, since the request gives only
      // a day.
      const details = {
        client_id: clientFor(body.client_id).id,
        created: `${dayFrom(body.created)} 00:00:00`,
        charge: amountFrom(body.charge),
        description: text(body.description),
      };
      // for_id is set only on a new charge. It is not among the details, so an edit keeps whatever
      // the charge was made for.
      if (!body.charge_id) return { success: db.charges.add({ ...details, for_id: '' }).id };
      return { success: Object.assign(entryOf(db.charges, body.charge_id), details).id };
    }),
    email_receipt: trainer(BOOKS, ({ db, clock, business, body, clientFor }) => {
      const { client_id, amount, status } = entryOf(db.payments, body.payment_id);
      const { email } = clientFor(client_id);
      if (!email) throw new Refusal('This client has no email address');
      // A receipt is sent only for a payment whose status is empty; otherwise the status is named
      // in the refusal.
      if (status) throw new Refusal(`There is no receipt for a ${status} payment`);
      sendMail(db, clock, email, 'Receipt', `We received ${priceText(business, amount)}.`);
    }),
  },

  delete: {
    payment: trainer(TAKE_PAYMENTS, ({ db, body }) => {
      db.payments.remove({ id: entryOf(db.payments, body.delete_id).id });
    }),
    ezi_payment: trainer(TAKE_PAYMENTS, ({ db, body }) => {
      const payment = entryOf(db.payments, body.delete_id);
      // Checked before removal, so this request cannot delete a payment that is not held at
      // Ezidebit.
      if (!isHeldAtEzidebit(payment)) throw new Refusal('This is no Ezidebit payment');
      db.payments.remove({ id: payment.id });
    }),
    client_charge: trainer(BOOKS, ({ db, body }) => {
      db.charges.remove({ id: entryOf(db.charges, body.delete_id).id });
    }),
  },

  pages: { '/pts/payments': receiptPages },
};

/**
 * Refuses only an amount of zero; the sign is not examined here.
 */
function amountFrom(value: unknown): string {
  const amount = money(value);
  if (!cents(amount)) throw new Refusal('Please enter an amount');
  return amount;
}

/** What stays editable for every payment. */
const detailsFrom = ({ db, body, clientFor }: ByTrainer) => ({
  client_id: clientFor(body.client_id).id,
  category_id: body.category_id ? entryOf(db.payment_categories, body.category_id).id : '',
  notes: text(body.notes),
  email_receipt: flag(body.email_receipt),
});

/**
 * The type must be one that the business offers. An edited payment may also keep its former type,
 * even if that is no longer offered. A new payment passes no former type, so nothing is exempt.
 */
function moneyFrom({ business, body }: ByTrainer, formerType?: string) {
  const type = text(body.type);
  const isKnown = type === formerType || paymentTypes(business).some(({ value }) => value === type);
  if (!isKnown) throw new Refusal('Please choose a payment type');
  return { type, date: `${dayFrom(body.date)} 00:00:00`, amount: amountFrom(body.amount) };
}

function addPayment(call: ByTrainer): PaymentRecord {
  const { db, clock, body, user } = call;
  const membership = body.membership_client_id ? entryOf(db.client_memberships, body.membership_client_id) : undefined;
  const details = { ...detailsFrom(call), ...moneyFrom(call), pt_id: user.id, for_id: membership?.id ?? '' };
  // Compared before the payment is taken, so a mismatch of client and membership costs nobody
  // money.
  if (membership && membership.client_id !== details.client_id)
    throw new Refusal("This is another client's membership");
  // Gateway types are actually charged through takePayment; the others are only noted as received.
  const payment = (PaymentType.isClientPayType(details.type) ? takePayment : recordPayment)(db, clock, details);
  // Comes last because it needs the payment to have gone through, and settles with the amount that
  // was stored.
  if (membership && flag(body.upfront_paid)) settleUpfront(db, clock, membership, payment.amount);
  return payment;
}

/** What a gateway has taken, or what was refunded, keeps its amount, type and date. */
function changePayment(call: ByTrainer): PaymentRecord {
  const payment = entryOf(call.db.payments, call.body.id);
  const isFixed = payment.refunded || PaymentType.isNotAllowEditAmount(payment.type);
  // For a fixed payment moneyFrom is not called at all. An amount, type or date in the request is
  // then ignored rather than refused, and the remaining details can still be saved.
  const changes = isFixed ? undefined : moneyFrom(call, payment.type);
  // Editing charges nobody, so a change to a gateway type would claim a payment that the gateway
  // never took. Keeping the same type is fine.
  if (changes && changes.type !== payment.type && PaymentType.isClientPayType(changes.type))
    throw new Refusal('A recorded payment cannot be turned into a gateway payment');
  const details = detailsFrom(call);
  // Another client's money no longer pays this one's invoice or booking.
  const ties = details.client_id === payment.client_id ? undefined : { invoice_id: '', for_id: '' };
  // Object.assign skips undefined sources, so fixed money fields and unchanged ties stay as they
  // are. It runs after the last check, hence a refusal leaves the payment untouched.
  return Object.assign(payment, details, changes, ties);
}
