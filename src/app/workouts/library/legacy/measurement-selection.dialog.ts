/*
 * Shows the names it is given with one marked, and hands the marked name back when OK is pressed.
 * Tapping a row only moves the mark; the caller changes the column after the dialog has closed.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { ListRow } from '#core/ui/display/list-row';
import { Popup } from '#core/ui/layout/popup';

/** Chooses the measurement of a column. */
@Component({
  selector: 'app-exercise-measurement-selection-popup',
  imports: [IonButton, ListRow, Popup],
  template: `
    <app-popup title="Change to">
      @for (name of measurements(); track name) {
        <app-list-row [title]="name" isButton [isChosen]="name === measurement()" (open)="measurement.set(name)" />
      }
      <ion-button foot fill="outline" (click)="dialog.back()">Cancel</ion-button>
      <ion-button foot (click)="dialog.close({ measurement: measurement() })">OK</ion-button>
    </app-popup>
  `,
})
export class ExerciseMeasurementSelectionPopupComponent {
  readonly measurements = input.required<readonly string[]>();
  readonly dialog = inject<DialogRef<{ readonly measurement?: string }>>(DialogRef);

  /**
   * Starts at the first name, and again whenever a new list comes in. An empty list leaves it
   * undefined.
   */
  protected readonly measurement = linkedSignal(() => this.measurements()[0]);
}
