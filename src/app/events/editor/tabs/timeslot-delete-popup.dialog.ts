/*
 * Asks for confirmation and reports the answer through the dialog; the removal itself is left to
 * whoever opened it. Delete closes with the state of the switch, while Back goes through the
 * dialog's own way back and passes no choice.
 */
import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Popup } from '#core/ui/layout/popup';
import { Switch } from '#core/ui/form/switch';

/** Asks before a time window of a series is removed: this one alone, or the later ones too. */
@Component({
  selector: 'app-timeslot-delete-popup-component',
  imports: [IonButton, Popup, Switch],
  template: `
    <app-popup title="Remove availability">
      <p>Would you like remove this single {{ type() }} time window, or remove all future ones as well?</p>
      <app-switch [(checked)]="isDeleteRecurring">Also remove future recurring {{ type() }}?</app-switch>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot color="danger" (click)="onConfirm()">Delete</ion-button>
    </app-popup>
  `,
})
export class TimeslotDeletePopup {
  readonly type = input.required<'Available' | 'Unavailable'>();
  readonly dialog = inject<DialogRef<{ readonly isDeleteRecurring: boolean }>>(DialogRef);
  /**
   * Starts off, so confirming without touching the switch asks for the single window only.
   */
  protected readonly isDeleteRecurring = signal(false);

  protected onConfirm(): void {
    // The flag is wrapped in an object, so the result is truthy even when the switch is off.
    this.dialog.close({ isDeleteRecurring: this.isDeleteRecurring() });
  }
}
