import { booleanAttribute, Component, inject, input, output } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { Payment } from '#core/models/payments/payment';
import { Transaction } from '#core/models/payments/transaction';
import { listState, LoadPage } from '#core/state/list-state';
import { StorageService } from '#core/storage/storage.service';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { transactionKey } from '../data/transaction-display';
import { AddPaymentModalComponent } from './add-payment.dialog';
import { TransactionItemComponent } from './transaction-item.widget';
import { injectTransactionMenu } from './transaction-menu';

export const NO_TRANSACTIONS_IMAGE = 'assets/icon/client_transactions_empty.svg';

/**
 * A statement, with the menu of each row. The add button belongs to the frame around it:
 * `<app-frame addLabel="New transaction" (add)="list.onAdd()"><app-transaction-list #list [dataloader]="load" />`.
 */
@Component({
  selector: 'app-transaction-list',
  imports: [List, Row, TransactionItemComponent],
  template: `
    <app-list
      [load]="dataloader()"
      [query]="query()"
      [trackBy]="keyOf"
      [placeholders]="12"
      [emptyText]="emptyText()"
      [emptyImage]="EMPTY_IMAGE"
      [moreText]="moreText()"
    >
      <app-transaction-item-component
        *appRow="let row of rows()"
        [transaction]="row"
        [showStatus]="showStatus()"
        [isOfOneClient]="isClientApp || !!client()"
        [isButton]="hasMenu(row)"
        (open)="openMenu(row)"
      />
    </app-list>
  `,
})
export class TransactionListComponent {
  readonly dataloader = input.required<LoadPage<Transaction>>();
  /** The search and filters that the loader sends. */
  readonly query = input<unknown>(null);
  /** By default a list of its own, paged by number, that loads on every visit. */
  readonly rows = input(
    listState<Transaction>({ learnsPageSize: true, timeRefresh: 0, keyOf: transactionKey, follows: ['money'] }),
  );
  /** Whose statement it is. Without one, the user chooses the client of a new transaction. */
  readonly client = input<Client>();
  readonly viewOnly = input(false, { transform: booleanAttribute });
  readonly showStatus = input(false, { transform: booleanAttribute });
  readonly isHideReceipt = input(false, { transform: booleanAttribute });
  readonly moreText = input('Loading more...');
  readonly emptyText = input('No transactions yet');
  readonly removed = output();

  private readonly dialogs = inject(DialogService);
  private readonly transactionMenu = injectTransactionMenu();
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly EMPTY_IMAGE = NO_TRANSACTIONS_IMAGE;
  protected readonly keyOf = (row: Transaction) => transactionKey(row) || row;

  async onAdd(): Promise<void> {
    const client = this.client();
    await this.dialogs.open(AddPaymentModalComponent, {
      payment: Payment.startFor(client),
      allowSelectClient: !client,
    });
  }

  protected hasMenu({ is_ezidebit, is_deleteable }: Transaction): boolean {
    return !this.viewOnly() && (!is_ezidebit || is_deleteable);
  }

  protected async openMenu(row: Transaction): Promise<void> {
    const result = await this.transactionMenu(row, this.rows(), this.isHideReceipt());
    if (result?.role === 'delete') this.removed.emit();
  }
}
