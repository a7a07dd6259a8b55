import { inject, Service } from '@angular/core';
import { listOf } from '#core/format/lists';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { RecordNotes } from '../../data/record-request';
import { ExerciseCompletion } from '../../data/workout.service';
import { RecordedSet } from './workout-record';

/** What tells an exercise of a plan, and what was planned for it. */
export type PlannedExercise = Pick<
  Exercise,
  'qz_exercise_record_id' | 'exercise_id' | 'name' | 'batch_id' | 'exercise_sets'
>;

export interface DraftValue {
  readonly data: readonly RecordedSet[];
  /** The plan that the values were entered over: the trainer may change it before the recording goes on. */
  readonly plan?: readonly PlannedExercise[];
  readonly workout_id: string;
  readonly client_id: string;
  readonly record_notes: RecordNotes;
  /** Only a date that the user chose: the assigned one may be shifted before the recording goes on. */
  readonly record_date?: string;
  /** By `qz_exercise_record_id`. */
  readonly completeData?: Readonly<Record<string, ExerciseCompletion>>;
}

interface WorkoutRecordDraft {
  readonly id: string;
  readonly value: DraftValue;
}

/** The client part is empty for a client's own recording. */
export const assignRecordId = ({ id, assign_id }: Workout, clientId = ''): string => `${clientId}-${assign_id}-${id}`;

/** Whatever its plan's id, at the end: each change by the trainer gives the assignment a new plan. */
const assignmentOf = (id: string) => id.slice(0, id.lastIndexOf('-'));

/** Recordings that are not saved yet. They outlive a restart and a sign-out; a screen that reads one follows it. */
@Service()
export class RecordDraftsService {
  private readonly storage = inject(StorageService);

  get(id: string): DraftValue | undefined {
    return this.all().find((draft) => assignmentOf(draft.id) === assignmentOf(id))?.value;
  }

  /** Without a value there is no draft any more. */
  set(id: string, value?: DraftValue): void {
    const others = this.all().filter((draft) => assignmentOf(draft.id) !== assignmentOf(id));
    this.storage.setNativeStorage(StorageKeys.WORKOUT_RECORDS_KEY, value ? [...others, { id, value }] : others);
  }

  private all(): readonly WorkoutRecordDraft[] {
    const stored = this.storage.getNativeStorage(StorageKeys.WORKOUT_RECORDS_KEY);
    return listOf<WorkoutRecordDraft>(stored).filter(Boolean);
  }
}
