import { booleanAttribute, Component, inject, input } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { Payment } from '#core/models/payments/payment';
import { Transaction } from '#core/models/payments/transaction';
import { BusinessService } from '#core/rules/business.service';
import { ListState, LoadPage } from '#core/state/list-state';
import { PaymentModalComponent } from './payment.dialog';
import { TransactionListComponent } from './transaction-list.widget';

/** What a client has paid through the gateway. The page around it says how the rows are loaded, and has the add button. */
@Component({
  selector: 'app-clients-past-card-payments-component',
  imports: [TransactionListComponent],
  // As an attribute, `title` would be a tooltip too.
  host: { '[attr.title]': 'null' },
  template: `
    <app-transaction-list
      showStatus
      isHideReceipt
      [rows]="localState()"
      [dataloader]="load()"
      [moreText]="moreText()"
      [viewOnly]="isViewOnly() || isDebitSuccess"
      emptyText="No {{ title() || 'card' }} payments found"
    />
  `,
})
export class ClientsPastCardPaymentsComponent {
  readonly localState = input.required<ListState<Transaction>>();
  readonly load = input.required<LoadPage<Transaction>>();
  readonly client = input<Client>();
  /** The gateway's name, for the empty state. */
  readonly title = input('');
  readonly moreText = input('Loading more...');
  readonly isViewOnly = input(false, { transform: booleanAttribute });

  private readonly dialogs = inject(DialogService);
  protected readonly isDebitSuccess = inject(BusinessService).isIncludeDebitSuccess();

  async onAddPayment(): Promise<void> {
    await this.dialogs.open(PaymentModalComponent, {
      payment: Payment.startFor(this.client()),
      allowSelectClient: false,
    });
  }
}
