import { Component, inject } from '@angular/core';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { ClientAreaService } from '#core/data/client-area.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { capitalized } from '#core/format/words';
import { listState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';

const STORE_TYPES = ['products', 'packages', 'memberships'];

/** The order in which the store shows its three kinds of items. */
@Component({
  selector: 'sort-store',
  imports: [Frame, IonReorder, List, ListRow, Row],
  template: `
    <app-frame title="Store management" action="Save" [slice]="types" (confirm)="onSave()">
      <app-list [load]="load" [saveOrder]="keepOrder" [canPull]="false" [placeholders]="3" emptyText="">
        <app-list-row *appRow="let type of types" [title]="type.name"><ion-reorder end /></app-list-row>
      </app-list>
    </app-frame>
  `,
})
export class SortStoreComponent {
  readonly dialog = inject(DialogRef);

  private readonly clientAreaService = inject(ClientAreaService);
  private readonly run = injectRun();

  protected readonly types = listState<{ readonly id: string; readonly name: string }>({ pageSize: 0 });
  protected readonly keepOrder = () => true as const;

  protected readonly load = async () => {
    // The keys are the positions, and JavaScript lists whole-number keys in ascending order.
    const stored = Object.values(dataOf(await this.clientAreaService.getStoreTypesSorting()));
    return (stored.length ? stored : STORE_TYPES).map((id) => ({ id, name: capitalized(id) }));
  };

  protected onSave() {
    const order = this.types.items.map(({ id }, index) => ({ type: id, order: index + 1 }));
    return this.run({
      send: () => this.clientAreaService.setStoreTypesSorting(order),
      expect: 'success',
      done: 'Order sorting has been saved',
      then: () => this.dialog.close(),
    });
  }
}
