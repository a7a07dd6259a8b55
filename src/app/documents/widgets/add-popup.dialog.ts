/*
 * Asks for the name of a picked file, uploads the file under it and closes with true.
 * `SharedDocumentService` opens this dialog with the file and its target. A name that breaks the
 * rules stops the save before anything is sent, and a refused upload leaves the dialog open.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Popup } from '#core/ui/layout/popup';
import { DocumentRequestsService } from '../data/document-requests.service';
import { PickedFile, uploadDeed, UploadTarget } from '../data/documents';
import { FILE_NAME_RULES } from './file-name-rules';

/** Names a picked file and uploads it. Closes with true once it is stored. */
@Component({
  selector: 'app-shared-document-add-popup-component',
  imports: [Field, IonButton, Popup, TextDirective],
  template: `
    <app-popup title="Upload File">
      <app-field label="File name" [isWrong]="marks.wrong().has('name')">
        <input placeholder="Enter file name" [(text)]="name" />
      </app-field>
      <app-field label="File size">{{ file().size }}</app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class SharedDocumentAddPopupComponent {
  readonly file = input.required<PickedFile>();
  readonly target = input.required<UploadTarget>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  /**
   * Begins with the offered name and takes the user's typing. A new `file` would reset it.
   */
  protected readonly name = linkedSignal(() => this.file().filename);
  protected readonly marks = injectMarks(FILE_NAME_RULES);
  private readonly requests = inject(DocumentRequestsService);
  private readonly run = injectRun();

  protected async onSave(): Promise<void> {
    if (!this.marks.check({ name: this.name() })) return;
    // The deed is built from the action, client, size and time of change. Typing another name
    // therefore still gives the same deed.
    await this.run({
      once: uploadDeed([this.file()], this.target()),
      // Replaces only the name; content and extension stay those of the picked file.
      send: () => this.requests.uploadFile({ ...this.file(), filename: this.name() }, this.target()),
      done: 'File uploaded successfully',
      // The server's own message is preferred, with a general one if it gave none.
      refused: (error) => error || 'Upload field failed',
      next: () => this.dialog.close(true),
    });
  }
}
