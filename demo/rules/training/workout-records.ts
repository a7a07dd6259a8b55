/*
 * Stores what a client did in a workout and reads it back for answers and graphs. A record has
 * room for two forms of results: `sets`, matched to the plan by batch and place, and
 * `legacy_results` with `legacy_ticks`, matched by a key of exercise id and position. Names are
 * looked up in the plan that the record points to, so that plan has to exist. `measuresOf` brings
 * both forms into one, which `graphAnswer` groups by exercise, set, measure and day.
 */
import { businessMidnight } from '#core/format/business-time';
import type { ByClient, ByTrainer } from '../../engine/action';
import type { Db } from '../../records/db';
import type { TrainingAssignmentRecord } from '../../records/training';
import type { LegacyPlanExercise, WorkoutRecord } from '../../records/workouts';
import type { LegacyResults, WorkoutResultRecord } from '../../records/workouts-assignment';
import { libraryIdOf, planAnswer } from './plans';

type Assignment = TrainingAssignmentRecord;
type Result = WorkoutResultRecord;

/**
 * Columns whose cells hold minutes and seconds instead of a value with an optional unit.
 */
const TIMES = ['Time', 'Rest Period'];

/** A client's records of a plan and of its copies, oldest first. */
export const recordsOfPlan = (db: Db, client_id: string, planId: unknown): Result[] =>
  db.workout_records
    .where((record) => record.client_id === client_id && libraryIdOf(db, record.plan_id) === libraryIdOf(db, planId))
    .sort((a, b) => a.date.localeCompare(b.date));

export function addRecord(
  db: Db,
  { id: assignment_id, client_id, plan_id }: Assignment,
  values: Partial<Result> & { date: string },
): Result {
  // Made anew on each call, so records do not share these lists. `values` is spread after it and
  // replaces what it brings.
  const blank = { sets: [], summary: '', batch_notes: [], legacy_results: {}, legacy_ticks: [] };
  return db.workout_records.add({ client_id, plan_id, assignment_id, ...blank, ...values });
}

export function removeRecord(db: Db, { id, assignment_id }: Result): void {
  db.workout_records.remove({ id });
  // Completions are filed under the assignment and not under the record, so they are removed by
  // that key.
  db.exercise_completions.remove({ assignment_id });
}

function legacyExercises({ legacy_exercises }: WorkoutRecord): Map<string, LegacyPlanExercise> {
  // Sub-exercises follow directly after their exercise, and the position in this flat run goes
  // into the key, which keeps repeated exercises apart. An exercise a with sub-exercise b, then a
  // again, gives a-1, b-2 and a-3. Reordering a plan changes the keys that its records are matched
  // by.
  const all = legacy_exercises.flatMap((exercise) => [exercise, ...exercise.sub_exercises]);
  return new Map(all.map((exercise, index) => [`${exercise.id}-${index + 1}`, exercise]));
}

/** Records the plan's own targets, all of them done. */
export function completeAsPlanned(db: Db, assignment: Assignment, date: string): Result {
  const plan = db.workouts.get(assignment.plan_id)!;
  // A completion takes the `id` of the plan's entry, whereas the sets further down take the
  // entry's `exercise_id`. The two are different ids.
  for (const { id: exercise_id, batch_id } of plan.qz_exercises) {
    db.exercise_completions.add({ assignment_id: assignment.id, exercise_id, batch_id, status: 'completed' });
  }
  // The batch number is stored as text and the place counts from 1, although `superset_id` starts
  // at 0. `measuresOf` reverses both when it matches sets to exercises.
  const sets = plan.qz_exercises.flatMap(({ exercise_id, batch_id, superset_id, exercise_sets }) =>
    exercise_sets.map((data) => ({
      exercise_id,
      exercise_batch_id: String(batch_id),
      exercise_number_in_workout: superset_id + 1,
      values_of_set: { data },
    })),
  );
  const legacy_results: LegacyResults = {};
  const legacy_ticks: string[] = [];
  for (const [key, { sets }] of legacyExercises(plan)) {
    sets.values.forEach((row, index) => {
      // Cells are stored in parts: '1m 30s' under 'Rest Period' becomes 1 and 30, and '10 kg'
      // under 'Weight' becomes 10 and kg. A missing time leaves an empty list, another missing
      // cell a single empty string.
      const cells = sets.names.map(
        (name, at) =>
          [name, TIMES.includes(name) ? (row[at]?.match(/\d+/g) ?? []) : (row[at] ?? '').split(' ')] as const,
      );
      (legacy_results[key] ??= {})[index + 1] = Object.fromEntries(cells);
      // `legacyRecordAnswer` builds the same text to look up the tick, so the two must change
      // together.
      legacy_ticks.push(`exercises[${key}][${index + 1}]`);
    });
  }
  return addRecord(db, assignment, { date, sets, legacy_results, legacy_ticks });
}

