/*
 * Lets the vaccination status of the managed client be switched and their proofs be uploaded,
 * viewed and changed. `source` describes the proofs for `DocumentList`, which does the work on
 * files. The switch shows the new value at once, sends it, and then settles on what the managed
 * client holds. After a successful change `keep` writes the value into that client, so it must run
 * before the switch is read back.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientService } from '#core/data/client.service';
import { VaccineService } from '#core/data/vaccine.service';
import { LoaderService } from '#core/feedback/loader.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { Client } from '#core/models/clients/client';
import { SharedDocument } from '#core/models/clients/shared-document';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import { injectManagedClient } from '#core/data/managed-client';
import { anything } from '#core/models/api-reply';
import { listState, rowsOf } from '#core/state/list-state';
import { StorageService } from '#core/storage/storage.service';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { OwnUserService } from '#session/data/own-user.service';
import { READ_ONLY } from '../data/document-menu';
import { sharedWithAll, toDocuments } from '../data/documents';
import { DocumentList, DocumentSource } from '../widgets/document-list.widget';

/** Whether the managed client is vaccinated, and the proofs. A signed-in client is their own managed client. */
@Component({
  selector: 'app-client-vaccine-verification',
  imports: [Card, DocumentList, Frame, Switch],
  template: `
    <app-frame
      title="Covid-19 Vaccine Verification"
      home="/tabs/clients"
      addLabel="Upload file"
      (add)="list.onUpload()"
    >
      <app-card>
        <app-switch
          [label]="status(true)"
          [checked]="vaccineVerified()"
          (checkedChange)="onVaccineVerifiedChange($event)"
        />
      </app-card>
      <app-document-list #list [source]="source()" (changed)="source().files.markStale()" />
    </app-frame>
  `,
})
export class ClientVaccineVerificationPage {
  private readonly clientService = inject(ClientService);
  private readonly loader = inject(LoaderService);
  private readonly ownUser = inject(OwnUserService);
  private readonly storage = inject(StorageService);
  private readonly vaccineService = inject(VaccineService);
  private readonly managed = injectManagedClient();
  private readonly run = injectRun();

  /**
   * Follows the managed client, yet can be set by hand while a change is on its way.
   */
  protected readonly vaccineVerified = linkedSignal(() => isTrue(this.managed.client().vaccine_verified));

  /**
   * As a computed value it returns the same `files` on each read. A new client id makes a new
   * list, so proofs of two clients do not mix.
   */
  protected readonly source = computed((): DocumentSource => {
    const clientId = this.managed.id();
    return {
      files: listState<SharedDocument>({ pageSize: 0, timeRefresh: 0 }),
      load: async () => {
        const files = rowsOf(await this.loader.hold(() => this.vaccineService.getClientFiles(clientId)));
        // This source has no `owner`, so a rename is saved with the business's documents, and that
        // request includes `is_shared`. Taking the value from `shared_globally` sends back the
        // sharing that the file already had.
        return toDocuments(files).map(sharedWithAll);
      },
      target: { action: VaccineVerificationAction.UPLOAD_FILE, clientId },
      hidden: this.storage.isClientApp() ? READ_ONLY : ['share', 'unshare'],
      staysOpenFor: ['edit', 'remove'],
      opensDownload: true,
    };
  });

  protected status(isVerified: boolean) {
    const name = this.managed.name();
    return isVerified ? html`${name} is vaccine verified` : html`${name} is not vaccine verified`;
  }

  protected async onVaccineVerifiedChange(vaccine_verified: boolean): Promise<void> {
    // Read before the request, because the managed client may be another one by the time the
    // answer arrives.
    const id = this.managed.id();
    this.vaccineVerified.set(vaccine_verified);
    await this.run({
      send: () => this.vaccineService.setClientVerified(id, vaccine_verified),
      // The answer may be the new value, which is false for "off".
      expect: anything,
      done: this.status(vaccine_verified),
      // `void` drops the promise, so nothing here waits for the refresh.
      stale: () => void this.clientService.refreshStorage(),
      then: () => this.keep(id, { vaccine_verified }),
    });
    // Undoes a change that did not go through. If "on" was refused, the client still says "off"
    // and the switch returns to it.
    this.vaccineVerified.set(isTrue(this.managed.client().vaccine_verified));
  }

  private async keep(id: string, change: Pick<Client, 'vaccine_verified'>): Promise<void> {
    const management = this.managed.slices();
    // If another client, or none, is managed by now, the change must not be written to it.
    if (management.currentItem?.id !== id) return;
    // Puts a new `Client` in place instead of altering the current one, so the state receives a
    // different object.
    management.currentItem = Object.assign(new Client(management.currentItem), change);
    // The next visit builds the managed client from the signed-in user again.
    if (this.storage.isClientApp()) await this.ownUser.saved(change);
  }
}

export const ClientVaccineVerificationModule: Routes = [{ path: '', component: ClientVaccineVerificationPage }];
