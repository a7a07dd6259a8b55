import { Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { findById } from '#core/base/records-by-id';
import { DialogRef } from '#core/feedback/dialog.service';
import { Timeslot } from '#core/models/calendar/timeslot';
import { Trainer } from '#core/models/account/trainer';
import { Frame } from '#core/ui/layout/frame';
import { PlainPipe } from '#core/ui/display/name.pipe';

/** Which of the day's availability windows is meant. */
@Component({
  selector: 'app-calendar-multi-timeslot-modal-component',
  imports: [Frame, IonItem, IonLabel, IonList, PlainPipe],
  template: `
    <app-frame title="Select time slot">
      <p class="notify">Please select one of time slots below and continue working</p>
      <ion-list class="card">
        @for (row of rows(); track row.timeslot.id) {
          <ion-item button (click)="dialog.close(row.timeslot)">
            <ion-label class="ion-text-wrap">
              {{ row.title | plain }}
              <p>{{ row.subTitle | plain }}</p>
            </ion-label>
          </ion-item>
        }
      </ion-list>
    </app-frame>
  `,
})
export class CalendarMultiTimeslotModalComponent {
  readonly blockFrames = input.required<readonly Timeslot[]>();
  readonly trainers = input<readonly Trainer[]>([]);
  readonly dialog = inject<DialogRef<Timeslot>>(DialogRef);

  protected readonly rows = computed(() =>
    this.blockFrames().map((timeslot) => ({
      timeslot,
      title: timeslotTitle(timeslot),
      subTitle: `Trainer: ${trainerName(timeslot, this.trainers())}`,
    })),
  );
}

export function timeslotTitle(timeslot: Timeslot): string {
  const { is_blocked, wholeday, format_from, format_to, block_description } = timeslot;
  const time = wholeday ? 'whole day' : `${format_from} - ${format_to}`;
  const parts = [is_blocked ? 'Unavailable' : 'Available', time, block_description && `, ${block_description}`];
  return parts.filter(Boolean).join(' ');
}

function trainerName({ trainer_id }: Timeslot, trainers: readonly Trainer[]): string {
  return trainer_id ? (findById(trainers, trainer_id)?.fullName ?? '') : Trainer.NO_ASSIGNED_TRAINER.sign;
}
