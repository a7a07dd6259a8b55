/*
 * Shows the class or session templates as a searchable list that can be reordered, and opens the
 * editor for one of them. The isClass input selects the kind, and from it follow the texts, the
 * slice and the service used. Templates come in through load, while the names of categories and
 * locations are read separately into lookUps and joined when a row asks for its facts. Opening the
 * editor reads those look-ups again and hands them over with the template.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { EventLocationService } from '#calendar/data/event-location.service';
import { EventCategoryService } from '#core/data/event-category.service';
import { ServiceCateService } from '#core/data/service-cate.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { injectPrice } from '#core/ui/display/price.pipe';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { NavParamsService } from '#core/page/nav-params.service';
import { onEnter } from '#core/page/on-enter';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { EventTemplate } from '#core/state/slices/services';
import { Fact, Facts } from '#core/ui/display/facts';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { inListOrder, sizeFacts } from './template-facts';
import { injectTemplateKind } from './template-kinds';

interface LookUps {
  readonly categories: readonly EventCategory[];
  readonly locations: readonly EventLocation[];
}

/** The presets from which classes, or sessions, are made. */
@Component({
  selector: 'app-template-list',
  imports: [Facts, Frame, IonButton, IonIcon, IonReorder, List, ListRow, Row, Search],
  template: `
    <app-frame [title]="kind().title" [back]="onBack" [addLabel]="kind().newLabel" (add)="openEventTemplate()">
      <app-search below cancelText="Clear" [placeholder]="kind().search" [(text)]="slice().searchStr" />
      <app-list
        [load]="load"
        [textsOf]="textsOf"
        [saveOrder]="doReorder"
        [placeholders]="3"
        [emptyText]="kind().emptyText"
        emptyImage="assets/img/upcoming_events_empty.svg"
      >
        <app-list-row *appRow="let template of slice()" [title]="titleOf(template)">
          <button end type="button" class="icon-button" aria-label="Edit" (click)="openEventTemplate(template)">
            <ion-icon name="create-outline" aria-hidden="true" />
          </button>
          <ion-reorder end />
          <app-facts below [facts]="factsOf(template)" />
        </app-list-row>
        <ion-button empty="add" (click)="openEventTemplate()">{{ kind().newLabel }}</ion-button>
      </app-list>
    </app-frame>
  `,
})
export class TemplateList {
  /**
   * It has no value until the parent binds it, and reading it earlier throws. That is why the
   * constructor reads it only inside an effect.
   */
  readonly isClass = input.required<boolean>();

  private readonly eventCategoryService = inject(EventCategoryService);
  private readonly eventLocationService = inject(EventLocationService);
  private readonly kindOf = injectTemplateKind();
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  private readonly price = injectPrice();
  private readonly run = injectRun();
  private readonly serviceCateService = inject(ServiceCateService);
  /**
   * Undefined until the first read ends. Rows can be drawn before that, with category and location
   * still without a value.
   */
  private readonly lookUps = signal<LookUps | undefined>(undefined);

  protected readonly kind = computed(() => this.kindOf(this.isClass()));
  protected readonly slice = computed(() => this.kind().slice);
  protected readonly textsOf = ({ name }: EventTemplate) => [name];
  protected readonly onBack = () => this.navParams.backTo('/tabs/services');
  /**
   * A class is priced by its rate, a session by its cost.
   */
  protected readonly titleOf = (template: EventTemplate) =>
    `${template.name} | ${this.price(template instanceof ClassTemplate ? template.rate : template.cost)}`;

  constructor() {
    // The first visit may have begun before the input is set; an effect runs after that.
    const visits = signal(0);
    // The count itself has no meaning. It changes on each visit, which makes the effect run again.
    onEnter(() => visits.update((count) => count + 1));
    // The first run happens even at a count of 0. If the visit is counted before that run, the
    // look-ups are still read only once.
    effect(() => {
      visits();
      // readLookUps reads signals such as kind before its first await. Untracked keeps them from
      // becoming further triggers of this effect.
      untracked(() => void this.readLookUps());
    });
  }

  /**
   * Fetches all templates of the kind and sorts them. A forced load also clears the search, so the
   * fresh list is shown in full.
   */
  protected readonly load: LoadPage<EventTemplate> = async ({ isForced }) => {
    if (isForced) this.slice().searchStr = '';
    return inListOrder(rowsOf<EventTemplate>(await this.kind().service.getAllServices()));
  };

  /**
   * Called for each row. While the look-ups are missing, `known &&` passes undefined on as the
   * value instead of looking up a name.
   */
  protected factsOf(template: EventTemplate): Fact[] {
    const known = this.lookUps();
    return [
      ...sizeFacts(template),
      {
        label: 'Category',
        value: known && this.eventCategoryService.getNameById(known.categories, template.category_id),
      },
      {
        label: 'Location',
        value: known && this.eventLocationService.getNameById(known.locations, template.location_id),
      },
    ];
  }

  /** All templates are sent: those that the search hides keep their places. */
  protected readonly doReorder = async ([first]: readonly EventTemplate[]) => {
    // Taken once before the wait, so the request, the refresh and the expiry all concern the same
    // kind.
    const { type, slice, service } = this.kind();
    const isDone = await this.run({
      // The category is that of the first template in the new order, so the list must not be
      // empty. The items are those of the slice, not the rows passed in.
      send: () => this.serviceCateService.setServiceSortOrder(type, first!.category_id, slice.items),
      done: null,
      stale: () => void service.refreshStorage(),
    });
    // Runs whether or not the order was saved, so the slice is not left counting as fresh with an
    // order that may differ from the stored one.
    slice.expire();
    return isDone;
  };

  /**
   * Without a template, an empty one of the current kind is created for the editor. It has no id,
   * which is how templateForm recognises a new one.
   */
  protected async openEventTemplate(template?: EventTemplate): Promise<void> {
    // It would hide the new one.
    if (!template) this.slice().searchStr = '';
    // The look-ups are awaited first because the editor receives them as plain lists.
    const lookUps = await this.loader.hold(() => this.readLookUps());
    // For a session the spread of false adds nothing, so the isClass key is absent rather than
    // false.
    await this.navParams.open('/services-event-template', {
      template: template ?? new (this.kind().Template)(),
      ...lookUps,
      ...(this.isClass() && { isClass: true }),
    });
  }

  /** Both lists are cached on the device, so this seldom makes a request. */
  private async readLookUps(): Promise<LookUps> {
    // Both requests run side by side. If either fails, the signal is not set and the rows keep the
    // names they had.
    const [categories, locations] = await Promise.all([
      this.kind().getCategories(),
      this.eventLocationService.getAll(),
    ]);
    const lookUps = { categories, locations };
    // Stored for the rows and also returned, so that the editor gets the same lists.
    this.lookUps.set(lookUps);
    return lookUps;
  }
}
