import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { Client } from '#core/models/clients/client';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { InvoiceService } from '../data/invoice.service';
import { InvoiceListComponent } from '../widgets/invoice-list.widget';

/** The signed-in client's own invoices. */
@Component({
  selector: 'app-client-invoices-page',
  imports: [Frame, InvoiceListComponent],
  template: `
    <app-frame title="Invoices" [back]="onBack">
      <app-invoice-list [dataloader]="invoices.getClientInvoices" [client]="client" />
    </app-frame>
  `,
})
export class ClientInvoicesPage {
  private readonly navParams = inject(NavParamsService);

  protected readonly invoices = inject(InvoiceService);
  protected readonly client = new Client(inject(StateService).globalState.user);
  protected readonly onBack = () => this.navParams.backTo('/tabs/payments');
}

export const ClientInvoicesPageModule: Routes = [{ path: '', component: ClientInvoicesPage }];
