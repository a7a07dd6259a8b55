import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { formatDay, toDay } from '#core/format/day';
import { Trainer } from '#core/models/account/trainer';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { ListState, LoadPage } from '#core/state/list-state';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { bookingClassNumber } from './booking-class-number';
import { EventItemComponent } from './event-item.widget';
import { EventSkeletonListComponent } from './event-skeleton-list.widget';

/**
 * A paged list of events under the headings of their days. Within a day they stand as `load` gave them. A button for
 * the empty state carries `empty`.
 */
@Component({
  selector: 'app-events-by-day',
  imports: [EventItemComponent, EventSkeletonListComponent, List, Row],
  template: `
    <app-list
      moreText="Loading more events..."
      [step]="step()"
      [load]="load()"
      [query]="query()"
      [emptyText]="emptyText()"
      [emptyImage]="emptyImage()"
      [groupBy]="dayOf"
      [groupTitle]="titleOf"
      [groupOrder]="dayOrder()"
    >
      <app-event-item-component
        *appRow="let event of slice()"
        [event]="event"
        [trainers]="trainers()"
        [locations]="locations()"
        [categories]="categories()"
        [isCalendarEvent]="isCalendarEvent()"
        [isClasses]="isClasses()"
        [showBookingStatus]="showBookingStatus()"
        [isHideSessionCost]="isHideSessionCost()"
        [numOfClassBookings]="bookingsByDay().get(dayOf(event)) ?? 0"
        (refresh)="changed.emit()"
      />
      <app-event-skeleton-list-component loading />
      <ng-content select="[empty]" ngProjectAs="[empty]" />
    </app-list>
  `,
})
export class EventsByDay {
  readonly slice = input.required<ListState<Event>>();
  readonly load = input.required<LoadPage<Event>>();
  /** The filters that `load` sends: when they change, the list starts anew. */
  readonly query = input<unknown>(null);
  readonly emptyText = input.required<string>();
  readonly emptyImage = input('assets/img/upcoming_events_empty.svg');
  /** How many more rows are rendered at a time. */
  readonly step = input(30);
  readonly isNewestDayFirst = input(false, { transform: booleanAttribute });

  // Handed on to every row.
  readonly trainers = input<readonly Trainer[]>([]);
  readonly locations = input<readonly EventLocation[]>([]);
  readonly categories = input<readonly EventCategory[]>([]);
  readonly isCalendarEvent = input(false, { transform: booleanAttribute });
  readonly isClasses = input(false, { transform: booleanAttribute });
  readonly showBookingStatus = input(false, { transform: booleanAttribute });
  readonly isHideSessionCost = input(false, { transform: booleanAttribute });

  /** A client joined or left a waiting list, or cancelled. This list reloads by itself. */
  readonly changed = output();

  protected readonly dayOf = ({ date }: Event) => toDay(date);
  protected readonly titleOf = (day: string) => formatDay(day, DateTime.FULL_DATE_PIPE);
  protected readonly dayOrder = computed(() => {
    const direction = this.isNewestDayFirst() ? -1 : 1;
    return (a: string, b: string) => direction * a.localeCompare(b);
  });
  protected readonly bookingsByDay = computed(() => {
    const days = Map.groupBy(this.isClasses() ? this.slice().items : [], this.dayOf);
    return new Map([...days].map(([day, events]) => [day, bookingClassNumber(events)]));
  });
}
