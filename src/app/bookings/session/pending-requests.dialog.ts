import { Component, inject } from '@angular/core';
import { EventService } from '#calendar/data/event.service';
import { EventItemComponent } from '#calendar/widgets/event-item.widget';
import { EventSkeletonListComponent } from '#calendar/widgets/event-skeleton-list.widget';
import { DialogRef } from '#core/feedback/dialog.service';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { formatDay, toDay } from '#core/format/day';
import { Event } from '#core/models/calendar/event';
import { rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { injectRowLists } from '../flow/row-lists';

/**
 * The client's session requests, as events. The server gives their duration in minutes. They have no attendees, or the
 * row would say "Booked in" and offer to cancel the session that has the request's id.
 */
export function injectPendingRequests() {
  const eventService = inject(EventService);
  return {
    list: inject(StateService).dashboardState.sessionRequests,
    load: async () =>
      rowsOf(await eventService.getSessionPendingRequest()).map(
        (request) =>
          new Event({ ...request, duration: Number(request['duration']) * 60, event_clients: [], is_booked: false }),
      ),
  };
}

/** The session requests that wait for the trainer. */
@Component({
  selector: 'app-booking-pending-request',
  imports: [EventItemComponent, EventSkeletonListComponent, Frame, List, Row],
  template: `
    <app-frame title="Pending Requests">
      <app-list emptyText="No pending requests" [load]="requests.load" [groupBy]="dayOf" [groupTitle]="titleOf">
        <app-event-item-component
          *appRow="let request of requests.list"
          showBookingStatus
          isSessionRequest
          [event]="request"
          [trainers]="rows.lists().trainers"
          [locations]="rows.lists().locations"
          (click)="dialog.close()"
        />
        <app-event-skeleton-list-component loading />
      </app-list>
    </app-frame>
  `,
})
export class BookingPendingRequestComponent {
  readonly dialog = inject(DialogRef);
  protected readonly requests = injectPendingRequests();
  protected readonly rows = injectRowLists();
  protected readonly dayOf = ({ date }: Event) => toDay(date);
  protected readonly titleOf = (day: string) => formatDay(day, DateTime.FULL_DATE_PIPE);
}
