import { Timeslot } from '#core/models/calendar/timeslot';

type Window = Pick<Timeslot, 'is_blocked' | 'wholeday'>;

/** The classes of a day in the month: what its windows say about the time of the trainers. */
export function marksOf(windows: readonly Window[] = []): string {
  const marks = windows.map(
    ({ is_blocked, wholeday }) =>
      `month_cal_${is_blocked ? 'blocked' : 'avail'}_${wholeday ? 'allday' : 'partday'}` as const,
  );
  return [...new Set(marks)].join(' ');
}
