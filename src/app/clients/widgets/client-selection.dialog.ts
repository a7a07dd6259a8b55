import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { Client } from '#core/models/clients/client';
import { ClientsChoice } from '../data/choice';
import { ClientPicker, LoadClients, PickerKind } from './client-picker.widget';

const KIND: PickerKind = {
  title: 'Select clients',
  noun: 'client',
  placeholder: 'Enter search text',
  step: 10,
  isMany: true,
  hasTabs: true,
  hasGroups: true,
  hasAddButton: true,
  canPull: true,
  leadNote: '',
  hasNotes: true,
  hasVaccine: true,
};

/** Ticks clients, by their status. Only "Apply" hands a change back. */
@Component({
  selector: 'app-client-selection-component',
  imports: [ClientPicker],
  template: `
    <app-client-picker
      [kind]="KIND"
      [clients]="clients()"
      [loadClients]="loadClients()"
      [selectedIds]="selectedIds()"
      [cancelled]="cancelledClients()"
      [hasAllRow]="isShowSelectAll()"
      [isReadOnly]="isDisabledEdition()"
      (confirm)="onSave($event)"
      (left)="dialog.close($event)"
    />
  `,
})
export class ClientSelectionComponent {
  readonly clients = input<readonly Client[]>();
  readonly loadClients = input<LoadClients>();
  readonly selectedIds = input<readonly string[]>([]);
  /** Clients who have cancelled, by their ids. */
  readonly cancelledClients = input<Readonly<Record<string, boolean>>>({});
  readonly isShowSelectAll = input(false);
  readonly isDisabledEdition = input(false);
  /** Saves the choice while the picker is still open. Resolves with whether it may close; else its ticks stay. */
  readonly save = input<(choice: ClientsChoice) => Promise<boolean>>();
  readonly dialog = inject<DialogRef<ClientsChoice>>(DialogRef);

  protected readonly KIND = KIND;

  protected readonly onSave = oneAtATime(async (choice: ClientsChoice) => {
    if ((await this.save()?.(choice)) ?? true) this.dialog.close(choice);
  });
}
