import { Component, computed, inject, input, signal } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { Picker, PickerResult, PickerRow } from '#core/ui/pickers/picker';

/** Ticks clients, by their status. Only its check mark hands the choice back; the back arrow changes nothing. */
@Component({
  selector: 'app-client-selection-component',
  imports: [IonLabel, IonSegment, IonSegmentButton, Picker],
  template: `
    <app-picker
      title="Select clients"
      emptyText="No client found"
      isMany
      [isFilter]="true"
      [canClear]="false"
      [allLabel]="isShowSelectAll() ? 'All clients' : undefined"
      [rows]="shown()"
      [look]="look()"
      [textOf]="nameOf"
      [isOff]="isOff"
      [selectedIds]="selectedIds()"
      (closed)="dialog.close($event)"
    >
      <ion-segment [value]="status()" (ionChange)="status.set('' + $event.detail.value)">
        @for (tab of STATUSES; track tab.key) {
          <ion-segment-button [value]="tab.key">
            <ion-label>{{ tab.title }}</ion-label>
          </ion-segment-button>
        }
      </ion-segment>
    </app-picker>
  `,
  styles: `
    ion-segment {
      width: auto;
      margin: var(--space-3) var(--space-4) 0;
    }
  `,
})
export class ClientSelectionComponent {
  readonly clients = input<readonly Client[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly isShowSelectAll = input(false);
  /** Clients who have cancelled, by their ids. */
  readonly cancelledClients = input<Readonly<Record<string, boolean>>>({});
  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);

  protected readonly STATUSES = Client.STATUS_ARRAY;
  protected readonly status = signal<string>(Client.ACTIVE_STATUS);
  protected readonly shown = computed(() => this.clients().filter(({ status }) => status === this.status()));
  protected readonly nameOf = ({ full_name }: Client) => full_name;
  protected readonly isOff = ({ disabled }: Client) => !!disabled;
  protected readonly look = computed(() => {
    const cancelled = this.cancelledClients();
    return (client: Client): PickerRow => ({
      title: client.full_name,
      note: cancelled[client.id] ? '(cancelled)' : undefined,
      person: { photo: client.photo_filename_webpath, first: client.first, last: client.last, color: client.color },
    });
  });
}
