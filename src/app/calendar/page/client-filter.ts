import { Component, inject, input } from '@angular/core';
import { DialogRef } from '../../core/feedback/dialog.service';
import { Client } from '../../core/models/client';
import { Picker, PickerResult, PickerRow } from '../../core/ui/picker';

/** Chooses the clients whose events show. No choice means everybody. */
@Component({
  selector: 'app-calendar-client-filter',
  imports: [Picker],
  template: `
    <app-picker
      title="Select clients"
      emptyText="No client found"
      isMany
      [isFilter]="true"
      allLabel="All clients"
      [rows]="clients()"
      [look]="look"
      [textOf]="nameOf"
      [selectedIds]="selectedIds()"
      (closed)="dialog.close($event)"
    />
  `,
})
export class ClientFilter {
  readonly clients = input<readonly Client[]>([]);
  readonly selectedIds = input<readonly string[]>([]);

  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);
  protected readonly nameOf = ({ full_name }: Client) => full_name;
  protected readonly look = (client: Client): PickerRow => ({
    title: client.full_name,
    person: { photo: client.photo_filename_webpath, first: client.first, last: client.last, color: client.color },
  });
}
