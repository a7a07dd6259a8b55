import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { isTrue } from '#core/format/checks';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Switch } from '#core/ui/form/switch';
import { Popup } from '#core/ui/layout/popup';

/** Confirms the change of a client's copy of a plan. */
@Component({
  selector: 'app-update-recurring-workout',
  imports: [IonButton, PlainPipe, Popup, Switch],
  template: `
    <app-popup title="Update confirmation">
      <p>
        Are you sure you want to update this workout from {{ client()?.first | plain }} {{ client()?.last | plain }}?
      </p>
      @if (isSeries()) {
        <app-switch
          label="Also update the related future recurring workout plan assignments"
          [(checked)]="isRecurring"
        />
      }
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot (click)="dialog.close({ isRecurring: isRecurring() })">Update</ion-button>
    </app-popup>
  `,
})
export class UpdateRecurringWorkoutComponent {
  readonly workout = input.required<Workout>();
  readonly client = input<Pick<Client, 'first' | 'last'>>();
  readonly dialog = inject<DialogRef<{ readonly isRecurring: boolean }>>(DialogRef);

  protected readonly isRecurring = signal(false);
  protected readonly isSeries = computed(() => isTrue(this.workout().is_recurring) && !!this.workout().assigned_date);
}
