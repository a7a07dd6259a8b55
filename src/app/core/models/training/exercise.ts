import { take } from '../record';

export interface RestPeriod {
  readonly min: string | number;
  readonly sec: string | number;
}

/** A text where it is only shown; a record where it can be changed. */
export type ExerciseCell = string | RestPeriod | { readonly value: string | number };

/** The table of an exercise's sets: a column for each measurement, a row for each set. */
export interface ExerciseSets {
  readonly names: readonly string[];
  readonly values: readonly (readonly ExerciseCell[])[];
  readonly records: unknown;
}

/** An exercise of the library, or of a plan. */
export class Exercise {
  static readonly CODE = 'exercises';
  static readonly QZ_CODE = 'qzexercises';
  static readonly QZ_SET_CODE = 'qzexercise';
  static readonly EXERCISE_DETAILS_REQUEST = 'exercise_details';
  static readonly CUSTOM_EXERCISES_REQUEST = 'custom_exercises';
  static readonly CUSTOM_EXERCISE_SAVE_REQUEST = 'custom_exercise';
  static readonly MANAGE_EXERCISE_VIDEO_REQUEST = 'manage_exercise_video';
  static readonly MEASUREMENT_TYPE_REQUEST = 'measurement_type';
  static readonly DEFAULT_MEASUREMENT_VALUES_REQUEST = 'default_measurement_values';

  declare id: string;
  declare name: string;
  declare image_url: string;
  declare type: string;
  declare sets: ExerciseSets;
  declare sets_schedule: unknown;
  records: Readonly<Record<string, unknown>> = {};

  constructor(record?: object | null) {
    take(this, record);
  }
}
