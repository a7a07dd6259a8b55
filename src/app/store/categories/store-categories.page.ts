/*
 * Lists the categories of one kind of store item and opens the list page of the one tapped. The
 * kind and the trip come from the hand-over and go along to the next page. `load` fetches the data
 * through the store service, the computed rows are derived from it, and an effect leaves the page
 * when no category is left to show.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { Routes } from '@angular/router';
import { Services } from '#core/models/services/services';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { STORE_KINDS } from '../data/store-kinds';
import { inCategory, itemsOf } from '../data/store-offer';
import { StoreService } from '../data/store.service';

const OTHER = { id: Services.OTHER_CATEGORY_ID, name: 'Other' };

@Component({
  selector: 'app-store-categories',
  imports: [Card, Frame, ListRow, Loaded],
  template: `
    <app-frame [title]="title" [back]="onBack">
      <app-loaded [slice]="state.storeState" [load]="load">
        <ng-template>
          <app-card>
            @for (category of rows(); track category.id) {
              <app-list-row isButton [title]="category.name" (open)="open(category.id)" />
            }
          </app-card>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class StoreCategoriesPage {
  private readonly navParams = inject(NavParamsService);
  private readonly storeService = inject(StoreService);
  /**
   * Has to stand above `title`, whose initialiser already reads it.
   */
  private readonly handed = injectHandOver('/stores-categories');
  protected readonly state = inject(StateService);

  protected readonly title = STORE_KINDS[this.handed.type].categoriesTitle;
  private readonly categories = computed(() => this.storeService.categoriesOf(this.handed));
  /**
   * Without `isInit`, a list that is empty because nothing has loaded yet would count as emptied.
   */
  private readonly isEmptied = computed(() => this.state.storeState.isInit && !this.categories().length);
  /**
   * "Other" comes last, and only if at least one item falls into it. It is not part of
   * `categories`, so a store with nothing but such items still counts as emptied.
   */
  protected readonly rows = computed(() => {
    const others = inCategory(itemsOf(this.storeService.storeSettings, this.handed), OTHER.id);
    return others.length ? [...this.categories(), OTHER] : this.categories();
  });

  /**
   * An arrow function, since it is handed to a child and must keep its `this`.
   */
  protected readonly load = () => this.storeService.getKindData(this.handed.type);
  protected readonly onBack = () => this.storeService.onBackRoute(this.handed);

  constructor() {
    effect(() => {
      if (!this.isEmptied()) return;
      // Untracked, so that a mere change of route does not run the effect again. The route is
      // checked because Ionic can keep a page alive beneath another one, from where it must not
      // navigate.
      untracked(
        () =>
          this.state.currentRoute === '/stores-categories' && void this.storeService.openOnlyList(this.handed, true),
      );
    });
  }

  protected open(currentCategoryId: string): void {
    const { type, trip } = this.handed;
    void this.navParams.open(`/stores-${type}-list`, { type, trip, currentCategoryId });
  }
}

export const StoreCategoriesPageModule: Routes = [{ path: '', component: StoreCategoriesPage }];
