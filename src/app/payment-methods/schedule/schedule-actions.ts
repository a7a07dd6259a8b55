import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { FinancesService } from '#payments/data/finances.service';
import { RecurringPaymentRow } from '../data/recurring-payment-row';
import { RecurringPaymentsService } from '../data/recurring-payments.service';
import { ClientsPauseRecurringPaymentsComponent } from './pause.dialog';

/** What the list and the editor can do with a whole schedule. Each resolves with true when it was done. */
export function injectScheduleActions() {
  const dialogs = inject(DialogService);
  const finances = inject(FinancesService);
  const requests = inject(RecurringPaymentsService);
  const state = inject(StateService);
  const run = injectRun();

  /** A schedule may collect at once, and may pay for a membership. */
  function markStale(): void {
    const { paymentMethod, memberships } = state.clientsState.management;
    for (const slice of [paymentMethod.recurringPayments, paymentMethod.payments, memberships.active])
      slice.markStale();
    finances.markStale();
  }

  return {
    markStale,
    pause: async (item: RecurringPaymentRow, client: Client) =>
      !!(await dialogs.open(ClientsPauseRecurringPaymentsComponent, { item, client, changed: markStale })),
    resume: (item: RecurringPaymentRow, client: Client) => requests.onResume(item, client, markStale),
    removePause: (item: RecurringPaymentRow) => requests.onRemovePause(item, markStale),
    cancel: async ({ id }: RecurringPaymentRow) =>
      !!(await run({
        ask: {
          header: 'Cancel recurring payment',
          message: 'Are you sure you want to cancel this recurring payment?',
          isDanger: true,
        },
        send: () => requests.cancelRecurringPayment(id),
        expect: 'success',
        done: 'Recurring payment has been cancelled successfully',
        stale: markStale,
      })),
    delete: async ({ id }: RecurringPaymentRow) =>
      !!(await run({
        ask: {
          header: 'Remove recurring payment',
          message: 'Are you sure you want to remove this recurring payment?',
          isDanger: true,
        },
        send: () => requests.deleteRecurringPayment(id),
        expect: 'success',
        done: 'Recurring payment has been removed successfully',
        stale: markStale,
      })),
  };
}
