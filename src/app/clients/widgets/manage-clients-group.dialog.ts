import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ClientService } from '#core/data/client.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { listState, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ClientsGroup, ClientGroupsService } from '../data/client-groups.service';
import { ClientsGroupDetailsComponent } from './clients-group-details.dialog';
import { injectGroupRemoval } from './group-removal';

/** Lists the groups of clients, to add, rename and remove them. */
@Component({
  selector: 'app-manage-clients-group',
  imports: [Frame, IonButton, List, ListRow, Row],
  template: `
    <app-frame title="Manage groups" [back]="onBack" addLabel="New clients group" (add)="edit()">
      <app-list [load]="loadClientGroups" [placeholders]="12" emptyText="No groups yet">
        <app-list-row *appRow="let group of clientGroups" [title]="group.name" isButton (open)="manage(group)" />
        <ion-button empty="add" (click)="edit()">New clients group</ion-button>
      </app-list>
    </app-frame>
  `,
})
export class ManageClientsGroupComponent {
  readonly dialog = inject<DialogRef<{ readonly isHaveUpdate: boolean }>>(DialogRef);

  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly groupsService = inject(ClientGroupsService);
  private readonly openMenu = injectMenu();
  private readonly remove = injectGroupRemoval();
  private readonly isHaveUpdate = signal(false);

  protected readonly clientGroups = listState<ClientsGroup>({ pageSize: 0 });
  protected readonly loadClientGroups = async () => rowsOf(await this.groupsService.getClientsGroups());
  protected readonly onBack = () => this.dialog.close({ isHaveUpdate: this.isHaveUpdate() });

  protected async manage(group: ClientsGroup): Promise<void> {
    const action = await this.openMenu(group.name, EDIT_OR_REMOVE);
    if (action === 'edit') this.edit(group);
    if (action === 'remove') await this.remove(group, this.changed);
  }

  protected edit(group?: ClientsGroup): void {
    void this.dialogs.open(ClientsGroupDetailsComponent, { group, refresh: this.changed });
  }

  private readonly changed = () => {
    this.isHaveUpdate.set(true);
    this.clientGroups.markStale();
    // Each cached client names its groups.
    void this.clientService.refreshStorage();
  };
}
