import { Component, computed, input } from '@angular/core';
import { isSameDay } from 'date-fns';
import { Event } from '../../core/models/event';
import { Timeslot } from '../../core/models/timeslot';
import { marksOf } from './month-marks';

export interface MonthDay {
  readonly date: Date;
  readonly isWeekend: boolean;
  readonly inMonth: boolean;
  readonly isToday: boolean;
  readonly events: readonly Event[];
}

/** One day of a month: whether something is booked, and when the trainers are there. */
@Component({
  selector: 'app-calendar-month-cell-component',
  template: `
    <div
      [class]="'month_cal_day_inner ' + marks()"
      [class.month_cal_weekend]="day().isWeekend"
      [class.month_cal_other_month]="!day().inMonth"
      [class.month_cal_today]="day().isToday"
      [class.month_cal_selected]="isSelected()"
    >
      <div class="month_cal_day_event">{{ day().date.getDate() }}</div>
      @if (day().inMonth && day().events.length) {
        <div class="month_cal_day_marker"></div>
      }
    </div>
  `,
  styleUrl: './month-cell.scss',
})
export class CalendarMonthCellComponent {
  readonly day = input.required<MonthDay>();
  /** The availability windows of this day. */
  readonly blockFrames = input<readonly Timeslot[]>([]);
  readonly currentDate = input<Date>();

  protected readonly marks = computed(() => marksOf(this.blockFrames()));
  protected readonly isSelected = computed(() => {
    const chosen = this.currentDate();
    return !!chosen && isSameDay(chosen, this.day().date);
  });
}
