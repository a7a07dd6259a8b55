import { listOf } from '#core/format/lists';
import { Exercise } from '#core/models/training/exercise';
import { ExerciseCompletion } from '../../data/workout.service';
import { DraftValue } from './record-drafts.service';
import { Recording, Sets, toRecording, withRecord } from './workout-record';

interface Resumed {
  readonly recording: Recording;
  readonly completions: readonly ExerciseCompletion[];
}

/**
 * Lays what was entered over the plan as it is now, which may have changed since: each exercise is found again wherever
 * it stands, and what nobody has entered follows the plan.
 */
export function resumeDraft(exercises: readonly Exercise[], draft: DraftValue): Resumed {
  const left = Map.groupBy(entriesOf(draft, exercises), ({ exercise }) => kindOf(exercise));
  const batches = toRecording(exercises).batches.map(({ id, exercises }) => ({
    id,
    parts: exercises.map((exercise) => ({ exercise, entry: left.get(kindOf(exercise))?.shift() })),
  }));
  return {
    recording: {
      summary: draft.record_notes.workout_notes ?? '',
      batches: batches.map(({ id, parts }) => ({
        id,
        exercises: parts.map(({ exercise, entry }) => (entry ? withEntry(exercise, entry) : exercise)),
        note: parts.flatMap(({ entry }) => entry?.note || []).join('\n'),
      })),
    },
    completions: batches.flatMap(({ id, parts }) =>
      parts.flatMap(({ exercise: { qz_exercise_record_id = '' }, entry }) =>
        entry?.mark ? { ...entry.mark, exercise_id: qz_exercise_record_id, batch_id: id } : [],
      ),
    ),
  };
}

/** Its id in the plan may be another after each change of the plan. */
const kindOf = ({ exercise_id, name }: Exercise) => exercise_id || name;

interface Entry {
  readonly exercise: Exercise;
  readonly planned: Sets;
  /** That of its batch, with the first exercise. */
  readonly note: string;
  readonly mark?: ExerciseCompletion;
}

function entriesOf({ plan, data, record_notes, completeData }: DraftValue, exercises: readonly Exercise[]): Entry[] {
  const planned = toRecording((plan ?? exercises).map((exercise) => new Exercise(exercise)));
  return withRecord(planned, data, record_notes).batches.flatMap(({ exercises, note }, batch) =>
    exercises.map((exercise, place) => ({
      exercise,
      planned: setsOf(planned.batches[batch]!.exercises[place]!),
      note: place ? '' : note,
      mark: completeData?.[exercise.qz_exercise_record_id ?? ''],
    })),
  );
}

/** An exercise that was marked stays as it was done, and so does one whose plan has no place for an entry any more. */
function withEntry(exercise: Exercise, { exercise: { exercise_sets }, planned, mark }: Entry): Exercise {
  const [now, entered] = [setsOf(exercise), listOf(exercise_sets)];
  const cells = entered
    .flatMap((set, row) => set.map((cell, column) => ({ row, column, cell })))
    .filter(({ row, column, cell }) => String(cell.value) !== String(planned[row]?.[column]?.value));
  const hasPlaces = cells.every(({ row, column, cell }) => now[row]?.[column]?.name === cell.name);
  if (mark || entered.length < planned.length || !hasPlaces) return exercise.with({ exercise_sets: entered });
  const put = (sets: Sets, { row, column, cell }: (typeof cells)[number]) =>
    sets.with(row, sets[row]!.with(column, cell));
  return exercise.with({ exercise_sets: cells.reduce(put, now) });
}

const setsOf = ({ exercise_sets }: Exercise): Sets => listOf(exercise_sets);
