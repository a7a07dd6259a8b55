import { Component, computed, input, output } from '@angular/core';
import { Stale } from '#core/ui/lists/stale.directive';
import { CalendarFeed } from './calendar-feed';
import { EventSkeletonListComponent } from '../widgets/event-skeleton-list.widget';
import { CalendarMonthEventsComponent } from '../widgets/month-events.widget';
import { MonthGrid } from '../widgets/month-grid.widget';
import { dayKey, period, Weekday } from '../data/periods';
import { MonthWindows } from './month-windows';
import { ReferenceLists } from '../data/reference-lists';

/** One month, with the events of the chosen day. */
@Component({
  selector: 'app-month-view',
  imports: [CalendarMonthEventsComponent, EventSkeletonListComponent, MonthGrid, Stale],
  template: `
    <app-month-grid
      [date]="date()"
      [weekStart]="weekStart()"
      [events]="feed().events()"
      [windows]="windows().byDay()"
      (dayClick)="dayClick.emit($event)"
    />
    @if (isKnown()) {
      <app-calendar-month-events-component
        [appStale]="feed().isStale()"
        [state]="day()"
        [trainers]="lists().trainers"
        [locations]="lists().locations"
        [categories]="lists().categories"
        [isShowEditTimeslot]="day().currentBlockFrames.length > 0"
      />
    } @else {
      <app-event-skeleton-list-component />
    }
  `,
})
export class MonthView {
  readonly date = input.required<Date>();
  readonly weekStart = input.required<Weekday>();
  readonly feed = input.required<CalendarFeed>();
  readonly windows = input.required<MonthWindows>();
  readonly lists = input.required<ReferenceLists>();
  readonly dayClick = output<Date>();

  protected readonly isKnown = computed(() => this.feed().isKnown(period('day', this.date(), this.weekStart())));
  protected readonly day = computed(() => {
    const key = dayKey(this.date());
    return {
      currentDate: this.date(),
      currentEvents: this.feed().events().get(key) ?? [],
      currentBlockFrames: this.windows().byDay().get(key) ?? [],
    };
  });
}
