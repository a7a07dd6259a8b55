import type { SetValue } from '#core/models/training/exercise';
import type { Flag, NewTable, Row } from './table';

export interface StoredSet {
  readonly exercise_id: string | null;
  readonly exercise_batch_id: string;
  readonly exercise_number_in_workout: number;
  readonly values_of_set: { readonly data: readonly SetValue[] };
}

/** By exercise key ("12-1"), set number and column: [value, unit], [minutes, seconds] or [value]. */
export type LegacyResults = Record<string, Record<string, Record<string, readonly (string | number)[]>>>;

/** What a client did on one day. It stays when its assignment is removed. */
export interface WorkoutResultRecord extends Row {
  client_id: string;
  plan_id: string;
  assignment_id: string;
  date: string;
  sets: readonly StoredSet[];
  summary: string;
  batch_notes: readonly { readonly batch_id: string; readonly exercise_id: string; readonly note: string }[];
  legacy_results: LegacyResults;
  /** The keys of the ticked sets: "exercises[12-1][2]". */
  legacy_ticks: readonly string[];
}

/** The ids of a day's plans, or a rest day. An open day has no plans. */
export type ProgramDayRecord = readonly string[] | 'rest';

export interface ProgramRecord extends Row {
  name: string;
  description: string;
  weeks: readonly (readonly ProgramDayRecord[])[];
}

/** Holds a copy of the program: a later change or removal does not reach the client. */
export interface ProgramAssignmentRecord extends Row, Omit<ProgramRecord, keyof Row> {
  client_id: string;
  program_id: string;
  start_date: string;
  /** The day of the first week that falls on the start date, from 1. */
  start_day: number;
  is_archived: Flag;
}

export const workoutAssignmentTables = (table: NewTable) => ({
  workout_records: table<WorkoutResultRecord>(),
  exercise_completions: table<
    Row & { assignment_id: string; exercise_id: string; batch_id: number; status: 'missed' | 'completed' }
  >(),
  rest_days: table<Row & { client_id: string; assigned_day: string; program_assignment_id: string }>(),
  programs: table<ProgramRecord>(),
  program_assignments: table<ProgramAssignmentRecord>(),
});
