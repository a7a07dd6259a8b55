/*
 * Shows the two waiting lists of a class and saves each action on them straight away. Both lists
 * live on the event form: reload fills them, the template draws them, and a row tap goes through
 * manage to assign or remove. Joining, assigning and removing share the change options, whose
 * stale callback marks both lists. Sorting goes its own way, from the reorder group through
 * doReorder. Nothing is drawn as a list until both have loaded once; before that the user sees a
 * placeholder or the failure.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { EventService } from '#calendar/data/event.service';
import type { LoadClients } from '#clients/widgets/client-picker.widget';
import { ClientSingleSelectionComponent } from '#clients/widgets/client-single-selection.dialog';
import { findById } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { Client } from '#core/models/clients/client';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { Face } from '#core/ui/layout/face';
import { keepFresh } from '#core/page/keep-fresh';
import { injectMenu } from '#core/ui/layout/menu';
import { Order, SaveOrder } from '#core/ui/lists/order.directive';
import { Placeholder } from '#core/ui/lists/placeholder';
import { EventForm, WaitingListEntry } from '../event-form';
import { injectEventLoaders } from '../event-loaders';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { Stale } from '#core/ui/lists/stale.directive';

/**
 * The keys are what manage compares the menu's answer with, so a key renamed here has to be
 * renamed there too.
 */
const ACTIONS = [
  { key: 'assign', label: 'Assign to class', icon: 'person-add-outline' },
  { key: 'delete', label: 'Delete', icon: 'trash-outline', isDanger: true },
] as const;

/**
 * The clients who wait for a place in a class, in their order, and those who could not be moved up. A change here is
 * saved at once.
 */
@Component({
  selector: 'app-event-waiting-list-component',
  imports: [Face, IonButton, IonReorder, IonReorderGroup, ListRow, Order, Placeholder, ReloadFailed, Stale],
  template: `
    @if (isInit()) {
      @if (failure()) {
        <app-reload-failed [text]="failure()" (again)="reload()" />
      }
      @if (event().waitingList.items.length) {
        @if (!isLocked()) {
          <p class="notify">You can drag and drop clients to set necessary order</p>
        }
        <ion-reorder-group
          class="card"
          [appStale]="isStale()"
          [disabled]="isLocked()"
          [(appOrder)]="event().waitingList.items"
          [saveOrder]="doReorder"
        >
          @for (entry of event().waitingList.items; track entry.list_id) {
            <app-list-row
              [title]="entry.name"
              [person]="personOf(entry)"
              [isButton]="!isLocked()"
              endIcon=""
              (open)="manage(entry, false)"
            >
              <ion-reorder end />
            </app-list-row>
          }
        </ion-reorder-group>
      }
      @if (event().waitingListFailed.items.length) {
        <h2>Unable to move the following clients to this class:</h2>
        <div class="card" [appStale]="isStale()">
          @for (entry of event().waitingListFailed.items; track entry.list_id) {
            <app-list-row
              [title]="entry.name"
              [person]="personOf(entry)"
              [isButton]="!isLocked()"
              endIcon="ellipsis-vertical-outline"
              (open)="manage(entry, true)"
            />
          }
        </div>
      }
      @if (!event().waitingListCount) {
        <app-face image="assets/img/list_empty.svg" text="No clients in the waiting list" />
      }
    } @else if (failure()) {
      <app-face image="assets/img/list_failed.svg" [text]="failure()">
        <ion-button fill="outline" (click)="reload()">Try again</ion-button>
      </app-face>
    } @else {
      <app-placeholder [rows]="3" />
    }
  `,
  styles: `
    h2 {
      margin: var(--space-5) var(--gutter) 0;
      font-size: var(--text-m);
      font-weight: 600;
    }
  `,
})
export class EventWaitingListComponent {
  readonly event = input.required<EventForm>();
  /** For the avatars. Empty until they have loaded. */
  readonly clients = input.required<readonly Client[]>();
  /**
   * The input holds a function, so a call takes two steps: loadClients() reads the input and the
   * second pair of brackets runs the loader.
   */
  readonly loadClients = input.required<LoadClients>();

  private readonly dialogs = inject(DialogService);
  private readonly eventService = inject(EventService);
  private readonly loaders = injectEventLoaders();
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  /**
   * Looks the client up by id and falls back to one made from the entry's name alone, so a row can
   * be drawn before the clients are there. The bare personOf inside is the imported function, not
   * this field.
   */
  protected readonly personOf = ({ id, name }: WaitingListEntry) =>
    personOf(findById(this.clients(), id) ?? new Client({ first: name }));
  /**
   * Turns off dragging, the hint about it and the tap on the rows of both lists.
   */
  protected readonly isLocked = computed(() => !!this.event().prevent_editing_past_reconciled_bookings);
  /**
   * Needs both lists: with one loaded and the other not, the template still shows the placeholder,
   * or the failure with its button to try again.
   */
  protected readonly isInit = computed(() => this.event().waitingList.isInit && this.event().waitingListFailed.isInit);
  /**
   * One text for two lists: when both failed, that of the waiting list shows.
   */
  protected readonly failure = computed(
    () => this.event().waitingList.failure || this.event().waitingListFailed.failure,
  );

  /** Both: a change of the one list may move a client to the other, or into the class. */
  private readonly change = {
    lost: MAY_BE_DONE,
    changes: ['events', 'money'],
    // A function, because the required input can't be read while the fields are being set up. It
    // marks the lists of the event that is set at the time of the call.
    stale: () => {
      this.event().waitingList.markStale();
      this.event().waitingListFailed.markStale();
    },
  } as const;
  /**
   * Either list is enough to mark both as stale on the screen, since one change can touch the two.
   */
  protected readonly isStale = computed(
    () => this.event().waitingList.isStale || this.event().waitingListFailed.isStale,
  );

