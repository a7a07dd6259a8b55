import { booleanAttribute, Component, inject, input, viewChild } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { Client } from '#core/models/clients/client';
import { SummaryReport } from '#core/models/clients/summary-report';
import { Transaction } from '#core/models/payments/transaction';
import { itemState } from '#core/state/item-state';
import { LoadPage } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { FinancesService } from '#payments/data/finances.service';
import { TransactionListComponent } from '#payments/widgets/transaction-list.widget';
import { StatementSummary } from './statement-summary.widget';

/** A client's totals above the transactions. The totals load with every page of the list, so the two always agree. */
@Component({
  selector: 'app-client-statement',
  imports: [StatementSummary, TransactionListComponent],
  template: `
    @if (summary().isInit || summary().isFailed || !waitsForSummary()) {
      <app-statement-summary
        [summary]="summary().isInit ? summary().setting : undefined"
        [failure]="summary().failure"
        (again)="getSummary()"
      />
    }
    <app-transaction-list
      [client]="client()"
      [query]="client().id"
      [dataloader]="loadTransactions"
      (removed)="getSummary()"
    />
  `,
})
export class ClientStatement {
  readonly client = input.required<Client>();
  readonly summary = input(itemState<SummaryReport>());
  /** Shows no totals until there are some. */
  readonly waitsForSummary = input(false, { transform: booleanAttribute });
  readonly list = viewChild.required(TransactionListComponent);

  private readonly clientService = inject(ClientService);
  private readonly finances = inject(FinancesService);

  protected readonly loadTransactions: LoadPage<Transaction> = async ({ page }) => {
    this.getSummary();
    return (await this.finances.getTransactions({ page, transaction_client_id: [this.client().id] })).transactions;
  };

  protected getSummary(): void {
    const { id } = this.client();
    void this.summary().load(async () => dataOf(await this.clientService.getSummary(id)));
  }
}
