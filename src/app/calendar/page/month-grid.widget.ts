import { Component, computed, inject, input, output } from '@angular/core';
import { format, isSameDay, isSameMonth, isWeekend } from 'date-fns';
import { Event } from '../../core/models/event';
import { Timeslot } from '../../core/models/timeslot';
import { ClockService } from './clock.service';
import { CalendarMonthCellComponent, MonthDay } from './month-cell.widget';
import { dayKey, daysOf, period, Weekday } from './periods';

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
      <button
        [attr.aria-label]="day.label"
        [attr.aria-pressed]="day.key === chosen()"
        (click)="dayClick.emit(day.date)"
      >
        <app-calendar-month-cell-component
          [day]="day"
          [blockFrames]="windows().get(day.key) ?? []"
          [currentDate]="date()"
        />
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      padding: var(--space-2);
      background: var(--surface);
    }

    .name {
      padding: var(--space-1) 0;
      color: var(--ink-soft);
      font-size: var(--text-s);
      text-align: center;
    }

    button {
      min-height: var(--touch);
      padding: 0;
      color: inherit;
      font: inherit;
      background: none;
    }
  `,
})
export class MonthGrid {
  /** The chosen day, and with it the month. */
  readonly date = input.required<Date>();
  readonly weekStart = input<Weekday>(1);
  /** By day, as "yyyy-MM-dd". */
  readonly events = input<ByDay<Event>>(new Map());
  readonly windows = input<ByDay<Timeslot>>(new Map());
  readonly dayClick = output<Date>();

  private readonly clock = inject(ClockService);
  protected readonly chosen = computed(() => dayKey(this.date()));
  protected readonly days = computed(() =>
    daysOf(period('month', this.date(), this.weekStart())).map((date) => {
      const key = dayKey(date);
      const events = this.events().get(key) ?? [];
      return {
        key,
        label: format(date, 'd MMMM'),
        date,
        isWeekend: isWeekend(date),
        inMonth: isSameMonth(date, this.date()),
        isToday: isSameDay(date, this.clock.now()),
        events,
      } satisfies MonthDay & { key: string; label: string };
    }),
  );
  protected readonly names = computed(() =>
    this.days()
      .slice(0, 7)
      .map(({ date }) => format(date, 'EEE')),
  );
}
