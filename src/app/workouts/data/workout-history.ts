import { formatDay } from '#core/format/day';
import { listOf } from '#core/format/lists';
import { Exercise, ExerciseCell, RestPeriod } from '#core/models/training/exercise';
import { take } from '#core/models/record';
import { Workout } from '#core/models/training/workout';
import { StoredNotes } from './record-request';
import { valueFinder } from './value-finder';

interface Dated {
  readonly date: string;
  /** Such as "05, Jan 2026". */
  readonly dateText: string;
}

/** The days on which a plan was recorded. */
export class WorkoutHistoryList {
  declare readonly workout_id: string;
  declare readonly workout_name: string;
  declare readonly client_id: string;
  readonly data: readonly (Dated & { readonly id: string })[] = [];

  constructor(record?: object | null) {
    take<WorkoutHistoryList>(this, record, { data: (rows) => withDateTexts(rows ?? []) });
  }
}

/** A set of a plan of the second generation. */
interface RecordedSet extends Dated {
  readonly record_id: string;
  readonly exercise_id: string;
  readonly exercise_batch_id: string;
  readonly exercise_number_in_workout: number;
  readonly values_of_set: { readonly data: readonly { readonly name: string; readonly value: string }[] };
}

type RecordedValue = string | number | RestPeriod | null | undefined;

/** An exercise of a plan of the first generation. */
interface RecordedExercise {
  readonly id: string;
  readonly name: string;
  readonly image_url: string;
  readonly type: string;
  readonly record_id?: string;
  readonly sets_schedule?: unknown;
  /** The names of the columns. */
  readonly headers?: readonly string[];
  /** By its number each set, with its values under "exercises[exercise key][number][column][]". */
  readonly sets?: Readonly<Record<string, Readonly<Record<string, RecordedValue>>>>;
}

type Exercises = Readonly<Record<string, RecordedExercise>>;

/** What a client did on one day. Only records of the first generation can be turned into a plan. */
export class WorkoutHistoryDetail {
  declare readonly workout_id: string;
  declare readonly date_history: string;
  declare readonly record_notes?: StoredNotes;
  readonly data: Exercises | readonly RecordedSet[] = {};

  constructor(record?: object | null) {
    take<WorkoutHistoryDetail>(this, record, {
      data: (data) => (Array.isArray(data) ? withDateTexts<RecordedSet>(data) : ((data ?? {}) as Exercises)),
    });
  }

  /** To be looked at. */
  toWorkout(): Workout {
    return this.toPlan(toText);
  }

  private toPlan(toCell: (value: RecordedValue) => ExerciseCell): Workout {
    const { workout_id: id, date_history, data } = this;
    const exercises = Object.entries(data as Exercises).map(([key, exercise]) => {
      const { id, name, image_url, type, sets_schedule } = exercise;
      const headers = listOf(exercise.headers);
      const values = rowsOf(key, exercise).map((row) => row.map(toCell));
      return new Exercise({ id, name, image_url, type, sets_schedule, sets: { names: headers, values, records: [] } });
    });
    return new Workout({ id, date_history, exercises });
  }

  // No screen uses what follows.

  /** To be changed. */
  toOrignalWorkout(): Workout {
    return this.toPlan(toEntry);
  }
}

/** A row for each set, in the order of the columns. */
function rowsOf(exerciseKey: string, { headers, sets }: RecordedExercise): RecordedValue[][] {
  return Object.entries(sets ?? {}).map(([set, recorded]) => {
    const find = valueFinder(recorded);
    return listOf(headers).map((column) => find(`exercises[${exerciseKey}][${set}][${column}][]`));
  });
}

function toText(value: RecordedValue): string {
  return isTime(value) ? `${value.min}m ${value.sec}s` : String(value ?? '');
}

/** "80 kg" is the number 80, while "8-12" and "1:30" say more than a number could. */
function toEntry(value: RecordedValue): ExerciseCell {
  if (isTime(value)) return value;
  const isNumber = typeof value === 'string' && /^\s*-?\d+(\.\d+)?\s*[\p{L}%]*\s*$/u.test(value);
  return { value: (isNumber && parseFloat(value)) || (value ?? '') };
}

const isTime = (value: RecordedValue): value is RestPeriod => typeof value === 'object' && !!value;

function withDateTexts<T>(rows: unknown): T[] {
  return (rows as (T & Dated)[]).map((row) => ({
    ...row,
    dateText: formatDay(row.date, 'dd, MMM yyyy'),
  }));
}
