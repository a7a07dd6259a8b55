import type { ExerciseMode, SetValue } from '#core/models/training/exercise';
import type { Flag, NewTable, Row } from './table';

/** An exercise of a second-generation plan. Its id also travels as `qz_exercise_record_id`. */
export interface PlanExerciseRecord {
  readonly id: string;
  /** Of the library; null for a name that was typed. */
  readonly exercise_id: string | null;
  /** From 1. */
  readonly batch_id: number;
  /** The position inside the batch, from 0. */
  readonly superset_id: number;
  readonly mode: ExerciseMode;
  readonly name: string;
  readonly notes: string;
  readonly exercise_sets: readonly (readonly SetValue[])[];
}

/** An exercise of a first-generation plan. Its id is that of the library, and may repeat. */
export interface LegacyPlanExercise {
  readonly id: string;
  readonly name: string;
  readonly type: string;
  readonly note: string;
  readonly exercises_count: number;
  readonly sets: { readonly names: readonly string[]; readonly values: readonly (readonly string[])[] };
  readonly sub_exercises: readonly LegacyPlanExercise[];
}

export interface WorkoutRecord extends Row {
  name: string;
  /** A plan of the second generation. */
  is_qz_workout: Flag;
  service_category_id: string;
  /** Listed in the library. 0 for a copy that only assignments hold, and for a removed plan. */
  is_template: Flag;
  /** The library plan that this is a copy of; "" for the plan itself. */
  template_id: string;
  qz_start_notes: string;
  qz_end_notes: string;
  qz_exercises: readonly PlanExerciseRecord[];
  legacy_exercises: readonly LegacyPlanExercise[];
}

export interface ExerciseRecord extends Row {
  name: string;
  is_qz_exercise: Flag;
  is_custom_exercise: Flag;
  description: string;
  /** In the first generation the business's own link, in the second the exercise's video. */
  video_link: string;
  category_id: string;
  type: string;
  equipment: string;
  level: string;
  /** By the key of an optional field, the chosen names. Second generation. */
  fields: Readonly<Record<string, readonly string[]>>;
}

export const workoutTables = (table: NewTable) => ({
  workouts: table<WorkoutRecord>(),
  exercises: table<ExerciseRecord>(),
  exercise_categories: table<Row & { name: string }>(),
  /** Who has been sent which plan. */
  workout_mails: table<Row & { client_id: string; workout_id: string }>(),
});
