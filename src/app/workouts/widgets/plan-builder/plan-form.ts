import { keysOf } from '#core/base/records-by-id';
import { plainText } from '#core/format/plain-text';
import { Exercise, EXERCISE_MODES, ExerciseMode } from '#core/models/training/exercise';
import { withPoint } from '#core/ui/form/number-rules';
import { convertNumberToAlphabet, SET_OPTION_NOT_APPLICABLE, SET_OPTION_REST } from '../../data/plan-labels';
import { QzPlanRecord } from '../../data/plan-requests';

const { SINGLE, SUPERSET } = EXERCISE_MODES;
const DEFAULT_COLUMNS = ['kg', 'Reps', SET_OPTION_REST];
/** The lead is "a", so the last member is "z". */
const MOST_MEMBERS = 25;

export type CellValue = string | number;

/** An exercise or a circuit in the builder. */
export interface PlanEntry {
  /** Tells entries apart while they are edited and moved. */
  readonly key: symbol;
  readonly name: string;
  readonly notes: string;
  readonly exercise_id: string | null;
  readonly mode: ExerciseMode;
  readonly exercise_set_options: readonly string[];
  readonly exercise_sets: readonly (readonly CellValue[])[];
}

/** One card of the builder: its lead, then the members of its superset. */
export interface PlanBatch {
  readonly key: symbol;
  readonly entries: readonly PlanEntry[];
}

const newEntry = (mode: ExerciseMode): PlanEntry => ({
  key: Symbol(),
  name: '',
  notes: '',
  exercise_id: null,
  mode,
  exercise_set_options: DEFAULT_COLUMNS,
  exercise_sets: [],
});

export const newBatch = (mode: ExerciseMode): PlanBatch => ({ key: Symbol(), entries: [newEntry(mode)] });

/** What an empty plan begins with: the same each time, like the stored ones, so that its field stays when the plan loads again. */
const FIRST_BATCH = newBatch(SINGLE);

export function batchesFromStored(exercises: readonly Exercise[] | null | undefined): readonly PlanBatch[] {
  if (!exercises?.length) return [FIRST_BATCH];
  const keys = keysOf(exercises.map(({ name }) => plainText(name)));
  const rows = exercises.map((record, index) => ({ record, key: keys[index]! }));
  return [...Map.groupBy(rows, ({ record }) => Number(record.batch_id))]
    .sort(([a], [b]) => a - b)
    .map(([, members]) => ({
      key: members[0]!.key,
      entries: members.map(({ record, key }, index) => ({
        key,
        name: plainText(record.name),
        notes: record.notes ?? '',
        exercise_id: record.exercise_id ?? null,
        mode: !index && members.length > 1 ? SINGLE : (record.mode ?? SINGLE),
        exercise_set_options: record.exercise_sets?.at(-1)?.map(({ name }) => name) ?? [],
        exercise_sets: record.exercise_sets?.map((row) => row.map(({ value }) => value ?? '')) ?? [],
      })),
    }));
}

export function batchesToRecord(batches: readonly PlanBatch[]): QzPlanRecord['exercises'] {
  const toRecords = ({ entries }: PlanBatch, batch_id: number) =>
    entries.map(({ name, notes, mode, exercise_id, exercise_set_options: columns, exercise_sets: rows }, index) => ({
      name,
      notes,
      mode: !index && entries.length > 1 ? SUPERSET : mode,
      exercise_id,
      batch_id,
      ...(rows.length > 0 && {
        exercise_sets: rows.map((row) => columns.map((name, at) => ({ name, value: savedValue(name, row[at]) }))),
      }),
    }));
  return Object.fromEntries(batches.map((batch, index) => [index + 1, toRecords(batch, index + 1)]));
}

/** An empty cell is 0. */
function savedValue(column: string, cell: CellValue = ''): CellValue {
  const number = Number(withPoint(String(cell)));
  return column === SET_OPTION_NOT_APPLICABLE || !Number.isFinite(number) ? '' : number;
}

export function addMember(batch: PlanBatch): PlanBatch {
  const entries = batch.entries.with(0, { ...batch.entries[0]!, mode: SUPERSET });
  return { ...batch, entries: entries.length > MOST_MEMBERS ? entries : [...entries, newEntry(SUPERSET)] };
}

/** Exchanges the entry at this position with the one below it. */
export function moveDown(batch: PlanBatch, index: number): PlanBatch {
  const pair = batch.entries.slice(index, index + 2).map((entry) => ({ ...entry, mode: SUPERSET }));
  return { ...batch, entries: batch.entries.toSpliced(index, 2, ...pair.reverse()) };
}

export function addSet(entry: PlanEntry): PlanEntry {
  const columns = entry.exercise_sets.length ? entry.exercise_set_options : DEFAULT_COLUMNS;
  return { ...entry, exercise_set_options: columns, exercise_sets: [...entry.exercise_sets, columns.map(() => '')] };
}

/** "2" alone, or "2.a)", "2.b)" in a superset. Both positions count from 0. */
export const entryLabel = ({ entries }: PlanBatch, position: number, index: number): string =>
  entries.length > 1 ? `${position + 1}.${convertNumberToAlphabet(index + 1)})` : String(position + 1);
