/*
 * Holds three lists behind one tab strip and creates just the one whose tab is active. The tab
 * decides what the filter button does, whether the search field shows and which client ids apply.
 * Filters live in FinancesService and so are read back through computed signals, whereas the
 * search text belongs to this page. Text and ids meet in one filter signal, which feeds both the
 * transaction list and its loader.
 */
import { Component, computed, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Search } from '#core/ui/lists/search';
import { InvoiceService } from '#invoices/data/invoice.service';
import { InvoiceListComponent } from '#invoices/widgets/invoice-list.widget';
import { FinancesService } from '#payments/data/finances.service';
import { TransactionListComponent } from '#payments/widgets/transaction-list.widget';
import { BalanceList } from '../balances/balance-list.widget';
import { injectTransactionsLoader } from '../transactions/transactions-loader';
import { FinancesFilterModalComponent } from './finances-filter.dialog';

/**
 * The strip shows this order. The keys must match the cases in the template and the names in
 * `filteredTab`; an unknown key would fall through to the invoice list.
 */
const FINANCES_TABS = [
  { key: 'balances', title: 'Balances' },
  { key: 'transactions', title: 'Transactions' },
  { key: 'invoices', title: 'Invoices' },
] as const;

/** Balances, transactions and invoices as tabs, each with a filter that its own page follows too. */
@Component({
  selector: 'app-finances',
  imports: [BalanceList, Frame, InvoiceListComponent, IonButton, IonIcon, Search, TabStrip, TransactionListComponent],
  template: `
    <app-frame
      title="Finances"
      home="/tabs/finances"
      [addLabel]="list() ? 'New transaction' : invoiceList() ? 'New invoice' : ''"
      (add)="list()?.onAdd(); invoiceList()?.onAddInvoice()"
    >
      <ion-button end aria-label="Filter" (click)="onOpenFilter()">
        <ion-icon slot="icon-only" name="funnel-outline" aria-hidden="true" />
        @if (filteredTab()) {
          <span class="count">{{ selectedClientIds().length }}</span>
        }
      </ion-button>
      <app-tab-strip below [tabs]="FINANCES_TABS" [(active)]="activeTab" />
      @if (isSearchShown()) {
        <app-search
          below
          [placeholder]="filteredTab() ? 'Search description' : 'Search'"
          [debounce]="filteredTab() ? 500 : 0"
          [(text)]="searchStr"
        />
      }
      @switch (activeTab()) {
        @case ('balances') {
          <app-balance-list [searchStr]="searchStr()" />
        }
        @case ('transactions') {
          <app-transaction-list [dataloader]="loadTransactions" [query]="filter()" />
        }
        @default {
          <app-invoice-list [dataloader]="invoices.searchHistory" [selectedClientIds]="selectedClientIds()" />
        }
      }
    </app-frame>
  `,
})
export class FinancesPage {
  private readonly dialogs = inject(DialogService);
  private readonly finances = inject(FinancesService);

  protected readonly FINANCES_TABS = FINANCES_TABS;
  /**
   * Undefined unless the transactions tab is open. The frame's add button relies on this and on
   * `invoiceList`: at most one of them exists, so at most one add method runs, and on balances
   * there is no label.
   */
  protected readonly list = viewChild(TransactionListComponent);
  protected readonly invoices = inject(InvoiceService);
  protected readonly invoiceList = viewChild(InvoiceListComponent);
  protected readonly activeTab = signal<string>('balances');
  /** The active tab, where it has a client filter. */
  protected readonly filteredTab = computed(() =>
    (['transactions', 'invoices'] as const).find((key) => key === this.activeTab()),
  );
  /**
   * Empty on the balances tab and while nothing is stored for the tab, so readers need no check
   * for undefined.
   */
  protected readonly selectedClientIds = computed(() => {
    const tab = this.filteredTab();
    return (tab && this.finances.getFilterData()[tab]?.selectedClientIds) ?? [];
  });
  /**
   * Transactions show the search field, invoices do not, and balances follow the stored switch.
   */
  protected readonly isSearchShown = computed(() =>
    this.filteredTab() ? this.filteredTab() === 'transactions' : this.finances.getFilterData().balances.showSearchBar,
  );
  /** Cleared when the tab changes, and when the search field is hidden. */
  protected readonly searchStr = linkedSignal({
    // Going from "transactions,true" to "invoices,false" empties the text. Storing a new client
    // filter on the transactions tab changes neither part, so the typed search survives it.
    source: () => [this.activeTab(), this.isSearchShown()].join(),
    computation: () => '',
  });
  protected readonly filter = computed(() => ({
    search: this.searchStr(),
    selectedClientIds: this.selectedClientIds(),
  }));
  /**
   * Must stand below `filter`, since fields are initialised in order and the signal is passed on
   * right here. It also has to run during construction, because the function injects services.
   */
  protected readonly loadTransactions = injectTransactionsLoader(this.filter);

  protected async onOpenFilter(): Promise<void> {
    const tab = this.filteredTab();
    // Balances have no client filter: the button turns the search field on or off there, and the
    // stored value is the opposite of what is shown.
    if (!tab) return this.finances.setFilterData('balances', { showSearchBar: !this.isSearchShown() });
    const entry = await this.dialogs.open(FinancesFilterModalComponent, { tab });
    // A cleared filter arrives as an object with an empty list, which is truthy and therefore
    // stored. Closing without a result leaves the stored filter alone.
    if (entry) this.finances.setFilterData(tab, entry);
  }
}

export const FinancesPageModule: Routes = [{ path: '', pathMatch: 'full', component: FinancesPage }];
