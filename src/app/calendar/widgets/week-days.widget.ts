import { Component, computed, inject, input, output } from '@angular/core';
import { format, isSameDay } from 'date-fns';
import { ClockService } from '#core/data/clock.service';
import { daysOf, period, Weekday } from '../data/periods';

/** The days of a week, which stay above its events while they scroll. */
@Component({
  selector: 'app-week-days',
  template: `
    @for (day of days(); track $index) {
      <button [class.today]="day.isToday" (click)="dayClick.emit(day.date)">
        <small>{{ day.name }}</small>
        <b>{{ day.number }}</b>
      </button>
    }
  `,
  styles: `
    :host {
      position: sticky;
      top: 0;
      z-index: 1;
      height: var(--week-days);
      display: grid;
      grid-template-columns: repeat(7, minmax(0, 1fr));
      container-type: inline-size;
      padding: var(--space-1) calc(var(--gutter) - var(--space-2));
      background: var(--surface);
      border-bottom: 1px solid var(--line);
    }

    button {
      display: grid;
      gap: 2px;
      justify-items: center;
      min-height: 52px;
      padding: var(--space-1) 0;
      color: inherit;
      font: inherit;
      background: none;
      border-radius: var(--round-s);
      outline-offset: -2px;
    }

    /* Seven fit side by side, however large the phone's text is. */
    small {
      font-size: min(0.75rem, 5cqw);
      white-space: nowrap;
      color: var(--ink-soft);
    }

    b {
      width: 2em;
      font-size: min(1em, 6.5cqw);
      white-space: nowrap;
      font-weight: 500;
      line-height: 2;
      border-radius: 50%;
    }

    .today b {
      color: var(--brand-label-color);
      background: var(--brand-fill);
    }
  `,
})
export class WeekDays {
  /** Any day of the week. */
  readonly date = input.required<Date>();
  readonly weekStart = input<Weekday>(1);
  readonly dayClick = output<Date>();

  private readonly clock = inject(ClockService);
  protected readonly days = computed(() =>
    daysOf(period('week', this.date(), this.weekStart())).map((date) => ({
      date,
      name: format(date, 'EEE'),
      number: format(date, 'dd'),
      isToday: isSameDay(date, this.clock.now()),
    })),
  );
}
