/*
 * Offers the given clients in a picker and closes the dialog with whatever the picker emits,
 * unchanged. The picker knows nothing of clients: the two functions below tell it what text and
 * what row belong to each.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { Picker, PickerResult, PickerRow } from '#core/ui/pickers/picker';

/** Chooses the client who is to wait for a place. */
@Component({
  selector: 'app-waiting-client-selection',
  imports: [Picker],
  template: `
    <app-picker
      title="Select client"
      emptyText="No client found"
      [rows]="clients()"
      [look]="look"
      [textOf]="nameOf"
      (closed)="dialog.close($event)"
    />
  `,
})
export class WaitingClientSelection {
  readonly clients = input.required<readonly Client[]>();
  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);

  protected readonly nameOf = ({ full_name }: Client) => full_name;
  /**
   * The title is the same full_name that nameOf returns, so the text given to the picker agrees
   * with what the row shows.
   */
  protected readonly look = (client: Client): PickerRow => ({
    title: client.full_name,
    person: { photo: client.photo_filename_webpath, first: client.first, last: client.last, color: client.color },
  });
}
