import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Field } from '#core/ui/form/field';
import { Popup } from '#core/ui/layout/popup';

const TEXTS = {
  cancel: { title: 'Cancel Booking', label: 'Leave a comment (optional)', action: 'Cancel Session' },
  request: { title: 'Request cancellation', label: 'Enter your reason to cancel', action: 'Submit' },
};

/** Asks a client for a comment or a reason when a session is cancelled, or its cancellation requested. */
@Component({
  selector: 'app-event-session-booked-cancel-component',
  imports: [Field, IonButton, Popup],
  template: `
    @let texts = TEXTS[isDirect() ? 'cancel' : 'request'];
    <app-popup [title]="texts.title">
      <app-field [label]="texts.label"><input #comment type="text" /></app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot [color]="isDirect() ? 'danger' : 'primary'" (click)="dialog.close({ comment: comment.value })">{{
        texts.action
      }}</ion-button>
    </app-popup>
  `,
})
export class EventSessionBookedCancelComponent {
  /** The business lets clients cancel by themselves. */
  readonly isDirect = input(false);
  readonly dialog = inject<DialogRef<{ readonly comment: string }>>(DialogRef);
  protected readonly TEXTS = TEXTS;
}
