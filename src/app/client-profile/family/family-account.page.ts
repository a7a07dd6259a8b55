/*
 * Shows signed-in clients their own family and lets them edit it only if the settings and their
 * own account allow it. The constructor asks for the settings once, while each entry to the page
 * expires the family list. Both the frame's add button and the list follow the same disallowEdit
 * signal.
 */
import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientAreaService } from '#core/data/client-area.service';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { FamilyList } from './family-list.widget';

/** The signed-in client's own family. It is read-only until the business's settings say otherwise. */
@Component({
  selector: 'app-family-account',
  imports: [FamilyList, Frame],
  template: `
    <app-frame
      title="Family Accounts"
      home="/setting-menu"
      [addLabel]="disallowEdit() ? '' : 'New family member'"
      [isAddOff]="!list.family().isInit"
      (add)="list.openFamilyMember()"
    >
      <app-family-list #list [accountId]="state.globalState.user.id" [canEdit]="!disallowEdit()" />
    </app-frame>
  `,
})
export class FamilyAccountPage extends RouteEnterPage {
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly run = injectRun();
  protected readonly state = inject(StateService);
  /**
   * Starts as true so that no edit button shows before the settings have arrived. It also stays
   * true if they never do.
   */
  protected readonly disallowEdit = signal(true);

  constructor() {
    super();
    void this.run({
      send: () => this.clientAreaService.getClientAreaSettings(),
      busy: null,
      done: null,
      // One reason is enough. With the setting off but a parent id on the user, the user is a
      // member of someone else's family and still can't edit.
      next: (settings) =>
        this.disallowEdit.set(
          isTrue(settings['disallow_clients_adding_family_members']) ||
            !!this.state.globalState.user.parent_family_account_id,
        ),
    });
  }

  ngOnEnter(): void {
    const { family } = this.state.clientsState.management;
    // A load that is already running is left alone, since it brings current rows anyway.
    if (!family.isLoading) family.expire();
  }
}

export const FamilyAccountModule: Routes = [{ path: '', component: FamilyAccountPage }];
