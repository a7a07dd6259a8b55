import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { ClientSelectionComponent } from '#clients/widgets/client-selection.dialog';
import { Card } from '#core/ui/layout/card';
import { Tick } from '#core/ui/form/tick';
import { ListRow } from '#core/ui/display/list-row';
import { isFullFilter } from '../data/calendar-rules';
import { CategorySelectionComponent } from './category-selection.dialog';
import { filterSummary } from './filter-summary';
import { LocationSelectionComponent } from './location-selection.dialog';

/** The ids that pass. An empty list lets everything pass. */
interface FilterIds {
  readonly categoryIds: readonly string[];
  readonly locationIds: readonly string[];
  readonly clientIds: readonly string[];
}

export interface CalendarFilters extends FilterIds {
  readonly rememberOtherFilter: boolean;
  /** Other events pass than before. */
  readonly isChanges: boolean;
}

const { CALENDER_CATEGORY_FILTER_KEY, CALENDER_CLIENT_FILTER_KEY, CALENDER_LOCATION_FILTER_KEY } = StorageKeys;

/** Where the device keeps them. */
export const FILTER_KEYS = {
  categoryIds: CALENDER_CATEGORY_FILTER_KEY,
  locationIds: CALENDER_LOCATION_FILTER_KEY,
  clientIds: CALENDER_CLIENT_FILTER_KEY,
} satisfies Record<keyof FilterIds, string>;

export const FILTER_FIELDS = Object.keys(FILTER_KEYS) as readonly (keyof FilterIds)[];

/** Which categories, locations and clients the calendar shows. */
@Component({
  selector: 'app-calendar-onthers-filter-component',
  imports: [Card, Frame, IonButton, ListRow, Tick],
  template: `
    <app-frame title="Calendar filters" action="Apply filters" (confirm)="onSave()">
      <app-card>
        @for (row of rows(); track row.field) {
          <app-list-row isButton [title]="row.label" [lines]="[row.summary]" (open)="choose(row)" />
        }
      </app-card>
      <app-card>
        <app-tick label="Remember/save the filter after refresh" [(checked)]="isRemembered" />
      </app-card>
      <ion-button second fill="outline" (click)="onClear()">Clear filter</ion-button>
    </app-frame>
  `,
})
export class CalendarOnthersFilterComponent {
  readonly categories = input.required<readonly EventCategory[]>();
  readonly locations = input.required<readonly EventLocation[]>();
  readonly clients = input.required<readonly Client[]>();
  readonly categoryIds = input<readonly string[]>([]);
  readonly locationIds = input<readonly string[]>([]);
  readonly clientIds = input<readonly string[]>([]);
  readonly rememberOtherFilter = input(false);

  readonly dialog = inject<DialogRef<CalendarFilters>>(DialogRef);
  private readonly dialogs = inject(DialogService);
  private readonly storage = inject(StorageService);

  private readonly before = computed<FilterIds>(() => ({
    categoryIds: this.categoryIds(),
    locationIds: this.locationIds(),
    clientIds: this.clientIds(),
  }));
  private readonly chosen = linkedSignal(this.before);
  protected readonly isRemembered = linkedSignal(this.rememberOtherFilter);
  protected readonly rows = computed(() => {
    const { categoryIds, locationIds, clientIds } = this.chosen();
    const categories = this.categories();
    const locations = this.locations();
    const clients = this.clients();
    const fullName = ({ first, last }: Client) => [first, last].join(' ');
    const isShowSelectAll = true;
    return [
      {
        field: 'categoryIds',
        label: 'Categories',
        all: categories,
        summary: filterSummary('category', categoryIds, categories, ({ name }) => name),
        open: () =>
          this.dialogs.open(CategorySelectionComponent, { categories, selectedIds: categoryIds, isShowSelectAll }),
      },
      {
        field: 'locationIds',
        label: 'Locations',
        all: locations,
        summary: filterSummary('location', locationIds, locations, ({ name }) => name),
        open: () =>
          this.dialogs.open(LocationSelectionComponent, { locations, selectedIds: locationIds, isShowSelectAll }),
      },
      {
        field: 'clientIds',
        label: 'Clients',
        all: clients,
        summary: filterSummary('client', clientIds, clients, fullName),
        open: () => this.dialogs.open(ClientSelectionComponent, { clients, selectedIds: clientIds, isShowSelectAll }),
      },
    ] as const;
  });

  protected async choose({ field, all, open }: ReturnType<typeof this.rows>[number]): Promise<void> {
    const result = await open();
    if (!result?.isChanges) return;
    // Stored as ids, a choice of all would hide what is added later.
    const ids = isFullFilter(result.selectedIds, all) ? [] : result.selectedIds;
    this.chosen.update((chosen) => ({ ...chosen, [field]: ids }));
  }

  protected onClear(): void {
    this.chosen.set({ categoryIds: [], locationIds: [], clientIds: [] });
    this.isRemembered.set(false);
  }

  protected onSave(): void {
    const chosen = this.chosen();
    const rememberOtherFilter = this.isRemembered();
    this.storage.setNativeStorage(StorageKeys.CALENDER_REMEMBER_OTHERS_FILTER_KEY, rememberOtherFilter || null);
    if (rememberOtherFilter) {
      for (const field of FILTER_FIELDS) this.storage.setNativeStorage(FILTER_KEYS[field], chosen[field]);
    }
    const isChanges = FILTER_FIELDS.some((field) => chosen[field].join() !== this.before()[field].join());
    this.dialog.close({ ...chosen, rememberOtherFilter, isChanges });
  }
}
