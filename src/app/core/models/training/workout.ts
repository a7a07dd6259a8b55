/*
 * Models a workout plan, whether it stands alone or is assigned to a client. Construction and
 * later updates both run through merge, so a record gets the same conversions whenever it arrives.
 * In contrast, with builds a new instance from the current one and lays the changes over it
 * unconverted.
 */
import { Exercise } from './exercise';
import { Flag, take } from '../record';

/** A workout plan. */
export class Workout {
  static readonly CODE = 'workouts';
  static readonly ASSIGN_WORKOUT_REQUEST = 'assign_workout';
  static readonly CALENDAR_WORKOUT_DUPLICATE_REQUEST = 'calendar_workout_duplicate';
  static readonly COMPLETE_EX_DATA = 'complete_ex_data';
  static readonly INSTANT_WORKOUT_COMPLETE = 'instant_workout_complete';
  static readonly MANAGE_WORKOUT_REQUEST = 'manage_workout';
  static readonly SHIFT_TRAINING_ITEM = 'shift_training_item';
  static readonly SORT_WORKOUT_ASSIGNED = 'sort_workout_assigned';
  static readonly TRAINING_REST_DAY = 'training_rest_day';
  static readonly TRAINING_REST_DAYS = 'training_rest_days';
  static readonly UNDO_WORKOUT_COMPLETION = 'undo_workout_completion';
  static readonly UPDATE_WORKOUT_REQUEST = 'update_workout';
  static readonly WORKOUT_ASSIGN_LIST = 'workout_assign_list';
  static readonly WORKOUT_CLIENTS_ASSIGNED_EMAIL_REQUEST = 'workout_clients_assigned_email';
  static readonly WORKOUT_CLIENTS_ASSIGNED_REQUEST = 'workout_clients_assigned';
  static readonly WORKOUT_DUPLICATE_REQUEST = 'workout_duplicate';
  static readonly WORKOUT_EXERCISES = 'workout_exercises';
  static readonly WORKOUT_RECURRING = 'workout_recurring';

  declare id: string;
  declare name: string;
  /** A plan of the second generation. */
  declare is_qz_workout: boolean;
  /**
   * No converter is named for this list in merge, so the record should already bring the exercises
   * in the form that its readers need.
   */
  declare exercises: readonly Exercise[];
  declare service_category_id?: string;
  declare service_category_name?: string;
  declare qz_start_notes?: string;
  declare qz_end_notes?: string;
  declare assigned_clients?: readonly { readonly id: string }[];

  // Of a plan that is assigned to a client.
  declare assign_id?: string;
  declare assigned_date?: string;
  declare is_active?: Flag;
  declare is_recurring?: Flag;
  declare is_completed_workout?: Flag;
  /**
   * Separate from is_completed_workout; setting one does not update the other.
   */
  declare isCompleted?: boolean;
  declare completed_record_date?: string;
  declare date_history: string;
  declare title?: string;
  declare program_client_assign_id?: string;
  declare has_previous_recorded_workout?: Flag;
  declare first_recorded_workout_date?: string;

  constructor(record?: object | null) {
    this.merge(record);
  }

  /**
   * Changes this instance in place, so everything that holds a reference to it sees the new
   * values. Use with where the old state has to survive.
   */
  merge(record?: object | null): void {
    take(this, record, {
      is_qz_workout: 'flag',
      is_recurring: 'set',
      program_client_assign_id: 'set',
      name: 'text',
      qz_start_notes: 'text',
      qz_end_notes: 'text',
    });
  }

  /** A changed copy. */
  with(changes: Partial<Workout>): Workout {
    // The changes skip the converters in merge, so is_qz_workout has to be a real boolean here.
    // Members that are not changed, such as the exercises list, may be shared with the original.
    return Object.assign(new Workout(this), changes);
  }
}

/**
 * Only a holder for a request name, not a class: a second-generation plan is also a Workout,
 * marked by is_qz_workout.
 */
export const QzWorkout = { UPDATE_QZ_WORKOUT_REQUEST: 'update_qz_workout' } as const;
