/*
 * Lets the user write the note of one suspension. The draft starts from the note that the opener
 * passed in, and can read the saved one again from the client's record. Saving requires a note,
 * sends it through the draft and then closes the dialog with true.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectDraft } from '#core/feedback/draft';
import { dataOf } from '#core/state/loaded-state';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Popup } from '#core/ui/layout/popup';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';

@Component({
  selector: 'app-clients-debitsuces-suspension-note-component',
  imports: [Field, IonButton, Popup, TextDirective],
  template: `
    <app-popup title="Suspension note">
      <app-field label="Note" isLabelHidden [isWrong]="marks.wrong().has('note')">
        <textarea rows="3" placeholder="Enter note here" [(text)]="draft.record().note"></textarea>
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class ClientsDebitsuccessSuspensionNoteComponent {
  readonly clientId = input.required<string>();
  /**
   * Must be the id by which `ds_susp_notes` is keyed, which for the suspension rows is the
   * suspension's `ds_id`.
   */
  readonly scheduleId = input.required<string>();
  readonly note = input('');
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly service = inject(PaymentGatewayService);
  protected readonly draft = injectDraft({
    // A function, because inputs are not yet set while the fields of the class are initialised;
    // reading `note` at once would give the empty default.
    first: () => ({ note: this.note() }),
    load: async () => {
      // The whole client record is fetched, since the note is a part of it. Without a record or an
      // entry for this id, the note is empty.
      const { success } = dataOf(await this.service.getClientDebitsuccess(this.clientId()));
      return { note: success?.ds_susp_notes?.[this.scheduleId()] ?? '' };
    },
  });
  /**
   * Because an empty note is refused, an existing note can be replaced here but not cleared.
   */
  protected readonly marks = injectMarks<{ note: string }>([
    { field: 'note', isBroken: ({ note }) => !note, message: 'Please enter a note' },
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.draft.save({
      send: ({ note }) => this.service.saveDebitsuccessSuspensionNote(this.clientId(), this.scheduleId(), note),
      done: 'Suspension note saved',
      changes: ['method', 'holdings'],
      next: () => this.dialog.close(true),
    });
  }
}
