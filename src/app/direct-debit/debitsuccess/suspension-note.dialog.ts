import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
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
        <textarea rows="3" placeholder="Enter note here" [(text)]="text"></textarea>
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class ClientsDebitsuccessSuspensionNoteComponent {
  readonly clientId = input.required<string>();
  readonly scheduleId = input.required<string>();
  readonly note = input('');
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly service = inject(PaymentGatewayService);
  private readonly run = injectRun();
  protected readonly text = linkedSignal(this.note);
  protected readonly marks = injectMarks<{ note: string }>([
    { field: 'note', isBroken: ({ note }) => !note, message: 'Please enter a note' },
  ]);

  protected onSave(): void {
    if (!this.marks.check(() => ({ note: this.text() }))) return;
    void this.run({
      send: () => this.service.saveDebitsuccessSuspensionNote(this.clientId(), this.scheduleId(), this.text()),
      done: 'Suspension note saved',
      changes: ['method', 'holdings'],
      next: () => this.dialog.close(true),
    });
  }
}
