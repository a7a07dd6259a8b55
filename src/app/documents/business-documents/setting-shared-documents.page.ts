import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { SharedDocument } from '#core/models/clients/shared-document';
import { rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { DocumentRequestsService } from '../data/document-requests.service';
import { newestFirst, sharedWithAll } from '../data/documents';
import { DocumentList, DocumentSource } from '../widgets/document-list.widget';

/** The business's own documents, each shared with all clients or with none. */
@Component({
  selector: 'app-setting-shared-documents',
  imports: [DocumentList, Frame],
  template: `
    <app-frame title="Shared Items" home="/setting-menu" addLabel="Upload file" (add)="list.onUpload()">
      <app-document-list #list [source]="source" emptyText="No shared items" />
    </app-frame>
  `,
})
export class SettingSharedDocumentsPage {
  private readonly requests = inject(DocumentRequestsService);

  protected readonly source: DocumentSource = {
    files: inject(StateService).profileState.sharedDoc,
    load: async () => newestFirst(rowsOf(await this.requests.getAll())).map(sharedWithAll),
    target: { action: SharedDocument.API_REQUEST },
    opensDownload: true,
    staysOpenFor: ['remove'],
  };
}

export const SettingSharedDocumentsPageModule: Routes = [{ path: '', component: SettingSharedDocumentsPage }];
