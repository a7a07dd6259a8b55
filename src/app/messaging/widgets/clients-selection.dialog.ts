/*
 * Lets the user tick clients and returns the ticked ids on closing. The list holds the rows that
 * match the tab and the search, and both the "All clients" box and the choice by group work on
 * those rows alone. Single rows, the box and the groups all change the ticks through one method.
 * The ticks live apart from the list, so they outlast a change of tab or search, and closing hands
 * back the whole set.
 */
import { Component, computed, inject, input, linkedSignal, signal, untracked, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { idSet, withTicks } from '#clients/data/choice';
import { ClientsByGroupComponent } from '#clients/widgets/clients-by-group.dialog';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { listState } from '#core/state/list-state';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Tick } from '#core/ui/form/tick';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { isSubscribed } from '../data/recipients';

/** Ticks the recipients of an e-mail or an SMS. Every way out keeps the ticks. */
@Component({
  selector: 'app-messaging-clients-selection',
  imports: [AvatarRandomComponent, Frame, IonButton, IonIcon, List, PlainPipe, Row, Search, TabStrip, Tick],
  template: `
    <app-frame title="Clients Selection" [back]="onClose">
      <ion-button end aria-label="Apply" (click)="onClose()"
        ><ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true"
      /></ion-button>
      <app-tab-strip below [tabs]="TABS" [(active)]="activeTab" />
      <app-search below placeholder="Enter search text" [(text)]="slice.searchStr">
        <ion-button color="primary" size="small" (click)="chooseGroups()">By group</ion-button>
      </app-search>
      @if (slice.isInit && list.rows().length) {
        <div class="card">
          <app-tick [checked]="selectAll()" (checkedChange)="tick(selectable(), $event)">
            <span class="everybody"><app-avatar-random-component [src]="allClientsImage" />All clients</span>
          </app-tick>
        </div>
      }
      <app-list
        #list
        [load]="load"
        [canPull]="false"
        [textsOf]="textsOf"
        [show]="isInTab()"
        [first]="isFirst()"
        [step]="10"
        moreText="Loading more clients..."
        emptyText="No clients found"
        emptyImage="assets/img/client_workouts_empty.svg"
      >
        <ng-container *appRow="let client of slice">
          @if (isSelectable(client)) {
            <app-tick
              [label]="client.full_name"
              [checked]="ticks().has('' + client.id)"
              (checkedChange)="tick([client], $event)"
            />
          } @else {
            <p class="unsubscribed text-soft">{{ client.full_name | plain }} (unsubscribed)</p>
          }
        </ng-container>
      </app-list>
    </app-frame>
  `,
  styles: `
    .everybody {
      display: flex;
      gap: var(--space-3);
      align-items: center;
    }
    .unsubscribed {
      padding: var(--space-3) var(--space-4) var(--space-3) 54px;
      margin: 0;
    }
  `,
})
export class MessagingClientsSelectionComponent {
  readonly clients = input.required<readonly Client[]>();
  readonly selectedIds = input<readonly string[]>([]);
  /**
   * Decides which of the two subscriptions counts, the one for SMS or the one for e-mail, and with
   * it which rows get a box.
   */
  readonly selectedForSms = input(false);
  readonly dialog = inject<DialogRef<{ readonly selectedOptions: readonly string[] }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly list = viewChild.required<List<Client>>(List);
  private readonly selectedGroupIds = signal<readonly string[]>([]);
  protected readonly TABS = Client.STATUS_ARRAY;
  protected readonly allClientsImage = User.DEFAULT_ALL_USERS_AVATAR;
  protected readonly activeTab = signal<string>(Client.ACTIVE_STATUS);
  protected readonly slice = listState<Client>({ pageSize: 0 });
  /**
   * A writable copy of the ids handed in: ticking leaves the caller's array alone, and a new value
   * of the input would replace the ticks made here.
   */
  protected readonly ticks = linkedSignal(() => idSet(this.selectedIds()));

  /**
   * The clients are already at hand, so no request is made. The promise is there because the list
   * takes an asynchronous loader.
   */
  protected readonly load = () => Promise.resolve(this.clients());
  protected readonly textsOf = (client: Client) => [client.full_name];
  protected readonly isSelectable = (client: Client) => isSubscribed(client, this.selectedForSms());
  /**
   * Yields a new function for each tab, and so gives the list a changed input to filter by. A
   * fixed function reading the signal would keep the same identity.
   */
  protected readonly isInTab = computed(() => {
    const tab = this.activeTab();
    return ({ status }: Client) => status === tab;
  });
  /** Ticked clients move to the top only on a new search or tab, so that no row jumps on a tap. */
  protected readonly isFirst = computed(() => {
    // The values are thrown away: reading them is what makes this computed depend on them.
    void [this.slice.searchStr, this.activeTab()];
    // The returned function keeps this set, which is why the order stays put while rows are
    // ticked. It relies on tick() putting a new set in place of the old one.
    const ticks = untracked(this.ticks);
    return ({ id }: Client) => ticks.has(String(id));
  });
  /** From the whole tab and search result, including rows that are not rendered yet. */
  protected readonly selectable = computed(() => this.list().rows().filter(this.isSelectable));
  /**
   * The length test is needed because every() is true for an empty array, which would show the box
   * ticked with nothing to select. With three selectable rows and two ticked the result is false.
   * Unsubscribed rows do not count.
   */
  protected readonly selectAll = computed(
    () => this.selectable().length > 0 && this.selectable().every(({ id }) => this.ticks().has(String(id))),
  );

  /**
   * Serves as the back action of the frame as well as the button's handler, so it is an arrow
   * function that keeps its object. The set is turned into an array for the caller.
   */
  protected readonly onClose = () => this.dialog.close({ selectedOptions: [...this.ticks()] });

  /**
   * Touches the given clients only: clearing "All clients" on one tab leaves the ticks made on
   * another.
   */
  protected tick(clients: readonly Client[], isTicked: boolean): void {
    const ids = clients.map(({ id }) => id);
    this.ticks.update((ticks) => withTicks(ticks, ids, isTicked));
  }

  protected async chooseGroups(): Promise<void> {
    // The groups chosen last time are passed in again, so a second visit starts from them. They
    // are remembered while this dialog lives and are not part of its result.
    const choice = await this.dialogs.open(ClientsByGroupComponent, {
      selectedGroupIds: this.selectedGroupIds(),
      hideGroupStatus: false,
      showEmptyGroups: false,
    });
    // Leaving the group dialog without a choice changes neither the groups nor the ticks.
    if (!choice) return;
    this.selectedGroupIds.set(choice.selectedGroupIds);
    const members = idSet(choice.clientIds);
    // Group members outside the current tab or search, or unsubscribed, are dropped. Of five
    // members with three among the selectable rows, three get a tick. Ticks are only added here,
    // so clients of a group that is no longer chosen keep theirs.
    const offered = this.selectable().filter(({ id }) => members.has(String(id)));
    this.tick(offered, true);
  }
}