  /**
   * An arrow function, as the constructor hands it on without its object and it needs this. The
   * field is set before the constructor's body runs.
   */
  protected readonly reload = async (): Promise<void> => {
    // Read once, so that both loads fill and ask for the same event even if the input changes in
    // between.
    const event = this.event();
    await Promise.all([
      event.waitingList.load(() => this.loaders.waitingList(event)),
      event.waitingListFailed.load(() => this.loaders.waitingListFailed(event)),
    ]);
  };

  constructor() {
    // The list is passed as a function because the input has no value yet at this point. The
    // reload that goes with it fetches both lists.
    keepFresh(() => this.event().waitingList, this.reload);
  }

  /** Lets a client join at the end. The page's add button does this. */
  async openClient(): Promise<void> {
    // Kept from before the dialog opens, so the client joins the class the dialog was opened for.
    const event = this.event();
    const { clientSelected, clientIdsCore, id: class_id, waitingList, waitingListFailed } = event;
    const choice = await this.dialogs.open(ClientSingleSelectionComponent, {
      // Offers only clients who are in neither list and not in the class. Ids are compared as
      // strings, so 7 and '7' count as the same. With 3 waiting, 5 failed and 7 selected, only 9
      // is left of the clients 3, 5, 7 and 9. The items of both lists are read anew at each load.
      loadClients: async (isForced: boolean) => {
        const clients = await this.loadClients()(isForced);
        const waiting = [...waitingList.items, ...waitingListFailed.items].map(({ id }) => id);
        const known = new Set([...waiting, ...clientSelected, ...clientIdsCore].map(String));
        return clients.filter(({ id }) => !known.has(String(id)));
      },
      eventModeUC: event.modeUC,
      isConfirmHasChanges: true,
      isWaitingList: true,
    });
    const client = choice?.client;
    // Closing the dialog without a choice ends here, and nothing is sent.
    if (!client) return;
    await this.run({
      send: () => this.eventService.manageWaitingList({ mode: 'add_client', class_id, client_id: client.id }),
      expect: 'success',
      done: 'Client has been joined to this waiting list',
      ...this.change,
    });
  }

  /**
   * Opens the menu for one row. Any answer but the two keys, such as none at all, changes nothing.
   * isFailed tells which list the row came from, and both actions need it to address the right
   * one.
   */
  protected async manage(entry: WaitingListEntry, isFailed: boolean): Promise<void> {
    const action = await this.openMenu(entry.name, ACTIONS);
    if (action === 'assign') await this.assign(entry, isFailed);
    if (action === 'delete') await this.remove(entry, isFailed);
  }

  private async assign({ id, list_id, name }: WaitingListEntry, is_list_failed: boolean): Promise<boolean> {
    const event = this.event();
    // The count of clients comes from the form as it is, but the limit from its saved state.
    const { clientSelectedCountCore, id: class_id, mode, modeUC, saved } = event;
    // Spaces that are not saved yet do not count.
    const max = saved.class_max_number;
    // The question depends on whether the class is full. With a saved maximum of 10 and 10
    // clients, it asks to raise the maximum to 11; with 9 clients it only asks to add this one.
    return !!(await this.run({
      ask: {
        header: `Add Client to the ${modeUC}`,
        message:
          clientSelectedCountCore >= max
            ? `Are you sure you want to increase class 'Max number' value to the ${max + 1} clients and add ${plainText(name)} to the ${modeUC}?`
            : `Are you sure you want to add ${plainText(name)} to the ${modeUC}?`,
      },
      // The entry is addressed by list_id, and is_list_failed says in which of the two lists it
      // stands.
      send: () => this.eventService.manageWaitingList({ mode: 'add_to_class', class_id, list_id, is_list_failed }),
      expect: 'success',
      done: 'Client has been added to the class',
      refused: `Unable to add client to the ${mode}`,
      ...this.change,
      // Here the client's own id counts, not list_id: the form keeps its booked clients by client.
      // The event is the one the question was about.
      then: () => event.addBooked(id),
    }));
  }

  private async remove({ id, list_id, name }: WaitingListEntry, isFailed: boolean): Promise<boolean> {
    const event = this.event();
    return !!(await this.run({
      removes: true,
      ask: {
        header: 'Remove Client',
        message: `Are you sure you want to remove ${plainText(name)} client from the waiting list?`,
      },
      // The two lists are addressed differently. A failed entry is deleted by class and client id,
      // a waiting one by its list_id. Only the second is expected to answer 'success', so the
      // expect below has to follow the same condition.
      send: () =>
        isFailed
          ? this.eventService.deleteWaitingListFailed(event.id, id)
          : this.eventService.manageWaitingList({ mode: 'remove', class_id: event.id, list_id }),
      expect: isFailed ? undefined : 'success',
      done: 'Client has been removed from the list',
      ...this.change,
    }));
  }

  /**
   * Saves the order after a drag. It leaves out the shared change options, as sorting moves nobody
   * to another list or into the class.
   */
  protected readonly doReorder: SaveOrder<WaitingListEntry> = (entries) => {
    // Maps each list_id to its place, counted from 1: entries 40, 12 and 31 become { 40: 1, 12: 2,
    // 31: 3 }. The place is in the value, so the order of the object's keys doesn't matter.
    const list_numbers = Object.fromEntries(entries.map(({ list_id }, index) => [list_id, index + 1]));
    return this.run({
      send: () => this.eventService.manageWaitingList({ mode: 'sort_order', class_id: this.event().id, list_numbers }),
      expect: 'success',
      done: 'New clients order has been saved',
    });
  };
}
