import { Component, computed, effect, ElementRef, inject, input, output, signal, untracked } from '@angular/core';
import { format } from 'date-fns';
import { Observable } from 'rxjs';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { Face } from '#core/ui/layout/face';
import { ClockService } from '#core/data/clock.service';
import { BLOCK, EventRows } from './event-rows.widget';
import { EventSkeletonListComponent } from './event-skeleton-list.widget';
import { onLaidOut } from './laid-out';
import { dayKey } from '../data/periods';

/** Milliseconds until the rows above a day have been drawn. */
const SETTLING = 800;

/** What the list shows: a slice of the store, or a part of one. */
export interface WeekState {
  /** By day, as "yyyy-MM-dd". */
  readonly weeKEventsGroupDate: Readonly<Record<string, readonly Event[]>>;
  readonly isWeekInit: boolean;
  /** The days to scroll to; without one to the top. */
  readonly weekSub?: Observable<{ readonly date: Date } | undefined>;
}

/** A day to scroll to, or the top. */
interface Asked {
  readonly key: string | undefined;
}

/** The events of a week under the headings of their days. The week of today opens at today. */
@Component({
  selector: 'app-calendar-week-events-component',
  imports: [EventRows, EventSkeletonListComponent, Face],
  template: `
    @if (!state().isWeekInit) {
      <app-event-skeleton-list-component />
    } @else {
      @for (day of days(); track day.key) {
        <h2 [class.today]="day.isToday" [attr.data-day]="day.key">{{ day.title }}</h2>
        <app-event-rows
          [events]="day.events"
          [trainers]="trainers()"
          [locations]="locations()"
          [categories]="categories()"
          [isClasses]="isClasses()"
          [isOnTop]="day.isOnTop"
          (getEvents)="getEvents.emit()"
        />
      } @empty {
        <app-face
          image="assets/img/upcoming_events_empty.svg"
          [text]="isClasses() ? 'No available classes' : 'No bookings'"
        />
      }
    }
  `,
  styleUrl: './event-list.scss',
})
export class CalendarWeekEventsComponent {
  readonly state = input.required<WeekState>();
  readonly trainers = input<readonly Trainer[]>([]);
  readonly locations = input<readonly EventLocation[]>([]);
  readonly categories = input<readonly EventCategory[]>([]);
  readonly isClasses = input(false);
  readonly getEvents = output();

  private readonly clock = inject(ClockService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly today = computed(() => dayKey(this.clock.now()));
  private readonly keys = computed(() => Object.keys(this.state().weeKEventsGroupDate).sort());
  /** The day that the list opens at: the next one with events, or the first. */
  private readonly opening = computed(() =>
    Math.max(
      0,
      this.keys().findIndex((key) => key >= this.today()),
    ),
  );
  private readonly isInit = computed(() => this.state().isWeekInit);
  private readonly asked = signal<Asked | undefined>(undefined);
  protected readonly days = computed(() => {
    let rowsAbove = 0;
    return this.keys().map((key, index) => {
      const events = this.state().weeKEventsGroupDate[key] ?? [];
      const isOnTop = index >= this.opening() && rowsAbove < BLOCK;
      if (isOnTop) rowsAbove += events.length;
      return {
        key,
        title: format(new Date(`${key}T00:00`), DateTime.FULL_DATE_PIPE),
        isToday: key === this.today(),
        isOnTop,
        events,
      };
    });
  });

  constructor() {
    effect((onCleanup) => {
      const asked = this.asked();
      if (this.isInit() && (asked || untracked(this.opening))) onCleanup(this.scrollTo(asked));
    });
    effect((onCleanup) => {
      const asked = this.state().weekSub?.subscribe((day) => this.onScrollToDate(day?.date));
      onCleanup(() => asked?.unsubscribe());
    });
  }

  /** To the heading of a day; to the top where there is none. */
  onScrollToDate(date?: Date): void {
    this.asked.set({ key: date && dayKey(date) });
  }

  /** Scrolls once the list is laid out, and again while rows are drawn, whose heights were only estimated. */
  private scrollTo(asked: Asked | undefined): () => void {
    const { element } = this;
    const behavior = asked ? 'smooth' : 'instant';
    const stop = onLaidOut(element, () => {
      const key = asked ? asked.key : this.keys()[this.opening()];
      const heading = element.querySelector(`[data-day="${key}"]`);
      (heading ?? element).scrollIntoView({ behavior, block: 'start', inline: 'nearest' });
      setTimeout(stop, SETTLING);
    });
    // The user takes over the scrolling.
    element.addEventListener('pointerdown', stop, { once: true });
    return stop;
  }
}
