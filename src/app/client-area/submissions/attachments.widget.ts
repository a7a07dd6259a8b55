import { Component, computed, inject, input, viewChild } from '@angular/core';
import { SharedDocument } from '#core/models/clients/shared-document';
import { listState, rowsOf } from '#core/state/list-state';
import { ClientFilesService } from '#documents/data/client-files.service';
import { newestFirst, sharedWithAll } from '#documents/data/documents';
import { DocumentList, DocumentSource } from '#documents/widgets/document-list.widget';

/** A client's waivers and questionnaires that came as files. */
@Component({
  selector: 'app-client-form-attachments-component',
  imports: [DocumentList],
  template: `<app-document-list
    [source]="source()"
    emptyText="No files uploaded"
    emptyImage="assets/img/client_invoices_empty.svg"
  />`,
})
export class ClientFormAttachmentsComponent {
  readonly clientId = input.required<string>();

  private readonly clientFiles = inject(ClientFilesService);
  private readonly list = viewChild.required(DocumentList);

  readonly files = listState<SharedDocument>({ pageSize: 0 });
  protected readonly source = computed((): DocumentSource => ({
    files: this.files,
    load: async () =>
      newestFirst(rowsOf(await this.clientFiles.getQuestionnairesFiles(this.clientId()))).map(sharedWithAll),
    target: { action: 'waivers_questionnaires_files', clientId: this.clientId() },
    hidden: ['share', 'unshare'],
    removeLabel: 'Delete',
  }));

  readonly onUpload = () => this.list().onUpload();
}
