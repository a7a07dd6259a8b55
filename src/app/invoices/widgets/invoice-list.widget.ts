import { Component, computed, inject, input, signal } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { ToastService } from '#core/feedback/toast.service';
import { PricePipe } from '#core/ui/display/price.pipe';
import { Client } from '#core/models/clients/client';
import { Invoice } from '#core/models/payments/invoice';
import { listState, LoadPage } from '#core/state/list-state';
import { StorageService } from '#core/storage/storage.service';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { InvoiceQuery } from '../data/invoice-bodies';
import { invoiceQuery, paymentTone } from '../data/invoice-rules';
import { InvoiceDetailsComponent } from '../details/invoice-details.dialog';
import { AddInvoiceModalComponent } from '../editor/add-invoice.dialog';

/** The one list of invoices. The host's frame has the add button, which calls `onAddInvoice`. */
@Component({
  selector: 'app-invoice-list',
  imports: [Badge, List, ListRow, PricePipe, Row, Search],
  template: `
    <app-search placeholder="Search invoice number" cancelText="Clear" [debounce]="500" [(text)]="searchStr" />
    <app-list
      emptyText="No invoices created"
      emptyImage="assets/img/client_invoices_empty.svg"
      moreText="Loading more invoices..."
      [load]="getInvoices"
      [query]="query()"
    >
      <app-list-row
        *appRow="let invoice of invoices"
        isButton
        [title]="(!isClientApp && invoice.client_name) || titleOf(invoice)"
        [lines]="isClientApp ? [invoice.date, invoice.client_name] : [titleOf(invoice) + ' | ' + invoice.date]"
        [amount]="invoice.total | price"
        (open)="openDetails(invoice)"
      >
        @if (!isClientApp && invoice.email_status && invoice.email_status !== NOT_EMAILED) {
          <span class="text-small" data-tone="success">{{ invoice.email_status }}</span>
        }
        @if (!isClientApp && invoice.status) {
          <app-badge [tone]="paymentTone(invoice)">{{ invoice.status }}</app-badge>
        }
        @if (invoice.isPaid || invoice.isPartiallyPaid) {
          <span ngProjectAs="app-badge" class="text-small" data-tone="success">{{ invoice.paid | price }} paid</span>
        }
      </app-list-row>
    </app-list>
  `,
})
export class InvoiceListComponent {
  readonly dataloader = input.required<(query: InvoiceQuery) => Promise<readonly Invoice[]>>();
  /** Restricts the list, and new invoices, to this client. */
  readonly client = input<Client>();
  /** The client filter of a list without `client`. */
  readonly selectedClientIds = input<readonly string[]>([]);

  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly toast = inject(ToastService);

  protected readonly NOT_EMAILED = Invoice.NOT_EMAILED;
  protected readonly paymentTone = paymentTone;
  protected readonly isClientApp = inject(StorageService).isClientApp();
  // A payment that is removed or refunded elsewhere no longer pays its invoice.
  protected readonly invoices = listState<Invoice>({ follows: ['money'], timeRefresh: 0 });
  protected readonly searchStr = signal('');
  protected readonly query = computed(() =>
    invoiceQuery(this.client()?.id, this.selectedClientIds(), this.searchStr()),
  );
  protected readonly getInvoices: LoadPage<Invoice> = ({ offset }) => this.dataloader()({ offset, ...this.query() });

  async onAddInvoice(): Promise<void> {
    const client = this.client();
    await this.dialogs.open(AddInvoiceModalComponent, {
      invoices: this.invoices,
      client,
      allowSelectClient: !client,
    });
  }

  protected titleOf({ number, prefix_id, id }: Invoice): string {
    return `Invoice #${(this.isClientApp ? [number] : [prefix_id, id]).join('')}`;
  }

  protected async openDetails(invoice: Invoice): Promise<void> {
    const { isClientApp } = this;
    // The document can do without the client.
    const findClient = () => this.clientService.getByIdAsync(invoice.client_id).catch(this.toast.failure);
    const client = isClientApp ? this.client() : await this.loader.hold(findClient);
    await this.dialogs.open(InvoiceDetailsComponent, {
      invoice,
      invoices: this.invoices,
      client: client ?? undefined,
      isClientApp,
    });
  }
}
