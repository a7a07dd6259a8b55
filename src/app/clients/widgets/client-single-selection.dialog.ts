/*
 * Wraps the shared picker for a choice of one client and turns its `ClientsChoice` into a
 * `ClientChoice`. A tapped row closes the dialog only with `isDismissAfterSelect`. For a waiting
 * list, a button appears at the foot once a client is ticked, and `addToWaitingList` may ask
 * before it closes with the result.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { Client } from '#core/models/clients/client';
import { ClientsChoice } from '../data/choice';
import { ClientPicker, LoadClients, PickerKind } from './client-picker.widget';

/**
 * With `isMany` off, a client added from the picker replaces the tick in place of joining it.
 */
const KIND: PickerKind = {
  title: 'Select client',
  noun: 'client',
  placeholder: 'Search',
  step: 15,
  isMany: false,
  hasTabs: false,
  hasGroups: false,
  hasAddButton: true,
  canPull: true,
  leadNote: '(active lead)',
  hasNotes: false,
  hasVaccine: true,
};

export interface ClientChoice {
  /** Empty for "All clients". */
  readonly selectedId: string;
  /**
   * Missing when the id is not found among the rows that the picker has loaded.
   */
  readonly client?: Client;
  /** The whole client list, when the picker has reloaded it. */
  readonly clients?: readonly Client[];
}

/** Chooses one client. Its back arrow closes it with nothing. */
@Component({
  selector: 'app-client-single-selection-component',
  imports: [ClientPicker],
  template: `
    <app-client-picker
      #picker
      [kind]="KIND"
      [clients]="clients()"
      [loadClients]="loadClients()"
      [selectedIds]="selectedIds()"
      [hasAllRow]="isShowSelectAll()"
      [hasBack]="!disableClose()"
      [action]="isWaitingList() && picker.ticks().size ? 'Add to waiting list' : undefined"
      (picked)="isDismissAfterSelect() && dialog.close(resultOf($event))"
      (confirm)="addToWaitingList($event)"
      (left)="dialog.close()"
    />
  `,
})
export class ClientSingleSelectionComponent {
  readonly clients = input<readonly Client[]>();
  readonly loadClients = input<LoadClients>();
  readonly selectedId = input<string | null>();
  readonly isDismissAfterSelect = input(false);
  readonly isShowSelectAll = input(false);
  /**
   * Takes away the picker's back arrow, so the user has to leave by making a choice.
   */
  readonly disableClose = input(false);
  readonly isWaitingList = input(false);
  readonly isConfirmHasChanges = input(false);
  /** "Class" or "Session". */
  readonly eventModeUC = input('');
  readonly dialog = inject<DialogRef<ClientChoice>>(DialogRef);

  private readonly alert = inject(AlertService);
  /**
   * A required view child throws if it is read before the view exists. `resultOf` runs only on
   * events of the picker, when it is there.
   */
  private readonly picker = viewChild.required(ClientPicker);
  protected readonly KIND = KIND;
  /**
   * Null, undefined and an empty id all give an empty list, so "nothing chosen" is not passed on
   * as an id.
   */
  protected readonly selectedIds = computed(() => [this.selectedId() ?? ''].filter(Boolean));

  /**
   * Takes the first id, or an empty string if there is none. The client is looked up in the
   * picker's own rows, as the `clients` input may be absent or older than a reload.
   */
  protected resultOf({ selectedIds: [selectedId = ''], clients }: ClientsChoice): ClientChoice {
    return { selectedId, client: findById(this.picker().slice.items, selectedId), clients };
  }

  protected async addToWaitingList(choice: ClientsChoice): Promise<void> {
    const result = this.resultOf(choice);
    const name = plainText(`${result.client?.first ?? ''} ${result.client?.last ?? ''}`);
    const question = {
      header: `Add Client to the ${this.eventModeUC()}`,
      message: `If you join ${name} to this waiting list and a spot becomes available, they will be immediately booked in. Do you still wish to join ${name} to the waiting list?`,
    };
    // Has three outcomes. Without a change it is false and no question is asked. With a change and
    // no need to confirm it is true. Otherwise it is the answer to the question.
    const isJoined = choice.isChanges && (!this.isConfirmHasChanges() || (await this.alert.confirm(question)));
    // An undefined answer leaves the dialog open. False closes it with an empty id, but still
    // hands over the reloaded clients so that the caller can use them.
    if (isJoined !== undefined) this.dialog.close(isJoined ? result : { selectedId: '', clients: choice.clients });
  }
}
