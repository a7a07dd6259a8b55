import { inject } from '@angular/core';
import { html, Markup } from '#core/format/markup';
import { Deed } from '#core/feedback/doubts.service';
import { injectRun, Step } from '#core/feedback/run';
import { Amount, toCents } from '#core/format/money';
import { Payment } from '#core/models/payments/payment';
import { Transaction } from '#core/models/payments/transaction';
import { mayHaveChanged } from '#core/state/topics';
import { FinancesService } from './finances.service';

const STRIPE_WARNING = html`Warning: if you remove this Stripe payment, it will not be refunded on Stripe's side. <br />
  Are you sure you want to continue?`;

/** Giving back a payment, whole or in part. */
export const refundDeed = (paymentId: string | undefined): Deed => ['refund', paymentId];

export const refundQuestion = ({ amount, client }: Payment, sign: string): Markup =>
  html`Are you sure you want to refund <b>${sign}${amount}</b> to client ${client?.full_name}?`;

export const refundedText = (payment: Payment, amount: number): string =>
  toCents(amount) === toCents(payment.amount)
    ? 'Full payment amount has been refunded successfully'
    : 'Partial payment amount has been refunded successfully.';

/** At least 1, and never more than was paid. */
export const isRefundable = (amount: Amount, payment: Payment): boolean =>
  toCents(amount) >= 100 && toCents(amount) <= toCents(payment.amount);

/**
 * The removals that both the editors and the menus offer. Each resolves with whether the record is gone, or may be: what
 * shows it closes then, and the list, which loads again, tells.
 */
export function injectRemovals() {
  const finances = inject(FinancesService);
  const run = injectRun();

  const remove = (step: Step<unknown>) => mayHaveChanged(run({ ...step, changes: ['money'] }));

  return {
    payment: (payment: Payment, warnsOfStripe: boolean, row?: Transaction) =>
      remove({
        removes: true,
        ask: {
          header: 'Remove payment',
          message: warnsOfStripe ? STRIPE_WARNING : 'Are you sure you want to remove this payment?',
        },
        send: () =>
          row?.is_ezidebit ? finances.deleteEziPayment(row.id) : finances.deletePayment(payment.id || row!.id),
        done: 'Payment has been removed!',
      }),

    charge: (chargeId: string, header: string, message: string) =>
      remove({
        removes: true,
        ask: { header, message },
        send: () => finances.deleteClientCharge(chargeId),
        done: 'Client charge has been removed!',
      }),
  };
}
