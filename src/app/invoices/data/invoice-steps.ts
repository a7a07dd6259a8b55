import { inject } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { Invoice } from '#core/models/payments/invoice';
import { ListState } from '#core/state/list-state';
import { EmailAnswer } from './invoice-bodies';
import { InvoiceService } from './invoice.service';
import { toBoolean } from '#core/models/value-parsers';

export const EMAIL_FAILED = 'Unable to email invoice';

/** `success` alone says only that the request was taken. */
export const isMailed = ({ details }: EmailAnswer) => toBoolean(details?.[0]?.is_sent);

/** Asks, then removes an invoice and does what comes `next`, also when that may have been done already. */
export function injectRemoveInvoice() {
  const invoiceService = inject(InvoiceService);
  const run = injectRun();
  return ({ id }: Invoice, invoices: ListState<Invoice>, next: () => void) =>
    run({
      removes: true,
      ask: { header: 'Remove Invoice', message: 'Are you sure you want to remove this invoice?' },
      send: () => invoiceService.delete(id),
      expect: 'success',
      done: 'Invoice removed',
      refused: 'Unable to remove invoice',
      stale: [invoices],
      next,
    });
}
