import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { findById } from '#core/base/records-by-id';
import { Services } from '#core/models/services/services';
import { StoreItem } from '#core/models/services/store-item';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { StateService } from '#core/state/state.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { UserService } from '#session/data/user.service';
import { STORE_KINDS } from '../data/store-kinds';
import { inCategory, itemsOf } from '../data/store-offer';
import { StoreService } from '../data/store.service';
import { StoreCard } from './store-card.widget';

/** The packages, memberships or products of one category. */
@Component({
  selector: 'app-store-list',
  imports: [Face, Frame, Loaded, StoreCard],
  template: `
    <app-frame [title]="kind.plural" [subTitle]="category()?.name ?? ''" [back]="onBack">
      <app-loaded [slice]="state.storeState" [load]="load" [placeholders]="5">
        <ng-template>
          @for (item of items(); track item.id) {
            <app-store-card [item]="item" [label]="kind.label" (buy)="open(item)" />
          } @empty {
            <app-face [image]="kind.emptyImage" [text]="kind.emptyText" />
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class StoreListPage extends RouteEnterPage {
  private readonly navParams = inject(NavParamsService);
  private readonly storeService = inject(StoreService);
  private readonly userService = inject(UserService);
  private readonly handed = injectHandOver('/stores-package-list', '/stores-membership-list', '/stores-product-list');
  protected readonly state = inject(StateService);

  protected readonly kind = STORE_KINDS[this.handed.type];
  private readonly categories = computed(() => this.storeService.categoriesOf(this.handed));
  /** None for "Other", which also takes the place of a category that is gone. */
  protected readonly category = computed(() => findById(this.categories(), this.handed.currentCategoryId));
  protected readonly items = computed(() =>
    inCategory(
      itemsOf(this.storeService.storeSettings, this.handed),
      this.category()?.id ?? Services.OTHER_CATEGORY_ID,
    ),
  );

  protected readonly load = () => this.storeService.getKindData(this.handed.type);
  protected readonly onBack = () =>
    this.handed.isOnlyOneCategory || !this.categories().length
      ? this.storeService.onBackRoute(this.handed)
      : this.navParams.backTo('/stores-categories', this.handed);

  ngOnEnter(): void {
    // An item's page needs the business's gateway and date format.
    void this.userService.getUserLogined();
  }

  protected open(item: StoreItem): void {
    const { type, trip } = this.handed;
    void this.navParams.open(`/stores-${type}-details`, { type, trip, item });
  }
}

const routes: Routes = [{ path: '', component: StoreListPage }];
export {
  routes as StoreMembershipListPageModule,
  routes as StorePackageListPageModule,
  routes as StoreProductListPageModule,
};
