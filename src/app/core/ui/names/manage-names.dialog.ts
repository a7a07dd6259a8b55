import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef, DialogService } from '../../feedback/dialog.service';
import { nameHtml } from '../../format/markup';
import { listState } from '../../state/list-state';
import { ListRow } from '../display/list-row';
import { Frame } from '../layout/frame';
import { List } from '../lists/list';
import { Row } from '../lists/row.directive';
import { Named, NameKind } from './name-kind';
import { NameDialog } from './name.dialog';

/** A list of names to manage, such as categories. It closes with the first change, after which the opener reloads. */
@Component({
  selector: 'app-manage-names',
  imports: [Frame, IonButton, IonIcon, List, ListRow, Row],
  template: `
    <app-frame [title]="kind().title" [addLabel]="entries.items.length ? kind().addLabel : ''" (add)="edit()">
      <app-list
        [load]="kind().load"
        [emptyText]="kind().emptyText"
        [emptyImage]="kind().emptyImage ?? 'assets/img/list_empty.svg'"
      >
        <app-list-row *appRow="let entry of entries" [title]="nameHtml(entry.name)" isButton (open)="edit(entry)" />
        <ion-button empty (click)="edit()">
          <ion-icon slot="start" name="add-outline" aria-hidden="true" />{{ kind().addLabel }}
        </ion-button>
      </app-list>
    </app-frame>
  `,
})
export class ManageNamesDialog {
  readonly kind = input.required<NameKind>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  protected readonly entries = listState<Named>({ pageSize: 0 });
  protected readonly nameHtml = nameHtml;

  protected async edit(entry?: Named): Promise<void> {
    const result = await this.dialogs.open(NameDialog, { kind: this.kind(), entry });
    if (result) this.dialog.close(result);
  }
}
