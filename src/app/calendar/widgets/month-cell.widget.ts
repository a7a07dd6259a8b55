import { Component, computed, input } from '@angular/core';
import { format } from 'date-fns';
import { Timeslot } from '#core/models/calendar/timeslot';
import { marksOf } from './month-marks';

interface MonthDay {
  readonly date: Date;
  readonly isWeekend: boolean;
  readonly inMonth: boolean;
  readonly isToday: boolean;
  readonly hasEvents: boolean;
  readonly isOff: boolean;
}

/** One day of a month: whether something is booked, and when the trainers are there. */
@Component({
  selector: 'app-calendar-month-cell-component',
  template: `
    <button
      [className]="classes()"
      [disabled]="day().isOff"
      [attr.aria-description]="month()"
      [attr.aria-pressed]="isSelected()"
    >
      {{ day().date.getDate() }}
      @if (day().hasEvents && day().inMonth) {
        <i class="month_cal_day_marker"></i>
      }
    </button>
  `,
  styleUrl: './month-cell.scss',
})
export class CalendarMonthCellComponent {
  readonly day = input.required<MonthDay>();
  /** The availability windows of this day. */
  readonly blockFrames = input<readonly Timeslot[]>();
  readonly isSelected = input(false);

  protected readonly month = computed(() => format(this.day().date, 'MMMM, EEEE'));
  /** One text: a month has more than forty cells, and a binding for each class would be slow. */
  protected readonly classes = computed(() => {
    const { isWeekend, inMonth, isToday } = this.day();
    return [
      'month_cal_day_inner',
      marksOf(this.blockFrames()),
      isWeekend && 'month_cal_weekend',
      !inMonth && 'month_cal_other_month',
      isToday && 'month_cal_today',
      this.isSelected() && 'month_cal_selected',
    ]
      .filter(Boolean)
      .join(' ');
  });
}
