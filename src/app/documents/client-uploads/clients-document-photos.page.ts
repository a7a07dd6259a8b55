import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { Client } from '#core/models/clients/client';
import { injectManagedClient } from '#core/data/managed-client';
import { rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { ClientFilesService } from '../data/client-files.service';
import { newestFirst } from '../data/documents';
import { DocumentList, DocumentSource } from '../widgets/document-list.widget';

/** The files that a trainer keeps for the managed client, and may share with that client. */
@Component({
  selector: 'app-clients-document-photos',
  imports: [DocumentList, Frame],
  template: `
    <app-frame
      title="Uploads"
      [subTitle]="managed.name()"
      home="/tabs/clients"
      addLabel="Upload file"
      [isAddOff]="!source().files.isInit"
      (add)="list.onUpload()"
    >
      <app-document-list #list [source]="source()" />
    </app-frame>
  `,
})
export class ClientsDocumentPhotosPage {
  private readonly clientFiles = inject(ClientFilesService);
  protected readonly managed = injectManagedClient();

  protected readonly source = computed((): DocumentSource => {
    const client = this.managed.client();
    return {
      files: this.managed.slices().files,
      load: async () => newestFirst(rowsOf(await this.clientFiles.getClientFiles(client.id))),
      target: { action: Client.FILES_REQUEST, clientId: client.id },
      owner: client,
    };
  });
}

export const ClientsDocumentPhotosPageModule: Routes = [{ path: '', component: ClientsDocumentPhotosPage }];
