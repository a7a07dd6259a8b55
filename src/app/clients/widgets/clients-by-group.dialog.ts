/*
 * Loads the groups into one slice and keeps two sets of ids beside it: `chosen` for the switches
 * and `opened` for the unfolded rows. "Apply" combines the loaded groups with `chosen` and closes
 * the dialog with the result. Adding or managing groups happens in further dialogs, which lead
 * back here by marking the slice stale.
 */
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { listState, LoadPage } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Switch } from '#core/ui/form/switch';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { idSet, withTicks } from '../data/choice';
import { ClientGroupsService } from '../data/client-groups.service';
import { GroupChoice, groupChoice, groupEntries, GroupEntry } from '../data/group-rules';
import { ClientsGroupDetailsComponent } from './clients-group-details.dialog';
import { ManageClientsGroupComponent } from './manage-clients-group.dialog';

/** Switches groups on and off, and gives them back with the clients in them. */
@Component({
  selector: 'app-clients-by-group',
  imports: [Frame, IonButton, IonIcon, List, PlainPipe, Row, Switch],
  template: `
    <app-frame title="Groups" action="Apply" [slice]="groups" (confirm)="onSave()">
      <app-list [load]="loadClientsByGroup" emptyText="No groups yet">
        <div *appRow="let group of groups" class="group">
          @let isOpen = opened().has(group.id);
          <button type="button" [attr.aria-expanded]="isOpen" (click)="fold(group, !isOpen)">
            <ion-icon [name]="isOpen ? 'chevron-down-outline' : 'chevron-forward-outline'" aria-hidden="true" />
            <b>{{ group.name | plain }}</b>
            <span class="text-soft">{{ group.clients.length }}</span>
          </button>
          <app-switch [checked]="chosen().has(group.id)" (checkedChange)="choose(group, !!$event)">
            <span class="only-read">{{ group.name | plain }}</span>
          </app-switch>
          @if (isOpen) {
            <ul class="text-soft">
              @for (client of group.clients; track client.id) {
                <li>{{ client.name | plain }}</li>
              }
            </ul>
          }
        </div>
        <ion-button empty (click)="addGroup()">New clients group</ion-button>
      </app-list>
      @if (groups.items.length) {
        <ion-button expand="block" fill="clear" (click)="manageGroups()">Manage groups</ion-button>
      }
    </app-frame>
  `,
  styles: `
    .group {
      display: grid;
      grid-template-columns: 1fr auto;

      & + & {
        border-top: 1px solid var(--line);
      }
    }

    button {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      padding-inline-start: var(--space-4);
      color: inherit;
      font: inherit;
      text-align: start;
      overflow-wrap: anywhere;
      background: none;
    }

    ul {
      grid-column: 1 / -1;
      margin: 0 0 var(--space-3);
      line-height: 1.8;
      list-style: none;
    }
  `,
})
export class ClientsByGroupComponent {
  /**
   * Switched on at the start, and again after a forced reload.
   */
  readonly selectedGroupIds = input<readonly string[]>([]);
  /**
   * The defaults of these three inputs hide groups with statuses, leave out inactive clients'
   * groups and show empty groups. A caller that wants another mix has to pass it.
   */
  readonly hideGroupStatus = input(true);
  readonly showInactiveClientsGroups = input(false);
  readonly showEmptyGroups = input(true);
  readonly dialog = inject<DialogRef<GroupChoice>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly groupsService = inject(ClientGroupsService);
  /**
   * Shared by the frame, the list and `onSave`. "Manage groups" is offered only while it holds at
   * least one group.
   */
  protected readonly groups = listState<GroupEntry>({ pageSize: 0 });
  /**
   * Can be changed by the switches, but starts afresh from the input if the host hands in other
   * ids.
   */
  protected readonly chosen = linkedSignal(() => idSet(this.selectedGroupIds()));
  /**
   * Separate from `chosen`, so looking into a group does not switch it on. It is not part of the
   * result.
   */
  protected readonly opened = signal(idSet([]));

  /**
   * An arrow function, since the list gets it as a value and calls it for first loads and reloads
   * alike.
   */
  protected readonly loadClientsByGroup: LoadPage<GroupEntry> = async ({ isForced }) => {
    // The switches are sent as numbers: true becomes 1 and false becomes 0.
    const reply = await this.groupsService.getClientsByGroup({
      hide_groups_with_statuses: Number(this.hideGroupStatus()),
      show_inactive_clients_group: Number(this.showInactiveClientsGroups()),
      show_empty_groups: Number(this.showEmptyGroups()),
    });
    // If the request fails, the code from here on does not run and the switches stay as they were.
    const entries = groupEntries(dataOf(reply));
    // Pulling the list down switches the groups on again that were handed in.
    if (isForced) this.chosen.update((ids) => withTicks(ids, this.selectedGroupIds(), true));
    // Groups the user switched on survive a forced reload. With 3 handed in and only 5 on now,
    // both 3 and 5 are on afterwards.
    return entries;
  };

  /**
   * The template passes the state wanted next, `!isOpen`, so this sets a state and does not toggle
   * one.
   */
  protected fold({ id }: GroupEntry, isOpen: boolean): void {
    this.opened.update((ids) => withTicks(ids, [id], isOpen));
  }

  /**
   * Only the id is kept. The clients of the group are looked up when the choice is applied.
   */
  protected choose({ id }: GroupEntry, isOn: boolean): void {
    this.chosen.update((ids) => withTicks(ids, [id], isOn));
  }

  protected addGroup(): void {
    // The result of the dialog is not awaited. The details dialog is given `refresh` to report a
    // change itself.
    void this.dialogs.open(ClientsGroupDetailsComponent, { refresh: () => this.groups.markStale() });
  }

  protected async manageGroups(): Promise<void> {
    // A dialog closed without a result gives undefined, which counts as no update and saves a
    // reload.
    if ((await this.dialogs.open(ManageClientsGroupComponent))?.isHaveUpdate) this.groups.markStale();
  }

  protected onSave(): void {
    // Reads the groups as they are loaded at this moment, so the result reflects the latest reload
    // and not the state at opening.
    this.dialog.close(groupChoice(this.groups.items, this.chosen()));
  }
}
