import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { listOf } from '#core/format/lists';
import { Exercise, SetValue } from '#core/models/training/exercise';
import { convertNumberToAlphabet } from '../../data/plan-labels';
import { BatchNote, RecordNotes, SentSets, StoredNotes } from '../../data/record-request';

export type Sets = readonly (readonly SetValue[])[];

export interface RecordedSet {
  readonly exercise_id?: string | null;
  readonly exercise_batch_id: string | number;
  /** The position within the batch, from 1. */
  readonly exercise_number_in_workout: string | number;
  readonly values_of_set: { readonly data: readonly SetValue[] };
  readonly date?: string;
  readonly record_id?: string;
}

/** A single exercise, a superset or a circuit. */
export interface Batch {
  readonly id: number;
  readonly exercises: readonly Exercise[];
  readonly note: string;
}

/** The values of a second-generation workout: a plan's targets, or what was recorded or typed over them. */
export interface Recording {
  readonly batches: readonly Batch[];
  readonly summary: string;
}

export function toRecording(exercises: readonly Exercise[]): Recording {
  const batches = [...Map.groupBy(exercises, ({ batch_id }) => Number(batch_id))]
    .sort(([a], [b]) => a - b)
    .map(([id, exercises]) => ({ id, exercises, note: '' }));
  return { batches, summary: '' };
}

/** Empty for an exercise that is alone in its batch. */
export const supersetLetter = ({ exercises }: Batch, { superset_id }: Exercise): string =>
  exercises.length > 1 ? convertNumberToAlphabet((Math.trunc(Number(superset_id)) || 0) + 1) : '';

/** Gives each exercise the sets that `setsOf` has for it; the others stay as they are. */
export function mapSets(
  recording: Recording,
  setsOf: (exercise: Exercise, batch: Batch, position: number) => Sets | undefined,
): Recording {
  const batches = recording.batches.map((batch) => ({
    ...batch,
    exercises: batch.exercises.map((exercise, index) => {
      const exercise_sets = setsOf(exercise, batch, index + 1);
      return exercise_sets ? exercise.with({ exercise_sets }) : exercise;
    }),
  }));
  return { ...recording, batches };
}

export const withSets = (recording: Recording, changed: Exercise, sets: Sets): Recording =>
  mapSets(recording, ({ qz_exercise_record_id }) =>
    qz_exercise_record_id === changed.qz_exercise_record_id ? sets : undefined,
  );

export const setsAt = (rows: readonly RecordedSet[], { id }: Batch, position: number): Sets =>
  rows
    .filter((row) => Number(row.exercise_batch_id) === id && Number(row.exercise_number_in_workout) === position)
    .map((row) => row.values_of_set.data);

export function withNotes(recording: Recording, notes: StoredNotes): Recording {
  const record: RecordNotes = typeof notes === 'string' ? { workout_notes: notes } : (notes ?? {});
  const { workout_notes, record_exercises_notes } = record;
  const noteOf = (id: number) => listOf(record_exercises_notes).find(({ batch_id }) => Number(batch_id) === id)?.note;
  return {
    summary: workout_notes ?? '',
    batches: recording.batches.map((batch) => ({ ...batch, note: noteOf(batch.id) ?? '' })),
  };
}

/** Lays a record over the values. An exercise without recorded sets keeps its own. */
export function withRecord(recording: Recording, rows: readonly RecordedSet[], notes?: StoredNotes): Recording {
  const filled = mapSets(recording, (_, batch, position) => {
    const sets = setsAt(rows, batch, position);
    return sets.length ? sets : undefined;
  });
  return notes ? withNotes(filled, notes) : filled;
}

export const toRecordedSets = ({ batches }: Recording, date: string): RecordedSet[] =>
  batches.flatMap(({ id, exercises }) =>
    exercises.flatMap(({ exercise_id, exercise_sets }, index) =>
      (exercise_sets ?? []).map((data) => ({
        exercise_id,
        exercise_batch_id: id,
        exercise_number_in_workout: index + 1,
        values_of_set: { data },
        date,
      })),
    ),
  );

export const toBatchNotes = ({ batches }: Recording): BatchNote[] =>
  batches.map(({ id, exercises, note }) => ({
    batch_id: String(id),
    exercise_id: exercises.at(-1)?.qz_exercise_record_id,
    note,
  }));

/** `hasList` tells the exercises that are sent. */
export function toSentSets(
  { batches }: Recording,
  hasList = (exercise: Exercise) => !!exercise.exercise_sets?.length,
): SentSets {
  const sent: SentSets = {};
  for (const { id, exercises } of batches) {
    exercises.forEach((exercise, index) => {
      const { exercise_sets: sets = [], qz_exercise_record_id: qzexercise_id } = exercise;
      if (hasList(exercise)) (sent[id] ??= {})[index + 1] = { sets, qzexercise_id };
    });
  }
  return sent;
}

/** The sets of a history answer, which come as a list or keyed. What has none is a record of the first generation. */
export const recordedSetsOf = (data: unknown): readonly RecordedSet[] =>
  Object.values((data ?? {}) as Record<string, RecordedSet>).filter((row) => row.values_of_set);

/** For the step of `run` that sends a record. */
export const RECORD_TOASTS = { done: 'Workout results saved', lost: DEFAULT_ERROR_MESSAGE };
