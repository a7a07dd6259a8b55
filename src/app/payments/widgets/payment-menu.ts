import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { roundMoney } from '#core/format/money';
import { Trainer } from '#core/models/account/trainer';
import { Payment } from '#core/models/payments/payment';
import { PaymentType } from '#core/models/payments/payment-type';
import { Transaction } from '#core/models/payments/transaction';
import { BusinessService } from '#core/rules/business.service';
import { injectMenu } from '#core/ui/layout/menu';
import { SharedDocumentService } from '#documents/data/shared-document.service';
import { injectCurrency } from '../data/currency';
import { FinanceResult, FinancesService } from '../data/finances.service';
import { PaymentChanges } from '../data/payment-menu-rules';
import { injectRemovals, refundDeed, refundedText, refundQuestion } from '../data/payment-steps';
import { PaymentService } from '../data/payment.service';
import { PaymentModalComponent } from './payment.dialog';
import { RefundModalComponent } from './refund.dialog';

interface PaymentMenu {
  readonly title: string;
  readonly payment: Payment;
  readonly changes: PaymentChanges;
  /** The statement row; none in the list of payments. */
  readonly transaction?: Transaction;
  readonly isHideReceipt?: boolean;
}

/** The menu of a payment, with all that it leads to. Resolves with what was changed. */
export function injectPaymentMenu() {
  const business = inject(BusinessService);
  const dialogs = inject(DialogService);
  const downloadService = inject(SharedDocumentService);
  const finances = inject(FinancesService);
  const paymentService = inject(PaymentService);
  const currency = injectCurrency();
  const openMenu = injectMenu();
  const remove = injectRemovals();
  const run = injectRun();

  async function emailReceipt({ id, client }: Payment): Promise<boolean> {
    const outcome = await run.outcome({
      ask: {
        header: 'Confirmation',
        message: html`Are you sure you want to email this payment receipt (PDF) to ${client?.full_name}?`,
      },
      once: ['receipt email', id],
      send: () => paymentService.sendEmail(Number(id)),
      done: 'Receipt has been sent to client.',
      refused: (error) => error || 'Unable to send this receipt to client. Please try again!',
    });
    return outcome.is !== 'declined';
  }

  function refundInFull(payment: Payment) {
    const amount = roundMoney(payment.amount);
    return run({
      once: refundDeed(payment.id),
      ask: { header: 'Refund payment', message: refundQuestion(payment, currency.sign()), no: 'Close', isDanger: true },
      send: () => finances.refundPaymentStripe({ id: payment.id!, amount, reason: '' }),
      expect: 'success',
      done: refundedText(payment, amount),
      changes: ['money'],
    });
  }

  return async (menu: PaymentMenu): Promise<FinanceResult | undefined> => {
    const { title, payment, changes, transaction, isHideReceipt } = menu;
    const id = payment.id || transaction!.id;
    const isAccessPayment = business.trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION);
    const choice = await openMenu(title, [
      {
        key: 'email',
        label: `Email receipt to ${payment.client?.full_name ?? 'client'} (PDF)`,
        icon: 'mail-outline',
        shown: !isHideReceipt,
        attempt: () => emailReceipt(payment),
      },
      {
        key: 'download',
        label: 'Download receipt (PDF)',
        icon: 'download-outline',
        shown: !isHideReceipt,
        isInTap: true,
      },
      { key: 'edit', label: 'Edit', icon: 'create-outline', shown: isAccessPayment && changes.edit },
      {
        key: 'refund',
        label: 'Refund',
        icon: 'arrow-undo-outline',
        shown: isAccessPayment && changes.refund,
        attempt: () =>
          !transaction && payment.type_id === PaymentType.GOCARDLESS
            ? refundInFull(payment)
            : dialogs.open(RefundModalComponent, { payment, transaction }, { isLocked: true }),
      },
      {
        key: 'remove',
        label: 'Remove',
        icon: 'trash-outline',
        isDanger: true,
        shown: isAccessPayment && changes.remove,
        attempt: () => remove.payment(payment, payment.isStripePayment && !payment.refunded, transaction),
      },
    ]);
    if (choice === 'edit') return dialogs.open(PaymentModalComponent, { payment, transaction });
    if (choice === 'refund') return { role: 'updated', id };
    if (choice === 'remove') return { role: 'delete', id };
    if (choice === 'download') void downloadService.download(paymentService.getPaymentFile(id), true);
    return undefined;
  };
}
