/*
 * Lists the packages, memberships or products of the category chosen earlier, either to manage
 * them or to pick one for a client. The type input selects the slice and the settings of the kind,
 * and currentCategoryId in that slice filters the rows. A client handed over through the
 * navigation parameters switches the page to assigning, which changes what a tap does, what the
 * cards show and where back leads. Each visit runs enter, which checks that a category is chosen
 * and takes over the client again.
 */
import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { catalogueHandOver, ServiceCateService, ServiceType } from '#core/data/service-cate.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Client } from '#core/models/clients/client';
import { Services } from '#core/models/services/services';
import { NavParamsService } from '#core/page/nav-params.service';
import { onEnter } from '#core/page/on-enter';
import { BusinessService } from '#core/rules/business.service';
import { LoadPage } from '#core/state/list-state';
import { CatalogueItem } from '#core/state/slices/services';
import { StateService } from '#core/state/state.service';
import { Badge } from '#core/ui/display/badge';
import { Facts } from '#core/ui/display/facts';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { injectManageCategories } from '../categories/manage-categories';
import { CATALOGUE_KINDS } from '../data/catalogue-kinds';
import { CatalogueService } from '../data/catalogue.service';
import { cardOf, isInCategory } from './catalogue-card';
import { injectOpenItem } from './open-item';

/** The templates of the chosen category: to manage them, or, with a client handed over, to pick one to assign. */
@Component({
  selector: 'app-catalogue-list',
  imports: [Badge, Facts, Frame, IonButton, IonIcon, IonReorder, List, ListRow, Row, Search],
  templateUrl: './catalogue-list.widget.html',
  styles: `
    img {
      width: 56px;
      height: 56px;
      object-fit: cover;
      border-radius: var(--round-s);
    }

    app-badge {
      margin-bottom: var(--space-1);
    }
  `,
})
export class CatalogueList implements OnInit {
  readonly type = input.required<ServiceType>();

  private readonly business = inject(BusinessService);
  private readonly catalogue = inject(CatalogueService);
  private readonly loader = inject(LoaderService);
  private readonly manageCategories = injectManageCategories();
  private readonly navParams = inject(NavParamsService);
  private readonly open = injectOpenItem();
  private readonly price = injectPrice();
  private readonly run = injectRun();
  private readonly serviceCateService = inject(ServiceCateService);
  private readonly state = inject(StateService);
  /**
   * Read at creation, so the first drawing already knows whether a client is being served. enter
   * updates it on each visit.
   */
  private readonly clientAssignment = signal<Client | undefined>(this.navParams.read('/services-categories').client);
  /**
   * Guards the required input: type must not be read before Angular has set it, and that is
   * certain from ngOnInit on.
   */
  private readonly isStarted = signal(false);

  protected readonly kind = computed(() => CATALOGUE_KINDS[this.type()]);
  protected readonly slice = computed(() => this.state.servicesState[this.type()]);
  protected readonly isAssign = computed(() => !!this.clientAssignment());
  protected readonly mayAdd = computed(() => this.business.trainerAllowed(this.kind().permission));
  protected readonly textsOf = ({ name }: CatalogueItem) => [name];
  /**
   * Holds a function, so isShown() gives the test and isShown()(item) its answer. doReorder
   * filters with the same test, so what is sent matches the category on screen.
   */
  protected readonly isShown = computed(() => {
    const { currentCategoryId } = this.slice();
    return (item: CatalogueItem) => isInCategory(item, currentCategoryId);
  });

  constructor() {
    // A visit that begins before ngOnInit is skipped here, and ngOnInit makes up for it.
    onEnter(() => this.isStarted() && this.enter());
  }

  /** The first visit may have ended before the input is set. */
  ngOnInit(): void {
    this.isStarted.set(true);
    this.enter();
  }

  private enter(): void {
    // Without a chosen category there is nothing to filter by, so the page steps back and leaves
    // the search and the client untouched.
    if (!this.slice().currentCategoryId) return this.navParams.backRouter();
    this.slice().searchStr = '';
    // After a return from a later page, the hand-over is still that page's.
    const { type, client } = this.navParams.read('/services-categories');
    // A hand-over of another type is ignored, and the client known so far stays.
    if (type === this.type()) this.clientAssignment.set(client);
  }

  /**
   * A normal load fetches only the items. A forced one clears the search and fetches the
   * categories too, as they may have changed as well.
   */
  protected readonly load: LoadPage<CatalogueItem> = ({ isForced }) => {
    if (!isForced) return this.catalogue.getItems(this.type());
    this.slice().searchStr = '';
    return this.catalogue.getItemsAndCategories(this.type());
  };

  /**
   * Inside the method, the bare name cardOf is the imported function. While assigning, it gets no
   * way to open the holders and so leaves them off the card.
   */
  protected cardOf(item: CatalogueItem) {
    return cardOf(item, this.price, this.isAssign() ? undefined : () => this.open.holders(item));
  }

  /** The whole category is sent: rows that the search hides keep their places. */
  protected readonly doReorder = () => {
    const slice = this.slice();
    // Without a category the order is saved under "other", the id that stands for items with none.
    const categoryId = slice.currentCategoryId ?? Services.OTHER_CATEGORY_ID;
    // The slice is named as stale, so that run can deal with the outdated order after saving.
    return this.run({
      send: () =>
        this.serviceCateService.setServiceSortOrder(this.type(), categoryId, slice.items.filter(this.isShown())),
      expect: 'success',
      done: 'New sort order saved',
      stale: [slice],
    });
  };

  /**
   * Goes back to the categories, or past them when the slice has none to show.
   */
  protected readonly onBack = () => {
    if (!this.slice().categories.setting.length)
      return this.serviceCateService.onBackRoute(this.type(), false, this.isAssign());
    // The client goes back along with the type and route, so the categories page can continue the
    // assignment.
    const handOver = catalogueHandOver(this.type(), this.kind().listRoute, this.clientAssignment());
    void this.navParams.backTo('/services-categories', handOver);
  };

  /**
   * A tap on a row counts only while assigning. Otherwise the editor is reached through
   * openEditor.
   */
  protected onChoose(item: CatalogueItem): void {
    if (this.isAssign()) this.openEditor(item);
  }

  protected openEditor(item?: CatalogueItem, isNew = false): void {
    void this.open.editor(this.type(), item, this.clientAssignment(), isNew);
  }

  /**
   * Lets the user manage the categories, then reloads items and categories and moves on to the
   * category page.
   */
  protected async openCategoriesManage(): Promise<void> {
    // Read before the first wait, so the later steps keep to the same type and slice.
    const [type, slice, { listRoute }] = [this.type(), this.slice(), this.kind()];
    // A falsy answer ends here, without a reload.
    if (!(await this.manageCategories(type))) return;
    // Loading through the slice records a failure in isFailed, which is checked next, instead of
    // relying on a thrown error.
    await this.loader.hold(() => slice.load(() => this.catalogue.getItemsAndCategories(type)));
    // The list tells of a failure in its place. The page may have been left meanwhile.
    if (slice.isFailed || this.state.currentRoute !== listRoute) return;
    this.serviceCateService.gotoServiceCategories(type, listRoute);
  }
}
