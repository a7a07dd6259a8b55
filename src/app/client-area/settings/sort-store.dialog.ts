import { Component, inject } from '@angular/core';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { ClientAreaService } from '#core/data/client-area.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectDraft } from '#core/feedback/draft';
import { capitalized } from '#core/format/words';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { Order } from '#core/ui/lists/order.directive';

const STORE_TYPES = ['products', 'packages', 'memberships'];

/** The order in which the store shows its three kinds of items. */
@Component({
  selector: 'sort-store',
  imports: [Frame, IonReorder, IonReorderGroup, ListRow, Loaded, Order],
  template: `
    <app-frame title="Store management" action="Save" [slice]="draft.slice" (confirm)="onSave()">
      <app-loaded [slice]="draft.slice" [load]="draft.load" [canPull]="false" [placeholders]="3">
        <ng-template>
          @let form = draft.record();
          <ion-reorder-group class="card" [disabled]="false" [(appOrder)]="form.types">
            @for (type of form.types; track type) {
              <app-list-row [title]="capitalized(type)"><ion-reorder end /></app-list-row>
            }
          </ion-reorder-group>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class SortStoreComponent {
  readonly dialog = inject(DialogRef);

  private readonly clientAreaService = inject(ClientAreaService);

  protected readonly capitalized = capitalized;
  protected readonly draft = injectDraft({
    load: async () => {
      // The keys are the positions, and JavaScript lists whole-number keys in ascending order.
      const stored = Object.values(dataOf(await this.clientAreaService.getStoreTypesSorting()));
      return { types: stored.length ? stored : STORE_TYPES };
    },
  });

  protected onSave() {
    return this.draft.save({
      send: ({ types }) =>
        this.clientAreaService.setStoreTypesSorting(types.map((type, index) => ({ type, order: index + 1 }))),
      expect: 'success',
      done: 'Order sorting has been saved',
      then: () => this.dialog.close(),
    });
  }
}
