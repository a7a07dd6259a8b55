/*
 * Models a workout program and, with a few more members, its assignment to a client; the
 * constructor fills it through take and brings the archive mark to a whole number.
 */
import { take } from '../record';

/** Whole weeks of workouts and rest days, or one client's assignment of them. */
export class WorkoutProgram {
  static readonly PROGRAMS = 'workout_programs';
  static readonly PROGRAM = 'workout_program';
  static readonly PROGRAM_DETAILS = 'workout_program_details';
  static readonly PROGRAMS_ASSIGNED_CLIENTS = 'workout_programs_assigned_clients';
  static readonly PROGRAM_ASSIGN_CLIENTS = 'workout_program_assign_clients';
  static readonly PROGRAM_ASSIGN = 'workout_program_assign';
  static readonly PROGRAM_ARCHIVE = 'workout_program_archive';
  static readonly PROGRAMS_ALL_ASSIGNS = 'client_workout_programs_all_assigns';
  static readonly PROGRAMS_ASSIGN_DETAILS = 'client_workout_programs_assign_details';

  declare program_id: string;
  declare program_name: string;
  declare program_description?: string;
  declare program_duration_weeks?: number | string;
  /**
   * The default until take writes a value from the record.
   */
  is_archived = 0;

  // Only on an assignment.
  declare assign_id: string;
  /**
   * A different member from program_duration_weeks, despite the similar name.
   */
  declare program_weeks_duration?: number | string;
  declare program_duration_days?: number | string;
  declare program_remaining_days?: number | string;
  declare program_start_date?: string;

  constructor(record?: object | null) {
    // Text and numbers both end up as an integer: "1" gives 1. What is not a number gives NaN,
    // which || 0 turns into 0.
    take<WorkoutProgram>(this, record, { is_archived: (value) => Math.trunc(Number(value)) || 0 });
  }
}
