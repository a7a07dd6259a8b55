import { Component, computed, input, viewChild } from '@angular/core';
import { Stale } from '#core/ui/lists/stale.directive';
import { CalendarFeed } from './calendar-feed';
import { dayKey, daysOf, period, Weekday } from '../data/periods';
import { ReferenceLists } from '../data/reference-lists';
import { WeekDays } from '../widgets/week-days.widget';
import { CalendarWeekEventsComponent } from '../widgets/week-events.widget';

/** One week: its days, and what happens on them. */
@Component({
  selector: 'app-week-view',
  imports: [CalendarWeekEventsComponent, Stale, WeekDays],
  template: `
    <app-week-days [date]="date()" [weekStart]="weekStart()" (dayClick)="onWeekHeaderClick($event)" />
    <app-calendar-week-events-component
      [appStale]="feed().isStale()"
      [state]="week()"
      [trainers]="lists().trainers"
      [locations]="lists().locations"
      [categories]="lists().categories"
    />
  `,
  styles: `
    :host {
      --above-list: var(--week-days);
      display: block;
    }
  `,
})
export class WeekView {
  readonly date = input.required<Date>();
  readonly weekStart = input.required<Weekday>();
  readonly feed = input.required<CalendarFeed>();
  readonly lists = input.required<ReferenceLists>();

  private readonly list = viewChild.required(CalendarWeekEventsComponent);
  protected readonly week = computed(() => {
    const { events, isKnown } = this.feed();
    const shown = period('week', this.date(), this.weekStart());
    const days = daysOf(shown).flatMap((date) => {
      const found = events().get(dayKey(date));
      return found ? [[dayKey(date), found] as const] : [];
    });
    return { weeKEventsGroupDate: Object.fromEntries(days), isWeekInit: isKnown(shown) };
  });

  protected onWeekHeaderClick(day: Date): void {
    this.list().onScrollToDate(day);
  }
}