export function assignedWorkoutAnswer(db: Db, assignment: Assignment) {
  const { id, client_id, plan_id, assigned_date } = assignment;
  const plan = planAnswer(db, db.workouts.get(plan_id)!);
  const records = recordsOfPlan(db, client_id, plan_id);
  // The record of this very assignment, while `records` spans the plan and all its copies. Below,
  // a previous workout is one other than `own` from before the assigned day, or from whatever day
  // if none is assigned. Dates are compared as text, so they must be in a form that sorts by time.
  const own = db.workout_records.find({ assignment_id: id });
  return {
    ...plan,
    assign_id: id,
    title: plan.name,
    assigned_date,
    completed_record_date: own?.date ?? '',
    is_completed_workout: !!own,
    is_active: !!assignment.is_active,
    is_recurring: !!assignment.series_id,
    program_client_assign_id: assignment.program_assignment_id,
    has_previous_recorded_workout: records.some(
      (record) => record !== own && (!assigned_date || record.date < assigned_date),
    ),
    first_recorded_workout_date: records[0]?.date ?? '',
  };
}

export const recordedSets = ({ id, sets, date }: Result) => sets.map((set) => ({ ...set, record_id: id, date }));
export const recordNotes = ({ summary, batch_notes }: Result) => ({
  workout_notes: summary,
  record_exercises_notes: batch_notes,
});

/** A first-generation record by exercise key, with its values under the names of their form fields. */
export function legacyRecordAnswer(db: Db, record: Result) {
  const exercises = legacyExercises(db.workouts.get(record.plan_id)!);
  return Object.fromEntries(
    Object.entries(record.legacy_results).map(([key, results]) => {
      // If the plan no longer has this key, the id is read from the part before the first hyphen,
      // and general words fill in for name and type.
      const { id, name, type } = exercises.get(key) ?? { id: key.split('-')[0], name: 'Exercise', type: 'Sets' };
      const sets: Record<string, Record<string, string | object>> = {};
      const sets_schedule: Record<string, { is_finished: string }> = {};
      for (const [set, cells] of Object.entries(results)) {
        const setKey = `exercises[${key}][${set}]`;
        sets_schedule[setKey] = { is_finished: record.legacy_ticks.includes(setKey) ? '1' : '0' };
        for (const [column, cell] of Object.entries(cells)) {
          (sets[set] ??= {})[`${setKey}[${column}][]`] = TIMES.includes(column)
            ? { min: cell[0], sec: cell[1] }
            : cell.join(' ');
        }
      }
      // The columns are read from set 1; without that set the list is empty.
      const headers = Object.keys(results[1] ?? {});
      return [key, { id, name, type, image_url: '', headers, record_id: record.id, sets_schedule, sets }] as const;
    }),
  );
}

/** For each exercise of a record, its sets as numbers by measure. */
function measuresOf(db: Db, record: Result) {
  const plan = db.workouts.get(record.plan_id)!;
  // Times become seconds: 1 and 30 give 1 * 60 + 30 = 90. Of other cells only the first part is
  // used, so 10 and kg give 10. A missing part results in NaN, which `graphAnswer` turns into 0.
  const legacy = Object.entries(record.legacy_results).map(([key, results]) => ({
    name: legacyExercises(plan).get(key)?.name ?? 'Exercise',
    key,
    sets: Object.values(results).map((cells) =>
      Object.entries(cells).map(([name, [first, second]]) => ({
        name,
        value: TIMES.includes(name) ? Number(first) * 60 + Number(second) : Number(first),
      })),
    ),
  }));
  const qz = plan.qz_exercises.map(({ name, batch_id, superset_id }) => ({
    name,
    key: `${batch_id}-${superset_id}`,
    sets: record.sets
      .filter((set) => Number(set.exercise_batch_id) === batch_id && set.exercise_number_in_workout === superset_id + 1)
      .map((set) => set.values_of_set.data),
  }));
  // The form that a record does not use has no sets and drops out here, as does an exercise that
  // was not recorded.
  return [...legacy, ...qz].filter(({ sets }) => sets.length);
}

export function graphAnswer({ db, business }: ByTrainer | ByClient, records: readonly Result[]) {
  const series = new Map<string, { name: string; sets: Record<string, Record<number, number>>[] }>();
  for (const record of records) {
    const time = businessMidnight(record.date, business.timezone);
    for (const { key, name, sets } of measuresOf(db, record)) {
      // One entry per key gathers the sets of all records, and its name comes from the first
      // record that has the key. Two records of the same day share a time, so the later one in the
      // list overwrites equal measures of the same set.
      const known = series.get(key) ?? { name, sets: [] };
      series.set(key, known);
      sets.forEach((cells, index) => {
        for (const { name, value } of cells.filter((cell) => !/^not applicable/i.test(cell.name))) {
          ((known.sets[index] ??= {})[name] ??= {})[time] = Number(value) || 0;
        }
      });
    }
  }
  // The plan of the first record names every line. Without records the name is empty and so is the
  // data.
  const workout_name = db.workouts.get(records[0]?.plan_id)?.name ?? '';
  const entries = [...series].map(([key, { name, sets }]) => {
    const lines = sets.map((values, index) => ({
      hash: `Set ${index + 1}`,
      multi_values: { [workout_name]: [values] },
    }));
    return [key, { name, workout_name, headers: Object.keys(sets[0] ?? {}), sets: lines }] as const;
  });
  return { data: Object.fromEntries(entries) };
}
