import { Component, computed, effect, inject, input, untracked, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { format, max } from 'date-fns';
import { EventService } from '#calendar/data/event.service';
import { dayKey, daysOf, period, Weekday } from '#calendar/data/periods';
import { EventSkeletonListComponent } from '#calendar/widgets/event-skeleton-list.widget';
import { CalendarMonthEventsComponent } from '#calendar/widgets/month-events.widget';
import { MonthGrid } from '#calendar/widgets/month-grid.widget';
import { WeekDays } from '#calendar/widgets/week-days.widget';
import { CalendarWeekEventsComponent } from '#calendar/widgets/week-events.widget';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Trainer } from '#core/models/account/trainer';
import { EventLocation } from '#core/models/calendar/event-location';
import { rowsOf } from '#core/state/list-state';
import { AvailableClassesState } from '#core/state/slices/bookings';
import { Face } from '#core/ui/layout/face';
import { keepFresh } from '#core/page/keep-fresh';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { Stale } from '#core/ui/lists/stale.directive';
import { UserService } from '#session/data/user.service';

/** The classes on offer in a week or a month. */
@Component({
  selector: 'app-classes-calendar',
  imports: [
    CalendarMonthEventsComponent,
    CalendarWeekEventsComponent,
    EventSkeletonListComponent,
    Face,
    IonButton,
    MonthGrid,
    ReloadFailed,
    Stale,
    WeekDays,
  ],
  template: `
    @if (mode() === 'month') {
      <app-month-grid
        [date]="date()"
        [weekStart]="weekStart()"
        [events]="byDay()"
        (dayClick)="slice().currentDate = $event"
      />
    } @else {
      <app-week-days [date]="date()" [weekStart]="weekStart()" (dayClick)="weekList()?.onScrollToDate($event)" />
    }
    @if (classes().isInit && classes().isReloadFailed) {
      <app-reload-failed [text]="classes().failure" (again)="reload()" />
    }
    @if (!classes().isInit) {
      @if (classes().isFailed) {
        <app-face image="assets/img/list_failed.svg" [text]="classes().failure">
          <ion-button fill="outline" (click)="reload()">Try again</ion-button>
        </app-face>
      } @else {
        <app-event-skeleton-list-component />
      }
    } @else if (mode() === 'month') {
      <app-calendar-month-events-component
        [appStale]="classes().isStale"
        [isClasses]="true"
        [state]="day()"
        [trainers]="trainers()"
        [locations]="locations()"
        (getEvents)="reload(true)"
      />
    } @else {
      <app-calendar-week-events-component
        [appStale]="classes().isStale"
        [isClasses]="true"
        [state]="week()"
        [trainers]="trainers()"
        [locations]="locations()"
        (getEvents)="reload(true)"
      />
    }
  `,
  styles: `
    :host {
      --above-list: var(--week-days);
      display: block;
    }
  `,
})
export class ClassesCalendar {
  readonly slice = input.required<AvailableClassesState>();
  readonly mode = input.required<'week' | 'month'>();
  readonly weekStart = input.required<Weekday>();
  readonly trainerIds = input.required<readonly string[]>();
  readonly trainers = input.required<readonly Trainer[]>();
  readonly locations = input.required<readonly EventLocation[]>();

  private readonly eventService = inject(EventService);
  private readonly userService = inject(UserService);
  protected readonly weekList = viewChild(CalendarWeekEventsComponent);

  protected readonly date = computed(() => this.slice().currentDate);
  protected readonly classes = computed(() => this.slice().calendar);
  private readonly shown = computed(() => period(this.mode(), this.date(), this.weekStart()));
  protected readonly byDay = computed(() => Map.groupBy(this.classes().items, ({ date }) => toDay(date)));
  protected readonly day = computed(() => ({
    currentDate: this.date(),
    currentEvents: this.byDay().get(dayKey(this.date())) ?? [],
  }));
  protected readonly week = computed(() => {
    const days = daysOf(this.shown()).map(dayKey);
    const groups = [...this.byDay()].filter(([day]) => days.includes(day));
    return { weeKEventsGroupDate: Object.fromEntries(groups), isWeekInit: true };
  });

  protected readonly reload = (isForced = false) =>
    this.classes().load(async () => {
      if (isForced) await this.userService.refreshClientSettings();
      const { start, end } = this.slice().period ?? this.shown();
      const range = { from: format(max([start, businessNow()]), DATE_TIME_PATTERN), to: dayKey(end) };
      return rowsOf(await this.eventService.getClientAvailableClasses({ ...range, trainer_ids: this.trainerIds() }));
    });

  constructor() {
    effect(() => {
      const slice = this.slice();
      const shown = this.shown();
      const trainerIds = this.trainerIds();
      untracked(() => {
        // A week inside the loaded month needs no request of its own.
        const { period: held } = slice;
        if (!held || shown.start < held.start || shown.end > held.end) slice.period = shown;
        slice.calendar.setQuery([slice.period, trainerIds]);
      });
    });
    keepFresh(this.classes, this.reload);
  }
}
