/*
 * Turns a submitted workout plan into fields for a workout record, in one of two shapes: numbered
 * batches of exercises, or a nested list with sub-exercises. Both shapes share the checks on name
 * and category, and both look at the earlier record to carry over what the new input alone cannot
 * supply. The functions return the fields, and storing them is left to the caller.
 */
import { Exercise, EXERCISE_MODES } from '#core/models/training/exercise';
import { Body, Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import type { LegacyPlanExercise, PlanExerciseRecord, WorkoutRecord } from '../../records/workouts';
import { int, oneOf, text } from '../texts';

/**
 * Anything but an array becomes an empty list, so callers can map over absent input. The element
 * type is only asserted, not checked.
 */
const listOf = <T = Body>(value: unknown): T[] => (Array.isArray(value) ? (value as T[]) : []);

export function planName(sent: unknown): string {
  if (!text(sent)) throw new Refusal('Please enter a name for the workout');
  return text(sent);
}

function categoryId(db: Db, sent: unknown): string {
  // No category is fine. A given one must exist and belong to the 'workout' service; an unknown id
  // yields no service and fails the same comparison.
  if (text(sent) && db.service_categories.get(sent)?.service !== 'workout') {
    throw new Refusal('This category no longer exists');
  }
  return text(sent);
}

/** An exercise that keeps its place and name keeps its id, and with it what clients have recorded for it. */
export function qzPlanFrom(db: Db, sent: Body, before?: WorkoutRecord) {
  // `Object.values` takes the batches from an array or an object alike. Batches count from 1 and
  // the places inside them from 0, and an empty batch still uses up its number.
  const qz_exercises = Object.values(sent.exercises ?? {}).flatMap((batch, index) =>
    listOf(batch).map((exercise, superset_id): PlanExerciseRecord => {
      const [name, batch_id] = [text(exercise.name), index + 1];
      if (!name) throw new Refusal('Please enter names for all exercises');
      // If 'Plank' moves from place 0 to place 1 of its batch, nothing matches unless a 'Plank'
      // stood there before, and a new id is drawn.
      const same = before?.qz_exercises.find(
        (old) => old.batch_id === batch_id && old.superset_id === superset_id && old.name === name,
      );
      return {
        id: same?.id ?? db.workouts.newId(),
        exercise_id: text(exercise.exercise_id) || null,
        batch_id,
        superset_id,
        mode: oneOf(Object.values(EXERCISE_MODES), exercise.mode),
        name,
        notes: text(exercise.notes),
        exercise_sets: listOf(exercise.exercise_sets).map((row) =>
          listOf(row).map((cell) => ({ name: text(cell.name), value: text(cell.value) })),
        ),
      };
    }),
  );
  return {
    name: planName(sent.qz_workout_name),
    service_category_id: categoryId(db, sent.service_category_id),
    qz_start_notes: text(sent.qz_start_notes),
    qz_end_notes: text(sent.qz_end_notes),
    qz_exercises,
  };
}

export function legacyPlanFrom(db: Db, sent: Body, before: WorkoutRecord) {
  // A plan keeps an exercise that has left the library.
  const held = before.legacy_exercises.flatMap((exercise) => [exercise, ...exercise.sub_exercises]);
  // Calls itself for sub-exercises, so one unknown exercise further down refuses the whole plan.
  const exerciseFrom = (exercise: Body): LegacyPlanExercise => {
    // The library is asked first, then the exercises the plan held before. Id and name come from
    // the one found, so a name sent along has no effect.
    const known = db.exercises.get(exercise.id) ?? held.find(({ id }) => id === text(exercise.id));
    if (!known) throw new Refusal('One of the exercises no longer exists');
    const sets = (exercise.sets ?? {}) as Body;
    return {
      id: known.id,
      name: known.name,
      // An exercise of the library brings its own kind along, such as "Strength".
      type: Object.values(Exercise.EXERCISE_TYPE).find((type) => type === exercise.type) ?? 'Sets',
      note: text(exercise.note),
      exercises_count: int(exercise.exercises_count),
      sets: { names: listOf(sets.names).map(text), values: listOf(sets.values).map((row) => listOf(row).map(text)) },
      sub_exercises: listOf(exercise.sub_exercises).map(exerciseFrom),
    };
  };
  return {
    name: planName(sent.name),
    service_category_id: categoryId(db, sent.service_category_id),
    legacy_exercises: listOf(sent.exercises).map(exerciseFrom),
  };
}
