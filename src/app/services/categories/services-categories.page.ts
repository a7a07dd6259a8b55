/*
 * Lists the categories of the kind that was handed over, with a fixed "Other" row at the end, and
 * leads on to the route named in the hand-over. What is shown comes from the kind's slice of the
 * shared state: loaded rows stay visible above a failed reload, while a failure before the first
 * load takes the whole page. Each refresh loads templates and categories together. A click stores
 * the chosen category in the slice and then navigates.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { ServiceCateService } from '#core/data/service-cate.service';
import { Services } from '#core/models/services/services';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { keepFresh } from '#core/page/keep-fresh';
import { Placeholder } from '#core/ui/lists/placeholder';
import { PullDown } from '#core/ui/lists/pull-down';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { CATALOGUE_KINDS } from '../data/catalogue-kinds';
import { CatalogueService } from '../data/catalogue.service';
import { injectManageCategories } from './manage-categories';

/** The categories of one kind of service. It also loads the kind's templates, so that their list opens at once. */
@Component({
  selector: 'app-services-categories',
  imports: [Card, Face, Frame, IonButton, ListRow, Placeholder, PullDown, ReloadFailed],
  template: `
    <app-frame
      [title]="kind.categoriesTitle"
      [back]="onBack"
      [addLabel]="mayManage ? 'Manage categories' : ''"
      addIcon="menu-outline"
      (add)="openManageCategory()"
    >
      <app-pull-down slot="fixed" [reload]="doRefresh" />
      @if (slice.categories.isInit) {
        @if (slice.isFailed) {
          <app-reload-failed [text]="slice.failure" (again)="doRefresh()" />
        }
        <app-card>
          @for (category of slice.categories.setting; track category.id) {
            <app-list-row [title]="category.name" isButton (open)="onClick(category.id)" />
          }
          <app-list-row title="Other" isButton (open)="onClick(OTHER)" />
        </app-card>
      } @else if (slice.isFailed) {
        <app-face image="assets/img/list_failed.svg" [text]="slice.failure">
          <ion-button fill="outline" (click)="doRefresh()">Try again</ion-button>
        </app-face>
      } @else {
        <app-placeholder [rows]="6" />
      }
    </app-frame>
  `,
})
export class ServicesCategoriesPage {
  private readonly catalogue = inject(CatalogueService);
  private readonly manageCategories = injectManageCategories();
  private readonly navParams = inject(NavParamsService);
  private readonly serviceCateService = inject(ServiceCateService);
  private readonly state = inject(StateService);
  /**
   * Field initializers run from top to bottom: `type` reads this field, and `kind` and `slice`
   * read `type`, so their order has to stay.
   */
  private readonly handOver = injectHandOver('/services-categories');
  private readonly type = this.handOver.type;

  protected readonly OTHER = Services.OTHER_CATEGORY_ID;
  protected readonly kind = CATALOGUE_KINDS[this.type];
  /**
   * The shared object itself, not a copy: `CatalogueService` writes the categories into the same
   * slice that the template reads.
   */
  protected readonly slice = this.state.servicesState[this.type];
  /** Staff who only assign services come here too. */
  protected readonly mayManage = inject(BusinessService).trainerAllowed(this.kind.permission);
  /**
   * The last argument only tells whether a client was handed over, hence the conversion to a
   * boolean.
   */
  protected readonly onBack = () => this.serviceCateService.onBackRoute(this.type, false, !!this.handOver.client);

  protected readonly doRefresh = async () => {
    // The callback returns just the items; the categories reach the slice as a side effect of the
    // same call.
    await this.slice.load(() => this.catalogue.getItemsAndCategories(this.type));
    // The load takes time, so the user may have left by now, and a failed load proves nothing
    // about the categories. In both cases moving on would be wrong.
    if (this.state.currentRoute !== '/services-categories' || this.slice.isFailed) return;
    // With no categories "Other" would be the only row, so its list is opened without waiting for
    // a click.
    if (!this.slice.categories.setting.length) this.onClick(this.OTHER);
  };

  constructor() {
    keepFresh(() => this.slice, this.doRefresh);
  }

  protected onClick(categoryId: string): void {
    // Set before navigating, and in the slice instead of the hand-over, which is passed on
    // unchanged.
    this.slice.currentCategoryId = categoryId;
    void this.navParams.open(this.handOver.specialRoute, this.handOver);
  }

  protected async openManageCategory(): Promise<void> {
    // Reloading through `doRefresh` also covers the removal of the last category, after which
    // "Other" opens by itself.
    if (await this.manageCategories(this.type)) await this.doRefresh();
  }
}

export const ServicesCategoriesPageModule: Routes = [{ path: '', component: ServicesCategoriesPage }];
