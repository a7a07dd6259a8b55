import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Client } from '#core/models/clients/client';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { listState, LoadPage } from '#core/state/list-state';
import { Facts } from '#core/ui/display/facts';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ClientsRecurringPaymentScheduleComponent } from '#payment-methods/widgets/recurring-schedule.dialog';
import { NO_TRANSACTIONS_IMAGE } from '#payments/widgets/transaction-list.widget';

@Component({
  selector: 'app-recurring-payment-list',
  imports: [Facts, Hint, IonIcon, List, ListRow, Row],
  template: `
    <app-list
      [load]="dataloader()"
      emptyText="No recurring payments"
      [emptyImage]="EMPTY_IMAGE"
      moreText="Loading more..."
    >
      <app-list-row
        *appRow="let row of rows"
        [title]="row.name"
        [lines]="[row.isPaused && 'Paused', row.linkedText, row.paymentStatus]"
        [isButton]="!!row.actions?.is_active"
        (open)="open(row)"
      >
        @if (row.hasFailedPayment) {
          <button
            end
            type="button"
            class="icon-button"
            aria-label="Failed payment"
            appHint="At least 1 failed payment. Click Edit for more info"
          >
            <ion-icon name="alert-circle-outline" color="danger" aria-hidden="true" />
          </button>
        }
        <app-facts below [facts]="factsOf(row)" />
      </app-list-row>
    </app-list>
  `,
})
export class RecurringPaymentListComponent {
  readonly dataloader = input.required<LoadPage<RecurringPaymentRow>>();
  readonly client = input.required<Client>();

  private readonly dialogs = inject(DialogService);
  private readonly price = injectPrice();
  protected readonly EMPTY_IMAGE = NO_TRANSACTIONS_IMAGE;
  protected readonly rows = listState<RecurringPaymentRow>();

  protected readonly factsOf = ({ amount, date, term }: RecurringPaymentRow) => [
    { label: 'Amount', value: this.price(amount) },
    { label: 'Start date', value: date },
    { label: 'Payment term', value: term },
  ];

  protected open(item: RecurringPaymentRow): void {
    void this.dialogs.open(ClientsRecurringPaymentScheduleComponent, { item, client: this.client(), viewOnly: true });
  }
}
