import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';
import { FinancesService } from '#payments/data/finances.service';
import { InvoiceService } from '../data/invoice.service';
import { InvoiceListComponent } from '../widgets/invoice-list.widget';

/** All invoices of the business, narrowed by the client filter of the finances page. */
@Component({
  selector: 'app-invoices-page',
  imports: [Frame, InvoiceListComponent],
  template: `
    <app-frame title="Invoices" home="/tabs/finances" addLabel="New invoice" (add)="list.onAddInvoice()">
      <app-invoice-list #list [dataloader]="invoices.searchHistory" [selectedClientIds]="selectedClientIds()" />
    </app-frame>
  `,
})
export class FinanceInvoicesPage {
  private readonly finances = inject(FinancesService);

  protected readonly invoices = inject(InvoiceService);
  protected readonly selectedClientIds = computed(
    () => this.finances.getFilterData().invoices?.selectedClientIds ?? [],
  );
}

export const FinanceInvoicesPageModule: Routes = [{ path: '', component: FinanceInvoicesPage }];
