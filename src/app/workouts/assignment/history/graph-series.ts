import { businessTime } from '#core/format/business-time';
import { formatDate } from '#core/format/dates';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';

/** By measure, then by Unix time in seconds. */
type Values = Readonly<Record<string, Readonly<Record<string, number | string>> | undefined>>;

/** What was recorded of one exercise. */
export interface GraphSeries {
  readonly name: string;
  /** The key under which each set files its values. */
  readonly workout_name: string;
  readonly headers?: readonly string[];
  readonly sets?: readonly {
    readonly hash: string;
    readonly multi_values?: Readonly<Record<string, readonly Values[] | undefined>>;
  }[];
}

/** The line of one set, with the dates of that set: a set that was left out on a day has fewer. */
export function chartOf({ sets, workout_name }: GraphSeries, header: string, setIndex: number) {
  const set = sets?.[setIndex] ?? sets?.[0];
  const points = Object.entries(set?.multi_values?.[workout_name]?.[0]?.[header] ?? {});
  return {
    labels: points.map(([time]) => formatDate(businessTime(time), 'MMM dd')),
    values: [{ data: points.map(([, value]) => Number(value)), label: set?.hash ?? '' }],
  };
}

export function haveExSet({ is_qz_workout, exercises }: Workout): boolean {
  const hasValues = ({ sets, sub_exercises }: Exercise): boolean =>
    // An exercise without sets may have an empty list in their place, whose `values` is a method.
    (Array.isArray(sets?.values) && sets.values.length > 0) || !!sub_exercises?.some(hasValues);
  return (exercises ?? []).some(is_qz_workout ? ({ exercise_sets }) => exercise_sets?.length : hasValues);
}
