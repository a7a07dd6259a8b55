import { inject } from '@angular/core';
import { ClockService } from '#core/data/clock.service';
import { formatDate, parseDate } from '#core/format/dates';
import { toDay } from '#core/format/day';

export type SortOrder = 'asc' | 'desc';

/** What the lists add to a workout, a rest day or a nutrition plan. */
export interface OnDay {
  /** "yyyy-MM-dd"; empty for what is unscheduled. */
  readonly day: string;
  /** The local start of the day, in milliseconds. */
  readonly assignedDateValue: number;
  /** "05 Jan, 2026", or "-". */
  readonly createdDateText: string;
}

export function onDay(date: unknown): OnDay {
  const day = toDay(date);
  return {
    day,
    assignedDateValue: parseDate(day).getTime(),
    createdDateText: day ? formatDate(day, 'dd MMM, yyyy') : '-',
  };
}

/** Entries of one day keep their order; undated ones come last. */
export function inDayOrder<T extends OnDay>(entries: readonly T[], order: SortOrder = 'asc'): T[] {
  const sign = order === 'asc' ? 1 : -1;
  return entries.toSorted((a, b) => Number(!a.day) - Number(!b.day) || sign * a.day.localeCompare(b.day));
}

/** For `app-list`: `[groupBy]="byDay.key" [groupTitle]="byDay.title" [groupBadge]="byDay.badge"`. */
export function injectByDay() {
  const clock = inject(ClockService);
  return {
    key: ({ day }: OnDay) => day,
    title: (day: string) => formatDate(day, 'dd MMM, yyyy (EEEE)'),
    badge: (day: string) => (day === clock.today() ? 'Today' : ''),
  };
}
