import { Component, computed, effect, ElementRef, inject, input, output } from '@angular/core';
import { format, isSameDay, setHours, startOfDay } from 'date-fns';
import { Calendar } from '#core/models/calendar/calendar';
import { Face } from '#core/ui/layout/face';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { CalendarFeed } from './calendar-feed';
import { ClockService } from '#core/data/clock.service';
import { bandsOf, openingOf, tilesOf } from './day-layout';
import { CalendarEventComponent } from './event-tile.widget';
import { MonthWindows } from './month-windows';
import { onLaidOut } from '../widgets/laid-out';
import { PeriodPager } from '../widgets/period-pager.widget';
import { dayKey, period } from '../data/periods';
import { ReferenceLists } from '../data/reference-lists';

const HOURS = Array.from({ length: 24 }, (_, hour) => format(new Date(2000, 0, 1, hour), 'h a'));

/** One day by the hour: what is booked, over the time in which the trainers are there. */
@Component({
  selector: 'app-day-view',
  imports: [CalendarEventComponent, Face, PlainPipe],
  template: `
    @if (isEmpty()) {
      <app-face image="assets/img/upcoming_events_empty.svg" text="No bookings" />
    } @else {
      <div class="hours">
        @for (label of HOURS; track $index) {
          <button [style.height.px]="HOUR_HEIGHT" [disabled]="!isBookable()" (click)="hour.emit(timeOf($index))">
            {{ label }}
          </button>
        }
      </div>
      <div class="column" [class.waiting]="!isKnown()" [style.left.px]="GUTTER">
        @for (band of bands(); track $index) {
          <div
            class="dayview-overlay"
            [class]="band.isBlocked ? 'overlay-blocked' : 'overlay-avail'"
            [style.top.px]="band.top"
            [style.height.px]="band.height"
            [style.--color]="band.color"
            [style.--strength]="band.strength"
          >
            @if (band.description) {
              <div class="day-view-overlay-description">{{ band.description | plain }}</div>
            }
          </div>
        }
        @for (tile of tiles(); track tile.event.id) {
          <app-calendar-event-component
            [style.top.px]="tile.top"
            [style.left.%]="tile.left * 100"
            [style.width.%]="tile.width * 100"
            [height]="tile.height"
            [event]="tile.event"
            [trainers]="lists().trainers"
            [locations]="lists().locations"
            [categories]="lists().categories"
          />
        }
      </div>
    }
  `,
  styleUrl: './day-view.widget.scss',
})
export class DayView {
  readonly date = input.required<Date>();
  readonly feed = input.required<CalendarFeed>();
  readonly windows = input.required<MonthWindows>();
  readonly lists = input.required<ReferenceLists>();
  readonly isShown = input(true);
  /** A tap on an hour adds an event, for those who may. */
  readonly isBookable = input(false);
  readonly hour = output<Date>();

  private readonly clock = inject(ClockService);
  private readonly day = computed(() => dayKey(this.date()));
  protected readonly tiles = computed(() => tilesOf(this.feed().events().get(this.day()) ?? []));
  protected readonly bands = computed(() => bandsOf(this.windows().byDay().get(this.day()) ?? []));
  private readonly now = computed(() => (isSameDay(this.clock.now(), this.date()) ? this.clock.now() : undefined));
  private readonly period = computed(() => period('day', this.date(), 1));
  protected readonly isKnown = computed(() => this.feed().isKnown(this.period()));
  protected readonly isEmpty = computed(
    () => this.isKnown() && this.windows().isKnown(this.period()) && !this.tiles().length && !this.bands().length,
  );

  protected readonly HOURS = HOURS;
  protected readonly HOUR_HEIGHT = Calendar.TIME_SCALE_HEIGHT;
  protected readonly GUTTER = Calendar.MIN_LEFT_DAYVIEW_OVERLAY;
  protected readonly timeOf = (hour: number) => setHours(startOfDay(this.date()), hour);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const pager = inject(PeriodPager);
    let openedAt: number | undefined;
    const open = () => {
      // A neighbouring day takes over the scroll position of the shown one.
      if (!this.isShown()) return pager.alignOthers();
      const content = element.closest('ion-content');
      const lowest = element.offsetHeight - (content?.clientHeight ?? 0);
      const top = openingOf(this.tiles(), this.bands(), this.now(), lowest);
      openedAt = this.isKnown() ? undefined : top;
      void content?.scrollToPoint(0, top);
    };
    // The first position depends on the events: set it again when they have loaded, unless the user has scrolled.
    const reopen = async () => {
      const scroller = await element.closest('ion-content')?.getScrollElement();
      if (scroller && openedAt !== undefined && Math.abs(scroller.scrollTop - openedAt) < 2) open();
    };
    effect(() => {
      if (this.isKnown() && openedAt !== undefined) void reopen();
    });
    // An empty day shows no hours, so there is nothing to scroll until something is booked.
    effect((onCleanup) => {
      if (this.isEmpty()) return;
      const stop = onLaidOut(element, () => {
        stop();
        open();
      });
      onCleanup(stop);
    });
  }
}
