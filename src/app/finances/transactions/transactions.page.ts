/*
 * Lists transactions on a page of their own, with a description search and a client filter. Both
 * are joined in one filter signal, which the list gets as its query and the loader reads whenever
 * it fetches a page. The stored finances filter supplies the starting clients, but a choice made
 * here stays in this page and is not written back.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Frame } from '#core/ui/layout/frame';
import { Search } from '#core/ui/lists/search';
import { FinancesService } from '#payments/data/finances.service';
import { TransactionListComponent } from '#payments/widgets/transaction-list.widget';
import { injectOwnClients } from '../data/own-clients';
import { injectTransactionsLoader } from './transactions-loader';

@Component({
  selector: 'app-transactions-page',
  imports: [Frame, IonButton, IonIcon, Search, TransactionListComponent],
  template: `
    <app-frame title="Transactions" home="/tabs/finances" addLabel="New transaction" (add)="list.onAdd()">
      <ion-button end aria-label="Filter by client" (click)="onOpenFilter()">
        <ion-icon slot="icon-only" name="person-outline" aria-hidden="true" />
        @if (selectedClientIds().length; as count) {
          <span class="count">{{ count }}</span>
        }
      </ion-button>
      <app-search below placeholder="Search description" [debounce]="500" [(text)]="searchStr" />
      <app-transaction-list #list [dataloader]="load" [query]="filter()" />
    </app-frame>
  `,
})
export class TransactionsPage {
  private readonly finances = inject(FinancesService);
  private readonly ownClients = injectOwnClients();

  /**
   * The search field writes here after a pause of 500 ms, so the filter does not change with every
   * key.
   */
  protected readonly searchStr = signal('');
  /** A filter set on the tabbed finances page replaces the choice made here. */
  protected readonly selectedClientIds = linkedSignal(
    () => this.finances.getFilterData().transactions?.selectedClientIds ?? [],
  );
  /**
   * Builds a new object whenever the text or the clients change, so the list's `query` input
   * changes with them.
   */
  protected readonly filter = computed(() => ({
    search: this.searchStr(),
    selectedClientIds: this.selectedClientIds(),
  }));
  /**
   * Has to follow `filter`, which is handed over as a signal and not as a value: each call of the
   * loader sees the current text and clients.
   */
  protected readonly load = injectTransactionsLoader(this.filter);

  protected async onOpenFilter(): Promise<void> {
    const ids = await this.ownClients.pick(this.selectedClientIds());
    // No result keeps the present filter, while an empty list removes it, and the count on the
    // button goes with it.
    if (ids) this.selectedClientIds.set(ids);
  }
}

export const FinanceTransactionPageModule: Routes = [{ path: '', component: TransactionsPage }];
