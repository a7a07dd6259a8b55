/*
 * Draws the header from `currentClient` and passes what the user does there to services. A new
 * status goes through `injectClientStatus`. A new photo comes back through callbacks of the action
 * sheet, is put on the client being edited and on the managed one, and reaches storage only if it
 * was saved. The callbacks can run long after the tap, so they read `currentClient` again and do
 * not rely on the client that was tapped alone.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, TemplateRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClientService } from '#core/data/client.service';
import { FileService } from '#core/ui/pickers/file.service';
import { isSameId } from '#core/base/records-by-id';
import { PhotoAction } from '#core/models/account/photo-action';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { personOf } from '#core/ui/display/list-row';
import { Field } from '#core/ui/form/field';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { injectClientChanges } from '../data/client-changes';
import { ClientRecord } from '../data/client-record';
import { CLIENT_STATUSES, injectClientStatus } from '../editor/client-status';
import { PersonHeader } from './person-header.widget';
import { StatusSelect } from './status-select.widget';

/** A client's photo, name, phone numbers and status. Photo and status are saved at once. */
@Component({
  selector: 'app-avatar-header',
  imports: [Field, IonButton, IonIcon, NgTemplateOutlet, PersonHeader, ReloadFailed, StatusSelect],
  template: `
    @if (currentClient(); as client) {
      @if (client.id && record().isReloadFailed) {
        <app-reload-failed [text]="record().failure" (again)="record().markStale()" />
      }
      <app-person-header [person]="personOf(client)" (changePhoto)="openAvatarAction(client)">
        @if (!hideInfo()) {
          <ng-template #name
            ><h2>{{ client.first }} {{ client.last }}</h2></ng-template
          >
          <ng-container [ngTemplateOutlet]="nameRef() ?? name" />
          <div>
            @for (phone of phones(); track $index) {
              <ion-button fill="clear" (click)="clientService.onCall(phone)">
                <ion-icon slot="start" name="call-outline" aria-hidden="true" />{{ phone }}
              </ion-button>
            }
          </div>
          <app-field label="Status" isLabelHidden>
            <app-status-select
              [options]="CLIENT_STATUSES"
              [status]="client.status"
              [save]="onSaveStatus"
              [disabled]="status.isDisableChangeStatus(client)"
            />
          </app-field>
        }
      </app-person-header>
    }
  `,
  styles: `
    h2 {
      margin: var(--space-2) 0 0;
      font-size: var(--text-xl);
      font-weight: 700;
    }

    ion-button {
      margin: 0;
    }

    app-field {
      padding: 0;
    }
  `,
})
export class AvatarHeaderComponent {
  /**
   * With null or undefined the template draws nothing at all, not even an empty photo.
   */
  readonly currentClient = input<Client | null>();
  /** In place of the name. */
  readonly nameRef = input<TemplateRef<unknown>>();
  /**
   * Leaves just the photo. The transform lets a host write the bare attribute `hideInfo` for true.
   */
  readonly hideInfo = input(false, { transform: booleanAttribute });

  private readonly changes = injectClientChanges();
  private readonly fileService = inject(FileService);
  private readonly state = inject(StateService);
  protected readonly clientService = inject(ClientService);
  protected readonly status = injectClientStatus('header');

  /**
   * A plain function, so each call reads the record that the state holds at that moment.
   */
  protected readonly record = () => this.state.clientsState.management.record;
  protected readonly CLIENT_STATUSES = CLIENT_STATUSES;
  protected readonly personOf = personOf;
  /**
   * Missing and empty numbers drop out, so a client with only `phone2` gets one button. Both
   * numbers may be the same, which is why the template tracks them by index.
   */
  protected readonly phones = computed(() =>
    [this.currentClient()?.phone1, this.currentClient()?.phone2].filter(Boolean),
  );
  protected readonly onSaveStatus = (status: string) => this.status.onSaveStatus(this.currentClient()!, status);

  protected openAvatarAction(client: Client): void {
    void this.fileService.openAvatarActionSheet(
      client.photo_filename_webpath,
      PhotoAction.SET_CLIENT_MANAGEMENT_AVATAR,
      (photo, isSaved) => this.onAvatarChange(client, photo, isSaved),
      client.id,
      (address) => {
        // Only a `ClientRecord` takes the address. For a plain `Client` this callback does
        // nothing.
        const current = this.currentClient();
        if (current instanceof ClientRecord) current.pendingPhoto = address;
      },
    );
  }

  private onAvatarChange(client: Client, photo: string | null, isSaved: boolean): void {
    // No photo is written as an empty string, so the field stays a string.
    const change = { photo_filename_webpath: photo ?? '' };
    // An editor shows it before it is stored, and may have loaded again since the tap.
    const current = this.currentClient();
    // The ids are compared because the header may show another client by now, who must not get
    // this photo.
    if (current instanceof ClientRecord && isSameId(current.id, client.id)) Object.assign(current, change);
    // Runs for unsaved photos too. Only the storage step below depends on `isSaved`.
    const managed = this.changes.show(client, change);
    // When `show` gives back a client, just that one is updated in storage. Otherwise the stored
    // clients are refreshed as a whole.
    if (isSaved) void (managed ? this.clientService.updateInStorage(managed) : this.clientService.refreshStorage());
  }
}
