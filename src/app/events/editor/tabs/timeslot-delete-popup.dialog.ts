import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { DialogRef } from '#core/feedback/dialog.service';
import { Popup } from '#core/ui/layout/popup';

/** Asks before a time window of a series is removed: this one alone, or the later ones too. */
@Component({
  selector: 'app-timeslot-delete-popup-component',
  imports: [IonButton, IonToggle, Popup],
  template: `
    <app-popup title="Remove availability">
      <p>Would you like remove this single {{ type() }} time window, or remove all future ones as well?</p>
      <ion-toggle justify="space-between" (ionChange)="isDeleteRecurring.set($event.detail.checked)">
        Also remove future recurring {{ type() }}?
      </ion-toggle>
      <ion-button foot fill="clear" color="medium" (click)="dialog.back()">Back</ion-button>
      <ion-button foot color="danger" (click)="onConfirm()">Delete</ion-button>
    </app-popup>
  `,
  styles: `
    p {
      margin: var(--space-2) 0;
    }
  `,
})
export class TimeslotDeletePopup {
  readonly type = input.required<'Available' | 'Unavailable'>();
  readonly dialog = inject<DialogRef<{ readonly isDeleteRecurring: boolean }>>(DialogRef);
  protected readonly isDeleteRecurring = signal(false);

  protected onConfirm(): void {
    this.dialog.close({ isDeleteRecurring: this.isDeleteRecurring() });
  }
}
