import type { Flag, NewTable, Row } from './table';

/** A workout or nutrition plan on one day of one client. Its id travels as `assign_id` or `nutrition_assign_id`. */
export interface TrainingAssignmentRecord extends Row {
  client_id: string;
  kind: 'workout' | 'nutrition';
  plan_id: string;
  /** "" for an unscheduled one. */
  assigned_date: string;
  /** "1" is Monday. */
  weekdays: readonly string[];
  /** Shared by the days that one repeat rule has made; "" for a single one. */
  series_id: string;
  program_assignment_id: string;
  /** 0 once it is moved to the history. */
  is_active: Flag;
  /** Its position among those of the day. */
  order: number;
}

export const trainingTables = (table: NewTable) => ({
  training_assignments: table<TrainingAssignmentRecord>(),
});
