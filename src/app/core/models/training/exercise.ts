import { Flag, take } from '../record';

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
  readonly records?: unknown;
}

export interface ExerciseDetails {
  /** The main muscle worked. */
  readonly cat_name?: string;
  readonly type?: string;
  readonly equipment?: string;
  readonly level?: string;
  /** HTML. */
  readonly description?: string;
  readonly custom_exercise_video_url?: string;
}

export const EXERCISE_MODES = { SINGLE: 'single', SUPERSET: 'superset', CIRCUIT: 'circuit' } as const;
export type ExerciseMode = (typeof EXERCISE_MODES)[keyof typeof EXERCISE_MODES];

/** One value of a second-generation set; `name` is the column's option. */
export interface SetValue {
  readonly name: string;
  readonly value: string | number;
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
  static readonly DEFAULT_IMG = 'assets/img/Abdominals.gif';
  static readonly EXERCISE_TYPE = { Sets: 'Sets', Supersets: 'Supersets', CircuitsRounds: 'Circuits/Rounds' } as const;
  /** The first unit is the default. */
  static readonly EXERCISE_MEASUREMENT_UNITS: Readonly<Record<string, readonly string[]>> = {
    Weight: ['kg', 'lbs'],
    'Rest Period': ['m', 's'],
    Time: ['m', 's'],
    Speed: ['kph', 'mph'],
    Distance: ['kilometres', 'miles'],
    'Not Applicable (Skip)': [],
    Reps: [],
  };

  declare id: string;
  declare name: string;
  declare image_url: string;
  declare description?: string;
  /** The business's own, which it may change and delete. */
  declare is_custom_exercise?: Flag;

  // First generation.
  declare category_id?: string;
  declare type: string;
  declare equipment?: string;
  declare level?: string;
  declare video_link?: string;
  declare details?: ExerciseDetails;
  declare sets: ExerciseSets;
  declare sets_schedule: unknown;
  declare exercises_count?: number | string;
  declare sub_exercises?: readonly Exercise[];
  declare note?: string;
  records: Readonly<Record<string, unknown>> = {};

  // Second generation, in the library.
  declare is_qz_exercise?: Flag;
  declare qz_video_url?: string;

  // Second generation, in a plan.
  declare qz_exercise_record_id?: string;
  declare exercise_id?: string | null;
  /** The position of its entry, from 1. The exercises of a superset share it. */
  declare batch_id?: number | string;
  /** Its position inside the batch, from 0. */
  declare superset_id?: number | string;
  declare mode?: ExerciseMode;
  declare notes?: string;
  declare exercise_sets?: readonly (readonly SetValue[])[];

  constructor(record?: object | null) {
    take<Exercise>(this, record, { name: 'text', note: 'text', notes: 'text' });
  }

  /** A changed copy. */
  with(changes: Partial<Exercise>): Exercise {
    return Object.assign(new Exercise(this), changes);
  }
}

export class ExerciseStaticData extends Exercise {
  static readonly STATIC_DATA = 'static_data';
}

/** A body part, by which the first-generation library is sorted. */
export class ExerciseCategory {
  static readonly CODE = 'exercise_categories';

  declare id: string;
  declare name: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
