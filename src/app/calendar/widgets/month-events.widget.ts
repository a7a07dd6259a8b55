import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { format } from 'date-fns';
import { DialogService } from '#core/feedback/dialog.service';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Timeslot } from '#core/models/calendar/timeslot';
import { Trainer } from '#core/models/account/trainer';
import { NavParamsService } from '#core/page/nav-params.service';
import { Face } from '#core/ui/layout/face';
import { EventRows } from './event-rows.widget';
import { CalendarMultiTimeslotModalComponent } from '../page/timeslot-choice.dialog';

/** What the list shows: a slice of the store, or a part of one. */
export interface DayState {
  readonly currentDate: Date;
  readonly currentEvents: readonly Event[];
  readonly currentBlockFrames?: readonly Timeslot[];
}

/** The events of the chosen day, and the way to its availability windows. */
@Component({
  selector: 'app-calendar-month-events-component',
  imports: [EventRows, Face, IonButton, IonIcon],
  template: `
    <h2>
      {{ title() }}
      @if (isShowEditTimeslot()) {
        <ion-button fill="clear" aria-label="Edit availability" (click)="onEditTimeSlot()">
          <ion-icon slot="icon-only" name="create-outline" aria-hidden="true" />
        </ion-button>
      }
    </h2>
    @if (state().currentEvents.length) {
      <app-event-rows
        [isOnTop]="true"
        [events]="state().currentEvents"
        [trainers]="trainers()"
        [locations]="locations()"
        [categories]="categories()"
        [isClasses]="isClasses()"
        (getEvents)="getEvents.emit()"
      />
    } @else {
      <app-face
        image="assets/img/upcoming_events_empty.svg"
        [text]="isClasses() ? 'No available classes' : 'No bookings'"
      />
    }
  `,
  styleUrl: './event-list.scss',
})
export class CalendarMonthEventsComponent {
  readonly state = input.required<DayState>();
  readonly trainers = input<readonly Trainer[]>([]);
  readonly locations = input<readonly EventLocation[]>([]);
  readonly categories = input<readonly EventCategory[]>([]);
  readonly isClasses = input(false);
  readonly isShowEditTimeslot = input(false);
  readonly getEvents = output();

  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);
  protected readonly title = computed(() => format(this.state().currentDate, DateTime.FULL_DATE_PIPE));

  protected async onEditTimeSlot(): Promise<void> {
    const { currentBlockFrames: blockFrames = [] } = this.state();
    const inputs = { blockFrames, trainers: this.trainers() };
    const timeslot =
      blockFrames.length === 1 ? blockFrames[0] : await this.dialogs.open(CalendarMultiTimeslotModalComponent, inputs);
    if (!timeslot) return;
    void this.navParams.open('/event', { timeslot });
  }
}
