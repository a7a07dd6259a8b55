import { inject } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { Invoice } from '#core/models/payments/invoice';
import { EmailAnswer } from './invoice-bodies';
import { InvoiceService } from './invoice.service';
import { toBoolean } from '#core/models/value-parsers';

export const EMAIL_FAILED = 'Unable to email invoice';

/** `success` alone says only that the request was taken. */
export const isMailed = ({ details }: EmailAnswer) => toBoolean(details?.[0]?.is_sent);

/** With the switch left on, the next edit would mail the invoice again. */
export const asEmailed = (invoice: Invoice, { details }: EmailAnswer) =>
  invoice.with({ is_sent_mail: true, email_status: details?.[0]?.status, email_to_client: false });

/** Asks, then removes an invoice. Resolves with whether it was done. */
export function injectRemoveInvoice() {
  const invoiceService = inject(InvoiceService);
  const run = injectRun();
  return async ({ id }: Invoice) =>
    !!(await run({
      ask: { header: 'Remove Invoice', message: 'Are you sure you want to remove this invoice?', isDanger: true },
      send: () => invoiceService.delete(id),
      expect: 'success',
      done: 'Invoice removed',
      refused: 'Unable to remove invoice',
    }));
}
