/*
 * Lets a user tick groups for one client and hands the ticked records back through the dialog's
 * result. The opener passes the client's present groups; their ids become both the starting point
 * for comparison and the first set of ticks. Each tick changes only that local set, and closing
 * compares the two sets, so the client's own record is not written here. The caller gets a value
 * only when the choice differs.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { DialogRef } from '#core/feedback/dialog.service';
import { listState, rowsOf } from '#core/state/list-state';
import { Tick } from '#core/ui/form/tick';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { choiceOf, idSet, withTicks } from '../data/choice';
import { ClientsGroup, ClientGroupsService } from '../data/client-groups.service';

/** Ticks the groups of one client. The back arrow keeps the choice too. */
@Component({
  selector: 'app-clients-groups-selection',
  imports: [Frame, List, Row, Search, Tick],
  template: `
    <app-frame title="Clients groups selection" action="Apply" [back]="close" (confirm)="close()">
      <app-search below takesFocus placeholder="Enter search text" [(text)]="groupsCore.searchStr" />
      <app-list [load]="load" [textsOf]="textsOf" emptyText="No groups found">
        <app-tick
          *appRow="let group of groupsCore"
          [label]="group.name"
          [checked]="ticks().has('' + group.id)"
          (checkedChange)="tick(group, $event)"
        />
      </app-list>
    </app-frame>
  `,
})
export class ClientsGroupsSelectionComponent {
  readonly groups = input<readonly ClientsGroup[]>([]);
  readonly dialog = inject<DialogRef<{ readonly groups: readonly ClientsGroup[] }>>(DialogRef);

  private readonly groupsService = inject(ClientGroupsService);
  protected readonly groupsCore = listState<ClientsGroup>({ pageSize: 0 });
  /**
   * Kept apart from the ticks so that closing has something to compare with. A new `groups` input
   * recomputes this set, and `linkedSignal` then starts the ticks over from it.
   */
  private readonly before = computed(() => idSet(this.groups().map(({ id }) => id)));
  protected readonly ticks = linkedSignal(this.before);
  protected readonly load = async () => rowsOf(await this.groupsService.getClientsGroups());
  protected readonly textsOf = ({ name }: ClientsGroup) => [name];

  /**
   * An arrow function, because the template hands it over as a value in `[back]="close"` and a
   * plain method would lose `this` there.
   */
  protected readonly close = () => {
    const { selectedIds, isChanges } = choiceOf(this.before(), this.ticks());
    // Otherwise the client would count as edited.
    if (!isChanges) return this.dialog.close();
    // A group that was removed meanwhile has no tick any more.
    const known = this.groupsCore.isInit ? this.groupsCore.items : this.groups();
    // With selected ids 1, 2 and 3 and a loaded list of 1 and 3, the result holds groups 1 and 3,
    // as the empty array makes `flatMap` drop id 2. Before the list has loaded, the client's own
    // groups serve for the lookup. Clearing every tick gives an empty list, which differs from
    // closing without a value.
    this.dialog.close({ groups: selectedIds.flatMap((id) => findById(known, id) ?? []) });
  };

  protected tick({ id }: ClientsGroup, isTicked: boolean): void {
    this.ticks.update((ticks) => withTicks(ticks, [id], isTicked));
  }
}
