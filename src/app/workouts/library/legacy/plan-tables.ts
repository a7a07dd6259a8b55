/*
 * Turns exercises into plain text tables for reading, in two ways. `planBlocks` shows what is
 * planned, and `recordedBlocks` shows what was recorded, with rows and columns still taken from
 * the plan. Both give the same `PlanBlock` shape, so one widget can draw either.
 */
import { Exercise, ExerciseSets, RestPeriod } from '#core/models/training/exercise';
import { valueFinder } from '../../data/value-finder';
import { subsOf, typeOf } from './set-grid';

const { Supersets, CircuitsRounds } = Exercise.EXERCISE_TYPE;

/** The sets of one exercise as they are shown. The first cell of `head` and of each row is its label. */
export interface SetTable {
  readonly exercise: Exercise;
  readonly prefix: string;
  readonly head: readonly string[];
  readonly rows: readonly (readonly string[])[];
}

/** An exercise, then its sub-exercises. */
export interface PlanBlock {
  readonly tables: readonly SetTable[];
  readonly note?: string;
}

/** The server sends an empty list for an exercise without sets. */
const setsOf = ({ sets }: Exercise) =>
  ({ names: sets?.names ?? [], values: Array.isArray(sets?.values) ? sets.values : [] }) as ExerciseSets;

function textOf(value: unknown): string {
  // Null and undefined become blank, but 0 stays "0". An object is taken as a rest period: min 1
  // and sec 5 give "1m 5s".
  if (!value || typeof value !== 'object') return String(value ?? '');
  const { min, sec } = value as RestPeriod;
  return `${min}m ${sec}s`;
}

export function planBlocks(exercises: readonly Exercise[]): PlanBlock[] {
  const table = (exercise: Exercise, prefix: string, corner: string, label: (row: number) => string): SetTable => {
    const { names, values } = setsOf(exercise);
    // A blank corner is kept while there are names, so that the head has as many cells as a full
    // row.
    const head = corner || names.length ? [corner, ...names] : [];
    return { exercise, prefix, head, rows: values.map((row, index) => [label(index + 1), ...row.map(textOf)]) };
  };
  return exercises.map((exercise) => {
    const type = typeOf(exercise);
    const count = String(exercise.exercises_count ?? '');
    // With a count of 4, a superset has "4" in the corner and unlabelled rows, a circuit has "4"
    // as its row label, and other types number their rows 1, 2, 3.
    const lead =
      type === Supersets
        ? table(exercise, 'Supersets: ', count, () => '')
        : table(exercise, '', type, (row) => (type === CircuitsRounds ? count : String(row)));
    return { tables: [lead, ...subsOf(exercise).map((sub) => table(sub, '', '', () => ''))], note: exercise.note };
  });
}

export interface RecordedMember {
  readonly type?: string;
  readonly record_id?: string;
  readonly sets?: Readonly<Record<string, Readonly<Record<string, unknown>>>>;
}

/** What was recorded, by "{id}-{position}". Positions count from 1, over exercises and sub-exercises alike. */
export function recordedBlocks(
  exercises: readonly Exercise[],
  data: Readonly<Record<string, RecordedMember>>,
): PlanBlock[] {
  const flat = exercises.flatMap((exercise) => [exercise, ...subsOf(exercise)]);
  // Exercise 5 with sub-exercise 7, followed by exercise 8, gives "5-1", "7-2" and "8-3".
  const byKey = new Map(flat.map((exercise, index) => [`${exercise.id}-${index + 1}`, exercise]));
  return Object.entries(data).flatMap(([key, { type = '', sets }]) => {
    const exercise = byKey.get(key);
    if (!exercise) return [];
    // Values are looked up by name, not by column, so a repeated name would only show the same
    // values twice.
    const names = [...new Set(setsOf(exercise).names)];
    // The planned sets decide the number of rows; a set with nothing recorded has blank cells.
    const rows = setsOf(exercise).values.map((_, index) => {
      const set = index + 1;
      const find = valueFinder(sets?.[set]);
      return [String(set), ...names.map((name) => textOf(find(`exercises[${key}][${set}][${name}][]`)))];
    });
    return { tables: [{ exercise, prefix: '', head: [type, ...names], rows }], note: exercise.note };
  });
}
