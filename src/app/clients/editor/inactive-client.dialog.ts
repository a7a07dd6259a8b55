/*
 * Asks whether a client becomes inactive now or on a later day, and only reports the answer;
 * changing the status is up to the caller. The switch decides which answer is given: off means
 * now, on means the day in the date control. Both buttons close the dialog with an object, so the
 * caller tells the three outcomes apart by its `data`.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addDays } from 'date-fns';
import { DialogRef } from '#core/feedback/dialog.service';
import { businessNow } from '#core/format/business-time';
import { formatDate } from '#core/format/dates';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { Popup } from '#core/ui/layout/popup';

/** Warns of what making a client inactive does, and asks when. `data` is "cancel", null for now, or a day. */
@Component({
  selector: 'app-inactive-client',
  imports: [DateControlComponent, Field, IonButton, Popup, Switch],
  template: `
    <app-popup title="Set client inactive">
      <div class="notify notify-danger">
        <b>The following will happen if you proceed:</b>
        <ul>
          <li>
            Any amounts still 'due' or 'in credit' related to the member will be hidden, unless you move them back to
            'Active' status.
          </li>
          <li>
            If the member has active recurring payment schedules, or active memberships, these will be immediately
            cancelled.
          </li>
          <li>
            If the member has future Schedule bookings, the member will be removed from these bookings and this is
            irreversible.
          </li>
        </ul>
      </div>
      <app-switch label="Set to Inactive at a future date (optional)" [(checked)]="setInactiveDate" />
      <app-field label="Inactive from" isLabelHidden>
        <app-date-control
          messageMindate="Inactive schedule date should be in the future"
          [minDate]="minDate"
          [disabled]="!setInactiveDate()"
          [(model)]="date_former"
        />
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.close({ data: 'cancel' })">Close</ion-button>
      <ion-button foot color="danger" [disabled]="setInactiveDate() && !date_former()" (click)="dismissModal()">
        {{ setInactiveDate() ? 'Schedule client to Inactive' : 'Set inactive now' }}
      </ion-button>
    </app-popup>
  `,
  styles: `
    .notify {
      margin: 0;
    }

    ul {
      margin: var(--space-1) 0 0;
      padding-inline-start: var(--space-4);
    }
  `,
})
export class InactiveClientComponent {
  /**
   * Cancelling arrives as a string, just as a day does, so a caller has to test for "cancel"
   * before it treats `data` as a date.
   */
  readonly dialog = inject<DialogRef<{ readonly data: string | null }>>(DialogRef);

  /**
   * The day after `businessNow()`: if that falls on the 9th, the earliest choice is the 10th. It
   * is worked out once, when the dialog is created.
   */
  protected readonly minDate = formatDate(addDays(businessNow(), 1));
  /**
   * Starts with the earliest allowed day, so the button for scheduling can be used as soon as the
   * switch is on. Emptying the date disables that button while the switch is on.
   */
  protected readonly date_former = signal(this.minDate);
  protected readonly setInactiveDate = signal(false);

  protected dismissModal(): void {
    // The switch is asked and not the date, because `date_former` holds a day from the start, even
    // while its control is disabled. With the switch off that day is ignored and null is given.
    this.dialog.close({ data: this.setInactiveDate() ? this.date_former() : null });
  }
}
