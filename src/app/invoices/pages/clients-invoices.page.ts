import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/data/managed-client';
import { Frame } from '#core/ui/layout/frame';
import { InvoiceService } from '../data/invoice.service';
import { InvoiceListComponent } from '../widgets/invoice-list.widget';

/** The second tab of a client's finances. */
@Component({
  selector: 'app-invoices',
  imports: [Frame, InvoiceListComponent],
  template: `
    <app-frame title="Invoices" [hasHead]="false" addLabel="New invoice" (add)="list.onAddInvoice()">
      <app-invoice-list #list [dataloader]="invoices.getClientInvoiceHistory" [client]="managed.client()" />
    </app-frame>
  `,
})
export class ClientsInvoicesPage {
  protected readonly invoices = inject(InvoiceService);
  protected readonly managed = injectManagedClient();
}

export const ClientsInvoicesPageModule: Routes = [{ path: '', component: ClientsInvoicesPage }];
