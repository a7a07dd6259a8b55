import type { Flag, NewTable, Row } from './table';

export interface WorkoutRecord extends Row {
  name: string;
  /** A plan of the second generation. */
  is_qz_workout: Flag;
  service_category_id: string;
}

export const workoutTables = (table: NewTable) => ({
  workouts: table<WorkoutRecord>(),
});
