import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { RecurringPaymentsService } from '../data/recurring-payments.service';
import { ClientsPauseRecurringPaymentsComponent } from './pause.dialog';

/** What the list and the editor can do with a whole schedule. Each resolves with true when it was done. */
export function injectScheduleActions() {
  const dialogs = inject(DialogService);
  const requests = inject(RecurringPaymentsService);
  const run = injectRun();

  return {
    pause: async (item: RecurringPaymentRow, client: Client) =>
      !!(await dialogs.open(ClientsPauseRecurringPaymentsComponent, { item, client })),
    resume: (item: RecurringPaymentRow, client: Client) => requests.onResume(item, client),
    removePause: (item: RecurringPaymentRow) => requests.onRemovePause(item),
    cancel: async ({ id }: RecurringPaymentRow) =>
      !!(await run({
        removes: true,
        ask: {
          header: 'Cancel recurring payment',
          message: 'Are you sure you want to cancel this recurring payment?',
        },
        send: () => requests.cancelRecurringPayment(id),
        expect: 'success',
        done: 'Recurring payment has been cancelled successfully',
        changes: ['money', 'holdings'],
      })),
    delete: async ({ id }: RecurringPaymentRow) =>
      !!(await run({
        removes: true,
        ask: {
          header: 'Remove recurring payment',
          message: 'Are you sure you want to remove this recurring payment?',
        },
        send: () => requests.deleteRecurringPayment(id),
        expect: 'success',
        done: 'Recurring payment has been removed successfully',
        changes: ['money', 'holdings'],
      })),
  };
}
