import { Deed } from '#core/feedback/doubts.service';
import { SetValue } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';

/** By batch number, then by position within the batch. */
export type SentSets = Record<
  number,
  Record<number, { readonly sets: readonly (readonly SetValue[])[]; readonly qzexercise_id?: string }>
>;

export interface BatchNote {
  readonly batch_id: string | number;
  /** The plan's id of the batch's last exercise. */
  readonly exercise_id?: string;
  readonly note?: string;
}

export interface RecordNotes {
  readonly workout_notes?: string;
  readonly record_exercises_notes?: readonly BatchNote[];
}

/** A record that has a summary alone may come with that text in place of its notes. */
export type StoredNotes = RecordNotes | string | null | undefined;

interface QzRecord {
  readonly record_date: string;
  readonly qzworkout_record?: SentSets;
  readonly record_notes?: string;
  // From the step recorder.
  readonly record_exercises_notes?: readonly BatchNote[];
  readonly edit_record_id?: string;
  // From an entry of the history.
  readonly record_id?: string;
  readonly assigned_id?: string;
}

interface LegacyRecord {
  readonly 'date-client-record-workout'?: string;
  readonly 'date-client-edit-workout'?: string;
  readonly date_history?: string;
  /** By exercise key, set number and column. */
  readonly exercises: Record<string, Record<string, Record<string, readonly (string | number)[]>>>;
  readonly sets_schedule: Record<string, Record<number, 0 | 1>>;
}

/** The same wherever a new result is recorded, and for any day: the day may be changed between two attempts. */
export const recordDeed = ({ id, assign_id }: Pick<Workout, 'id' | 'assign_id'>, clientId = ''): Deed => [
  'workout record',
  `${clientId} ${assign_id ?? id}`,
];

/** The result of a workout, as it is sent. */
export type WorkoutRecord = (QzRecord | LegacyRecord) & {
  readonly workout_id: string;
  readonly workout_assign_id?: string;
  readonly client_id?: string;
};
