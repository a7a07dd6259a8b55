import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { Product } from '#core/models/services/product';
import { injectManagedClient } from '#core/data/managed-client';
import { rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ProductService } from '#services/data/product.service';
import { ProductClientItemComponent } from '../widgets/product-card.widget';
import { injectHoldingsTab } from './holdings-tab';

@Component({
  selector: 'app-clients-products',
  imports: [Frame, List, ProductClientItemComponent, Row],
  template: `
    <app-frame
      title="Products"
      [hasHead]="false"
      [addLabel]="tab.addLabel()"
      [isAddOff]="!products().isInit"
      (add)="tab.add()"
    >
      <app-list
        [load]="load"
        [placeholders]="1"
        emptyText="No products found"
        emptyImage="assets/img/products_empty.svg"
      >
        <app-product-client-item *appRow="let product of products()" [product]="product" (open)="onClick(product)" />
      </app-list>
    </app-frame>
  `,
})
export class ClientsProductsPage {
  private readonly productService = inject(ProductService);
  private readonly managed = injectManagedClient();
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  protected readonly tab = injectHoldingsTab('product');
  protected readonly products = computed(() => this.managed.slices().products);
  protected readonly load = async () =>
    rowsOf(await this.productService.getClientProducts(this.managed.id())).map((record) => new Product(record));

  protected async onClick({ id, name }: Product): Promise<void> {
    if (!(await this.openMenu(name, [{ key: 'delete', label: 'Remove', icon: 'trash-outline', isDanger: true }])))
      return;
    // prettier-ignore
    const message = html`This will remove the product from ${this.managed.client().first} and will also remove the transaction charge associated with it (if applicable). Related payment will not be removed.<br/> Are you sure?`;
    await this.run({
      removes: true,
      ask: { header: 'Remove product', message },
      send: () => this.productService.deleteClientProduct(id),
      expect: 'success',
      done: 'Product removed',
      refused: 'Unable to remove product',
      changes: ['holdings', 'money'],
    });
  }
}

export const ClientsProductsPageModule: Routes = [{ path: '', component: ClientsProductsPage }];
