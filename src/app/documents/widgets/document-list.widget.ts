/*
 * Shows the documents of one `DocumentSource` and leads uploads and menu choices to
 * `SharedDocumentService`. The source brings the list state, the loader, the upload target and the
 * menu options together, so one widget serves different pages. Changes from the menu are applied
 * to the list state directly, while an upload marks it stale.
 */
import { Component, inject, input, output } from '@angular/core';
import { SharedDocument } from '#core/models/clients/shared-document';
import { ListState, LoadPage } from '#core/state/list-state';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { DocumentMenu } from '../data/document-menu';
import { ALLOWED_FILES, UploadTarget } from '../data/documents';
import { SharedDocumentService } from '../data/shared-document.service';
import { DocumentRow } from './document-row.widget';

/** What sets one list of documents apart: where it comes from, where uploads go, what its menu offers. */
export interface DocumentSource extends DocumentMenu {
  readonly files: ListState<SharedDocument>;
  readonly load: LoadPage<SharedDocument>;
  readonly target: UploadTarget;
}

/** A list of documents with their menu. The page's add button calls `onUpload`. */
@Component({
  selector: 'app-document-list',
  imports: [DocumentRow, List, Row],
  template: `
    @let files = source().files;
    @if (files.items.length || !(files.isInit || files.isFailed)) {
      <p class="note">{{ allowedFiles }}</p>
    }
    <app-list [load]="source().load" [emptyText]="emptyText()" [emptyImage]="emptyImage()" [placeholders]="8">
      <app-document-row
        *appRow="let file of files"
        [file]="file"
        [isShared]="file.is_shared"
        hasMenu
        (menu)="onClick(file)"
      />
    </app-list>
  `,
})
export class DocumentList {
  readonly source = input.required<DocumentSource>();
  readonly emptyText = input('No uploaded documents');
  readonly emptyImage = input('assets/img/client_assessment_history_empty.svg');
  /** A document was shared, renamed or removed. The list shows it already. */
  readonly changed = output();

  protected readonly allowedFiles = ALLOWED_FILES;
  private readonly sharedDocumentService = inject(SharedDocumentService);

  async onUpload(): Promise<void> {
    // Taken before the dialogs open, so the upload and the refresh concern the same source even if
    // the input changes meanwhile.
    const { files, target } = this.source();
    const file = await this.sharedDocumentService.upload();
    // Only a finished upload marks the list stale. Giving up in the picker or the dialog leaves it
    // alone.
    if (file && (await this.sharedDocumentService.openAddPopup(file, target))) files.markStale();
  }

  protected onClick(file: SharedDocument): Promise<void> {
    const source = this.source();
    return this.sharedDocumentService.openActions(file, source, (saved) => {
      // A saved document replaces the row with the same id, and null, which stands for a removal,
      // takes the row out.
      if (saved) source.files.change(file.id, () => saved);
      else source.files.remove(file.id);
      // Comes after the list was updated, so a listener finds the new state.
      this.changed.emit();
    });
  }
}
