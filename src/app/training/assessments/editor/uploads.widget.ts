/*
 * Lists the files of an assessment and takes new ones, in two ways that depend on whether the
 * assessment has an id. With an id, uploading is left to the document list, which loads through
 * `getFiles`. Without one, a picked file joins `filesForUpload`, which the parent shares, and is
 * shown in a card of its own. The document list is hidden only while there is no id and files are
 * waiting.
 */
import { Component, computed, inject, input, model, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { uploadName } from '#core/data/file-names';
import { SharedDocument } from '#core/models/clients/shared-document';
import { Assessment } from '#core/models/training/assessment';
import { listState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { Card } from '#core/ui/layout/card';
import { DocumentOwner } from '#documents/data/document-menu';
import { ALLOWED_FILES, PickedFile, toDocuments } from '#documents/data/documents';
import { SharedDocumentService } from '#documents/data/shared-document.service';
import { DocumentList, DocumentSource } from '#documents/widgets/document-list.widget';
import { DocumentRow } from '#documents/widgets/document-row.widget';
import { AssessmentService } from '../assessment.service';

/** The files of an assessment. Those picked before it has an id wait, and the page uploads them when it saves. */
@Component({
  selector: 'app-assessment-uploads-component',
  imports: [Card, DocumentList, DocumentRow, IonIcon],
  template: `
    @if (filesForUpload().length) {
      <app-card heading="Uploaded when you save" [note]="ALLOWED_FILES">
        @for (file of filesForUpload(); track file) {
          <app-document-row [file]="shown(file)">
            <button type="button" class="icon-button" aria-label="Remove file" (click)="removePending(file)">
              <ion-icon name="close-outline" aria-hidden="true" />
            </button>
          </app-document-row>
        }
      </app-card>
    }
    @if (id() || !filesForUpload().length) {
      <app-document-list [source]="source()" />
    }
  `,
})
export class AssessmentUploadsComponent {
  readonly assessment = input.required<Assessment>();
  readonly client = input.required<DocumentOwner>();
  /**
   * Replaced with a new array on each change and not altered in place, so that the parent's
   * binding is notified.
   */
  readonly filesForUpload = model.required<readonly PickedFile[]>();

  private readonly assessmentService = inject(AssessmentService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  private readonly sharedDocumentService = inject(SharedDocumentService);
  /**
   * Undefined while the template leaves the document list out, hence the optional call in
   * `onUpload`.
   */
  private readonly list = viewChild(DocumentList);
  /**
   * Held here and not in the list widget, so that `markStale` works even while that widget is not
   * rendered.
   */
  private readonly files = listState<SharedDocument>({ pageSize: 0 });

  protected readonly ALLOWED_FILES = ALLOWED_FILES;
  /**
   * An empty string stands for an assessment that is not stored yet; the template and the methods
   * test for that.
   */
  protected readonly id = computed(() => this.assessment().id ?? '');
  /**
   * Computed, so that a new id or client gives the list a new source with the matching upload
   * target.
   */
  protected readonly source = computed((): DocumentSource => ({
    files: this.files,
    load: () => this.getFiles(),
    target: { action: Assessment.UPLOAD_FILE_ASSESSMENT, clientId: this.client().id, assessmentId: this.id() },
    owner: this.client(),
    hidden: this.isClientApp ? ['unshare', 'remove'] : [],
  }));

  async onUpload(): Promise<void> {
    if (this.id()) return this.list()?.onUpload();
    const file = await this.sharedDocumentService.upload();
    // When the picker gives no file, the pending ones stay as they are.
    if (file) this.filesForUpload.update((files) => [...files, file]);
  }

  markStale(): void {
    this.files.markStale();
  }

  /**
   * Gives a picked file the fields that a document row shows, with the size taken from the content
   * itself.
   */
  protected readonly shown = ({ filename, extention, content }: PickedFile) => ({
    public_filename: uploadName(filename, extention),
    extension: extention,
    filesize: content.size,
  });

  protected removePending(file: PickedFile): void {
    // Compares by reference, so that of two entries with the same name only the clicked one goes.
    this.filesForUpload.update((files) => files.filter((other) => other !== file));
  }

  private async getFiles(): Promise<readonly SharedDocument[]> {
    // Without an id there is nothing to ask the server for, so the list is simply empty.
    if (!this.id()) return [];
    const { files } = dataOf(await this.assessmentService.getById(this.id()));
    // A file without a `web_date` takes its upload date instead.
    return toDocuments(files).map((file) => file.with({ web_date: file.web_date || file.uploaded_date }));
  }
}
