import { isTrue, toBit } from '#core/format/checks';
import { isObject } from '#core/format/objects';
import { Exercise } from '#core/models/training/exercise';
import { valueFinder } from '../../data/value-finder';

type Entry = string | number;

export interface LegacyCell {
  readonly value?: Entry;
  readonly unit?: string;
  readonly min?: Entry;
  readonly sec?: Entry;
}

export interface LegacySet {
  /** "exercises[12-1][2]": the second set of the first exercise, whose id is 12. */
  readonly key: string;
  readonly cells: readonly LegacyCell[];
  readonly isDone: boolean;
}

/** An exercise or a sub-exercise of a first-generation plan, as it is recorded. */
export interface LegacyTable {
  /** Its id and its running number through the whole plan: "12-1". */
  readonly key: string;
  readonly exercise: Exercise;
  /** Shared by an exercise and its sub-exercises. */
  readonly group: number;
  readonly names: readonly string[];
  readonly sets: readonly LegacySet[];
}

/** Recorded values under "set key[column][]", and ticks under the set key. */
export type LegacyValues = Readonly<Record<string, unknown>>;

export function cellKind(name: string): 'measure' | 'count' | 'time' | 'none' {
  if (['Weight', 'Speed', 'Distance'].includes(name)) return 'measure';
  if (['Rest Period', 'Time'].includes(name)) return 'time';
  return name === 'Reps' ? 'count' : 'none';
}

function toCell(name: string, stored: unknown): LegacyCell {
  if (isObject(stored)) return stored;
  const [kind, text] = [cellKind(name), String(stored ?? '')];
  if (kind === 'time') {
    const [min = '', sec = ''] = text.match(/\d+/g) ?? [];
    return { min, sec };
  }
  if (kind !== 'measure') return kind === 'count' ? { value: text } : {};
  const [value, unit] = text.split(' ');
  return { value, ...(unit && { unit }) };
}

export function toTables(exercises: readonly Exercise[]): readonly LegacyTable[] {
  const all = exercises.flatMap((lead, group) =>
    [lead, ...(lead.sub_exercises ?? [])].map((exercise) => ({ exercise, group })),
  );
  return all.map(({ exercise, group }, index) => {
    const key = `${exercise.id}-${index + 1}`;
    // An exercise without sets comes with an empty list in their place.
    const { names, values } = exercise.sets?.names ? exercise.sets : { names: [], values: [] };
    const sets = values.map((row, set) => ({
      key: `exercises[${key}][${set + 1}]`,
      cells: names.map((name, column) => toCell(name, row[column])),
      isDone: false,
    }));
    return { key, exercise, group, names, sets };
  });
}

/** A cell without a recorded value is emptied, but keeps its unit or its time. */
export function withValues(tables: readonly LegacyTable[], values: LegacyValues): readonly LegacyTable[] {
  const find = valueFinder(values);
  return tables.map((table) => ({
    ...table,
    sets: table.sets.map(({ key, cells }, index) => ({
      key,
      isDone: isTicked(find(key), index + 1),
      cells: table.names.map((name, column) => {
        const value = find(`${key}[${name}][]`);
        return { ...cells[column], ...(value === undefined || value === null ? { value: '' } : toCell(name, value)) };
      }),
    })),
  }));
}

/** A tick comes as `is_finished`, or as it was sent. */
const isTicked = (tick: unknown, set: number) => isTrue(isObject(tick) ? (tick['is_finished'] ?? tick[set]) : tick);

/** The values and ticks of a history answer. Its ticks are keyed by set key, or by the set's number. */
export function storedValues(data: object): LegacyValues {
  const exercises = Object.entries(data) as [string, { sets?: Record<string, object>; sets_schedule?: object }][];
  return Object.fromEntries(
    exercises.flatMap(([key, { sets, sets_schedule }]) => [
      ...Object.values(sets ?? {}).flatMap((values) => Object.entries(values)),
      ...Object.entries(sets_schedule ?? {}).map(([set, tick]) => [
        Number(set) ? `exercises[${key}][${set}]` : set,
        tick,
      ]),
    ]),
  ) as LegacyValues;
}

function toSent(name: string, { value, unit, min, sec }: LegacyCell = {}): readonly Entry[] {
  const kind = cellKind(name);
  if (kind === 'time') return [min || 0, sec || 0];
  return kind === 'measure' ? [value || 0, unit || 'kg'] : [value || 0];
}

export function toLegacyRecord(tables: readonly LegacyTable[]) {
  const valuesOf = ({ names, sets }: LegacyTable) =>
    Object.fromEntries(
      sets.map(({ cells }, set) => [
        set + 1,
        Object.fromEntries(names.map((name, column) => [name, toSent(name, cells[column])])),
      ]),
    );
  return {
    exercises: Object.fromEntries(tables.map((table) => [table.key, valuesOf(table)])),
    sets_schedule: Object.fromEntries(
      tables.flatMap(({ sets }) => sets.map(({ key, isDone }, set) => [key, { [set + 1]: toBit(isDone) }])),
    ),
  };
}
