import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { ClientsRecurringPaymentScheduleComponent } from '../widgets/recurring-schedule.dialog';

/** Opens the editor, for a new schedule when no row is given. */
export function injectOpenSchedule() {
  const dialogs = inject(DialogService);
  return (client: Client, item?: RecurringPaymentRow, isRecurringForm = true) =>
    dialogs.open(ClientsRecurringPaymentScheduleComponent, { client, item, isRecurringForm });
}
