import { Component, computed, effect, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Routes } from '@angular/router';
import { max } from 'date-fns';
import { ClockService } from '#core/data/clock.service';
import { EventService } from '#calendar/data/event.service';
import { dayKey, move } from '#calendar/data/periods';
import { injectWeekStart } from '#calendar/data/week-start';
import { DateBar } from '#calendar/widgets/date-bar.widget';
import { EventsByDay } from '#calendar/widgets/events-by-day.widget';
import { Event } from '#core/models/calendar/event';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { UserService } from '#session/data/user.service';
import { injectClassFilter, injectClassView } from '../data/client-preferences';
import { injectRowLists } from '../flow/row-lists';
import { ClassesCalendar } from './classes-calendar.widget';

const LIST_MODE = 'list';
const CLASSES_TABS = [
  { key: LIST_MODE, title: 'List' },
  { key: 'week', title: 'Week' },
  { key: 'month', title: 'Month' },
];

/** The classes that the client can book. A tap on a row leads to the booking. */
@Component({
  selector: 'app-bookings-classes',
  imports: [ClassesCalendar, DateBar, EventsByDay, Frame, TabStrip],
  styleUrl: '../tab/child-page.scss',
  template: `
    @let mode = calendarMode();
    <app-tab-strip isSecondLevel [tabs]="tabs" [active]="mode ?? LIST_MODE" (activeChange)="onTabChange($event)" />
    @if (mode) {
      <app-date-bar
        [mode]="mode"
        [date]="slice().currentDate"
        [weekStart]="week.weekStart()"
        [earliest]="clock.now()"
        (turn)="turn(mode, $event)"
      />
    }
    <app-frame title="Classes" [hasHead]="false">
      @if (!mode) {
        <app-events-by-day
          isClasses
          emptyText="No available classes"
          [slice]="slice()"
          [load]="load"
          [query]="filter.value()"
          [trainers]="rows.lists().trainers"
          [locations]="rows.lists().locations"
          (changed)="userService.refreshClientSettings()"
        />
      } @else if (week.showCalendar()) {
        <app-classes-calendar
          [slice]="slice()"
          [mode]="mode"
          [weekStart]="week.weekStart()"
          [trainerIds]="filter.value()"
          [trainers]="rows.lists().trainers"
          [locations]="rows.lists().locations"
        />
      }
    </app-frame>
  `,
})
export class BookingClassesPage {
  protected readonly clock = inject(ClockService);
  protected readonly filter = injectClassFilter();
  protected readonly rows = injectRowLists();
  protected readonly userService = inject(UserService);
  protected readonly week = injectWeekStart();
  private readonly eventService = inject(EventService);
  private readonly state = inject(StateService);
  private readonly view = injectClassView();
  private readonly frame = viewChild(Frame);

  protected readonly LIST_MODE = LIST_MODE;
  protected readonly tabs = CLASSES_TABS;
  protected readonly slice = computed(() => this.state.dashboardState.availableClasses);
  protected readonly calendarMode = computed(() =>
    (['week', 'month'] as const).find((mode) => mode === this.view.value()),
  );

  protected readonly load: LoadPage<Event> = async ({ page, isForced }) => {
    if (isForced) await this.userService.refreshClientSettings();
    return rowsOf(await this.eventService.getClientAvailableClasses({ page, trainer_ids: this.filter.value() }));
  };

  constructor() {
    // No day before today is offered, on the next morning neither.
    effect(() => {
      const slice = this.slice();
      if (dayKey(slice.currentDate) < this.clock.today()) slice.currentDate = this.clock.now();
    });
    this.state.triggerState.pipe(takeUntilDestroyed()).subscribe(() => this.expire());
  }

  protected onTabChange(mode: string): void {
    this.view.set(mode);
    this.frame()?.scrollToTop();
    this.expire();
    void this.userService.refreshClientSettings();
  }

  protected turn(mode: 'week' | 'month', steps: number): void {
    this.slice().currentDate = max([move(mode, this.slice().currentDate, steps), this.clock.now()]);
    this.frame()?.scrollToTop();
  }

  private expire(): void {
    this.slice().expire();
    this.slice().calendar.expire();
  }
}

export const BookingClassesPageModule: Routes = [{ path: '', component: BookingClassesPage }];
