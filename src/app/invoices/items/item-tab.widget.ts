import { Component, computed, inject, input, output, signal } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Invoice } from '#core/models/payments/invoice';
import { listState, LoadPage } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Billable, BillableQuery } from '../data/invoice-bodies';
import { InvoiceService } from '../data/invoice.service';
import { FilterSessionModalComponent, SessionFilter } from './filter-session.dialog';
import { ItemKind } from './item-kinds';

/** A client's sessions, packages, membership owings or products, to choose from. */
@Component({
  selector: 'app-item-tab',
  imports: [Card, Choice, Field, List, ListRow, Row],
  template: `
    <app-card>
      <app-field label="Invoiced"
        ><app-choice [options]="Invoice.OPTIONS_INVOICE_FILTER" [(chosen)]="invoiced"
      /></app-field>
      @if (kind().filter === 'active') {
        <app-field label="Status"
          ><app-choice [options]="Invoice.OPTIONS_ACTIVE_FILTER" [(chosen)]="active"
        /></app-field>
      }
    </app-card>
    <app-list moreText="Loading more..." [load]="load" [query]="query()" [emptyText]="kind().emptyText">
      <ng-container *appRow="let row of list">
        @let shown = kind().show(row, price);
        @let isPicked = selectItems().includes('' + row.id);
        <label>
          <app-list-row [title]="shown.title ?? ''" [lines]="shown.lines" [amount]="shown.amount" [isChosen]="isPicked">
            <input start type="checkbox" [checked]="isPicked" (change)="flip.emit('' + row.id)" />
          </app-list-row>
        </label>
      </ng-container>
    </app-list>
  `,
})
export class ItemTab {
  readonly kind = input.required<ItemKind>();
  readonly clientId = input.required<string>();
  /** The chosen ids. */
  readonly selectItems = input.required<readonly string[]>();
  readonly flip = output<string>();

  private readonly dialogs = inject(DialogService);
  private readonly invoiceService = inject(InvoiceService);

  protected readonly Invoice = Invoice;
  protected readonly price = injectPrice();
  protected readonly list = listState<Billable>({ endsOnEmptyPage: true });
  protected readonly invoiced = signal('notyet');
  protected readonly active = signal('active');
  private readonly dates = signal<SessionFilter>({});
  readonly isFiltered = computed(() => !!this.dates().sortBy);

  protected readonly query = computed((): BillableQuery => {
    const { fromDate: from, toDate: to, sortBy } = this.dates();
    return {
      cid: this.clientId(),
      invoiced_filter: this.invoiced(),
      ...(this.kind().filter !== 'dates' && { active_filter: this.active() }),
      ...(from && to && { date_filter: { from, to } }),
      ...(sortBy && { sortby: sortBy }),
    };
  });
  /** The server leaves rows out of a page, so the next one starts a whole page further, whatever has arrived. */
  protected readonly load: LoadPage<Billable> = async ({ page, size }) =>
    page > 1 && this.list.items.length < size
      ? []
      : this.invoiceService[this.kind().operation]({ ...this.query(), offset: (page - 1) * size });

  async openFilter(): Promise<void> {
    const filter = await this.dialogs.open(FilterSessionModalComponent, { selected: this.dates() });
    if (filter) this.dates.set(filter);
  }
}
