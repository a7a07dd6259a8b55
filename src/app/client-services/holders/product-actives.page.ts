import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AppConstants } from '#core/base/app-constants';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { serverHtml } from '#core/format/server-html';
import { Flag } from '#core/models/record';
import { Services } from '#core/models/services/services';
import { toBoolean } from '#core/models/value-parsers';
import { injectHandOver } from '#core/page/hand-over';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ProductService } from '#services/data/product.service';
import { injectHolders } from './holders';

interface ProductHolder {
  /** Of the client's product. */
  readonly id: string;
  readonly client_name: string;
  /** With the currency sign. */
  readonly price?: string;
  readonly sub_name_description?: { readonly is_paused?: Flag } | null;
}

function rowOf({ id, client_name, price, sub_name_description }: ProductHolder) {
  const isPaused = toBoolean(sub_name_description?.is_paused);
  return {
    id,
    client_name,
    title: `Client: ${client_name}`,
    costStr: serverHtml(price),
    status: isPaused ? Services.PAUSED_STATUS_LABEL : Services.ACTIVE_STATUS_LABEL,
    statusStyle: isPaused ? Services.PAUSED_STATUS_STYLE : Services.ACTIVE_STATUS_STYLE,
  } as const;
}

/** The clients who hold a product, from whom it can be removed. */
@Component({
  selector: 'app-services-product-actives',
  imports: [Badge, Frame, List, ListRow, Row],
  template: `
    <app-frame title="Active client for {{ product.name }}" home="/services-product-list">
      <app-list
        [load]="holders.load"
        [placeholders]="1"
        emptyText="No active products found"
        emptyImage="assets/img/products_empty.svg"
      >
        <app-list-row
          *appRow="let row of holders.activeClients"
          isCard
          isButton
          [title]="row.title"
          [amount]="row.costStr"
          (open)="onClick(row)"
        >
          <app-badge [tone]="row.statusStyle">{{ row.status }}</app-badge>
        </app-list-row>
      </app-list>
    </app-frame>
  `,
})
export class ServicesProductActivesPage {
  private readonly openMenu = injectMenu();
  private readonly productService = inject(ProductService);
  private readonly run = injectRun();

  protected readonly product = injectHandOver('/services-product-actives').product;
  protected readonly holders = injectHolders('product', this.product.id, (records) =>
    (records as readonly ProductHolder[]).map(rowOf),
  );

  protected async onClick({ id, title, client_name }: ReturnType<typeof rowOf>): Promise<void> {
    if (!(await this.openMenu(title, [{ key: 'delete', label: 'Remove', icon: 'trash-outline', isDanger: true }])))
      return;
    // prettier-ignore
    const message = html`This will remove the product from <b>${client_name}</b> and will also remove the transaction charge associated with it. Are you sure?`;
    await this.run({
      removes: true,
      ask: { header: 'Remove Product', message },
      send: () => this.productService.deleteClientProduct(id),
      expect: 'success',
      done: 'Product has been successfully removed',
      refused: AppConstants.CLIENT_ERROR_MESSAGE,
      changes: ['holdings', 'money'],
    });
  }
}

export const ServicesProductActivesClientPageModule: Routes = [{ path: '', component: ServicesProductActivesPage }];
