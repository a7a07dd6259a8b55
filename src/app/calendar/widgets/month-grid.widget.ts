import { Component, computed, inject, input, output } from '@angular/core';
import { format } from 'date-fns';
import { Event } from '#core/models/calendar/event';
import { Timeslot } from '#core/models/calendar/timeslot';
import { ClockService } from '#core/data/clock.service';
import { CalendarMonthCellComponent } from './month-cell.widget';
import { dayKey, daysOf, period, Weekday } from '../data/periods';

type ByDay<T> = ReadonlyMap<string, readonly T[]>;

/** A month in whole weeks. A tap chooses a day. */
@Component({
  selector: 'app-month-grid',
  imports: [CalendarMonthCellComponent],
  template: `
    @for (name of names(); track name) {
      <span class="name">{{ name }}</span>
    }
    @for (day of days(); track day.key) {
      <app-calendar-month-cell-component
        [day]="day"
        [blockFrames]="windows().get(day.key)"
        [isSelected]="day.key === chosen()"
        (click)="dayClick.emit(day.date)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      padding: var(--space-2) calc(var(--gutter) - var(--space-2));
      background: var(--surface);
    }

    .name {
      padding: var(--space-1) 0;
      color: var(--ink-soft);
      font-size: min(var(--text-s), 17px);
      text-align: center;
    }
  `,
})
export class MonthGrid {
  /** The chosen day, and with it the month. */
  readonly date = input.required<Date>();
  readonly weekStart = input<Weekday>(1);
  /** Days before this one can't be chosen. */
  readonly earliest = input<Date>();
  /** By day, as "yyyy-MM-dd". */
  readonly events = input<ByDay<Event>>(new Map());
  readonly windows = input<ByDay<Timeslot>>(new Map());
  readonly dayClick = output<Date>();

  private readonly clock = inject(ClockService);
  private readonly today = computed(() => dayKey(this.clock.now()));
  protected readonly chosen = computed(() => dayKey(this.date()));
  private readonly dates = computed(() => daysOf(period('month', this.date(), this.weekStart())));
  protected readonly names = computed(() =>
    this.dates()
      .slice(0, 7)
      .map((date) => format(date, 'EEE')),
  );
  protected readonly days = computed(() => {
    const month = this.date().getMonth();
    const earliest = this.earliest();
    const first = earliest ? dayKey(earliest) : '';
    return this.dates().map((date) => {
      const key = dayKey(date);
      return {
        key,
        date,
        isWeekend: date.getDay() % 6 === 0,
        inMonth: date.getMonth() === month,
        isToday: key === this.today(),
        hasEvents: this.events().has(key),
        isOff: key < first,
      };
    });
  });
}
