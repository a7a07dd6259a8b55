import { isTrue } from '#core/format/checks';

export interface LoadedProgramDay {
  readonly program_week_number: number | string;
  /** 0 to 6. */
  readonly program_day_number: number | string;
  readonly is_rest_day?: unknown;
  /** Keyed by plan id. */
  readonly workouts_day?: object | null;
}

/** A day in the editor. */
export interface ProgramDay {
  readonly unassigned_day: boolean;
  readonly is_rest_day: boolean;
  readonly workouts_day: readonly string[];
}

export type SavedProgramDay =
  { readonly unassigned_day: true } | { readonly is_rest_day: true } | { readonly workouts_day: string } | null;

/** Without plans the day is open. */
export const dayWith = (workouts_day: readonly string[]): ProgramDay => ({
  unassigned_day: !workouts_day.length,
  is_rest_day: false,
  workouts_day,
});
export const restDay = (): ProgramDay => ({ unassigned_day: false, is_rest_day: true, workouts_day: [] });
export const blankWeek = (): readonly ProgramDay[] => Array.from({ length: 7 }, () => dayWith([]));

export function toWeeks(days: readonly LoadedProgramDay[]): readonly (readonly ProgramDay[])[] {
  if (!days.length) return [blankWeek()];
  return [...Map.groupBy(days, (day) => Number(day.program_week_number))]
    .sort(([a], [b]) => a - b)
    .map(([, week]) =>
      blankWeek().map((open, index) => {
        const day = week.findLast(({ program_day_number }) => Number(program_day_number) === index);
        if (isTrue(day?.is_rest_day)) return restDay();
        return day?.workouts_day ? { ...dayWith(Object.keys(day.workouts_day)), unassigned_day: false } : open;
      }),
    );
}

export function toSavedDay({ unassigned_day, is_rest_day, workouts_day }: ProgramDay): SavedProgramDay {
  if (unassigned_day) return { unassigned_day };
  if (is_rest_day) return { is_rest_day };
  return workouts_day.length ? { workouts_day: workouts_day.join(',') } : null;
}

export function dayLabel({ is_rest_day, workouts_day: { length } }: ProgramDay, index: number): string {
  const day = `Day ${index + 1}`;
  if (is_rest_day) return `${day}: Rest day`;
  return length ? `${day} : ${length} ${length === 1 ? 'workout' : 'workouts'} assigned` : day;
}
