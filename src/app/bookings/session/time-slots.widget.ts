import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { EventService } from '#calendar/data/event.service';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { listState, rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { RadioRow } from '../flow/radio-row.widget';
import { isSlotDisabled, PaypalBookedInfo, SessionTimeSlot, slotsOf } from './session-rules';

/** The starts that a trainer offers on one day. A tap writes the time into the live `session`. */
@Component({
  selector: 'app-time-slots',
  imports: [Badge, IonButton, List, ListRow, RadioRow, Row],
  template: `
    <app-list
      class="chips"
      emptyText="There are no slots available for this day"
      emptyImage="assets/img/upcoming_events_empty.svg"
      [placeholders]="24"
      [load]="load"
      [query]="query()"
      [show]="isListed"
    >
      <div *appRow="let slot of timeSlots" [class.wide]="slot.is_booked">
        @if (slot.is_booked) {
          <app-list-row [title]="slot.label" [lines]="[slot.session_template_name]">
            <app-badge [tone]="slot.is_cancellation_pending_exist ? 'warning' : 'success'">
              {{ slot.is_cancellation_pending_exist ? 'Cancellation pending' : 'Booked in' }}
            </app-badge>
          </app-list-row>
          @if (slot.is_show || slot.is_cancellation_pending_exist) {
            <ion-button fill="clear" (click)="choose(slot); confirm.emit()">Book another session</ion-button>
          }
        } @else {
          <app-radio-row
            group="session-booking-date-time"
            [label]="slot.label"
            [checked]="slot === chosen()"
            [disabled]="isSlotDisabled(slot, session())"
            (pick)="choose(slot)"
          />
        }
      </div>
    </app-list>
  `,
})
export class TimeSlots {
  readonly session = input.required<SessionBookingRequest>();
  readonly paypalBookedInfo = input<PaypalBookedInfo>();
  readonly confirm = output();

  private readonly eventService = inject(EventService);
  readonly timeSlots = listState<SessionTimeSlot>({
    pageSize: 0,
    timeRefresh: 0,
    keyOf: (slot) => slot.to_between_label,
  });
  protected readonly query = computed(() => {
    const { date, trainer_id, session_type_id } = this.session();
    return { date, trainer_id, session_type_id };
  });

  /** The free time that the session would start at. */
  readonly chosen = computed(() =>
    this.timeSlots.items.find(
      (slot) =>
        slot.to_between_label === this.session().time && !slot.is_booked && !isSlotDisabled(slot, this.session()),
    ),
  );
  protected readonly isSlotDisabled = isSlotDisabled;
  protected readonly isListed = (slot: SessionTimeSlot) => slot.is_booked || !!slot.is_show;
  protected readonly load = async () => {
    const { date, trainer_id, session_type_id } = this.query();
    if (!trainer_id) return [];
    const [slots, events] = await Promise.all([
      this.eventService.getTimeSlotsBooking(date, trainer_id, session_type_id),
      this.eventService.getClientBookingEvent({ from: date, to: date, trainer_ids: [trainer_id] }),
    ]);
    return slotsOf(Object.values(dataOf(slots)), rowsOf(events), { date, trainer_id }, this.paypalBookedInfo());
  };

  protected choose(slot: SessionTimeSlot): void {
    this.session().time = slot.to_between_label;
  }
}
