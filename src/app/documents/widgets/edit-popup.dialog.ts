import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Popup } from '#core/ui/layout/popup';
import { FILE_NAME_RULES } from './file-name-rules';

/** Takes a new name for a document, and closes with it once it is saved. */
@Component({
  selector: 'app-shared-document-edit-popup-component',
  imports: [Field, IonButton, Popup, TextDirective],
  template: `
    <app-popup title="Change file name">
      <app-field label="File name" [isWrong]="marks.wrong().has('name')">
        <textarea rows="3" placeholder="Enter file name" [(text)]="typed"></textarea>
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class SharedDocumentEditPopupComponent {
  /** Without the extension. */
  readonly name = input.required<string>();
  readonly save = input.required<(name: string) => Promise<boolean>>();
  readonly dialog = inject<DialogRef<string>>(DialogRef);

  protected readonly typed = linkedSignal(() => this.name());
  protected readonly marks = injectMarks(FILE_NAME_RULES);

  protected async onSave(): Promise<void> {
    const name = this.typed().trim().replaceAll('\n', ' ');
    if (this.marks.check({ name }) && (await this.save()(name))) this.dialog.close(name);
  }
}
