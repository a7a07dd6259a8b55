import { modelsOf } from '#core/format/lists';
import { Exercise, ExerciseSets } from '#core/models/training/exercise';

const { Sets, CircuitsRounds } = Exercise.EXERCISE_TYPE;

/** By its key (T, RP, W, R, S, D, NA) the name of each measurement. */
export type MeasurementTypes = Readonly<Record<string, string>>;

export interface SetCell {
  readonly measurement: string;
  /** Minutes and seconds for a time, else one number. Null is an emptied field. */
  readonly value: readonly (number | null)[];
  readonly unit: string;
  /** The text that was read. It is written back as it is, until the cell is changed. */
  readonly stored?: string;
}

/** A row for each set, a cell for each measurement. */
export type SetGrid = readonly (readonly SetCell[])[];

export const unitsOf = (measurement: string) => Exercise.EXERCISE_MEASUREMENT_UNITS[measurement] ?? [];
const isTime = (measurement: string) => measurement === 'Time' || measurement === 'Rest Period';
const hasSets = ({ sets }: Exercise) => !!sets?.names?.length && !!sets.values?.length;

export const typeOf = ({ type }: Exercise): string =>
  type === 'CircuitsRounds'
    ? CircuitsRounds
    : (Object.values(Exercise.EXERCISE_TYPE).find((one) => one === type) ?? Sets);

export const subsOf = ({ sub_exercises }: Exercise): Exercise[] => modelsOf(Exercise, sub_exercises);

/** The server sends an empty list for an exercise without sets, and is sent an empty table back. */
export const normalizeExercise = (exercise: Exercise): Exercise =>
  exercise.with({
    sets: Array.isArray(exercise.sets) ? { names: [], values: [], records: [] } : exercise.sets,
    sub_exercises: subsOf(exercise).map(normalizeExercise),
  });

/** An exercise of the library as it joins a plan. */
export function withDefaultSets(exercise: Exercise, defaults: ExerciseSets | undefined): Exercise {
  const sets = !hasSets(exercise) && defaults && { sets: defaults, exercises_count: defaults.values.length };
  return normalizeExercise(exercise).with({ ...sets, type: exercise.type || Sets });
}

export function readCell(measurement: string, stored: string): SetCell {
  if (isTime(measurement)) {
    const [min = '', sec = ''] = stored.trim().split(/\s+/);
    return { measurement, value: [parseInt(min, 10) || 0, parseInt(sec, 10) || 0], unit: '', stored };
  }
  // Of a text such as "8-12" no unit is left over.
  return { measurement, value: [parseFloat(stored) || 0], unit: stored.replace(/[\d\s.,-]/g, ''), stored };
}

export function writeCell({ measurement, value: [first, second], unit, stored }: SetCell): string {
  return stored ?? (isTime(measurement) ? `${first ?? 0}m ${second ?? 0}s` : `${first ?? 0} ${unit}`.trim());
}

/** An exercise without any set starts from the default. */
export function readGrid(exercise: Exercise, defaults: ExerciseSets | undefined): SetGrid {
  const { names = [], values = [] } = (hasSets(exercise) ? exercise.sets : defaults) ?? {};
  return values.map((row) => names.map((name, column) => readCell(name, String(row[column] ?? ''))));
}

export function writeGrid(exercise: Exercise, grid: SetGrid): Exercise {
  const names = grid[0]?.map(({ measurement }) => measurement) ?? [];
  return exercise.with({
    sets: { ...exercise.sets, names, values: grid.map((row) => row.map(writeCell)) },
    exercises_count: Number(exercise.exercises_count) ? exercise.exercises_count : grid.length,
  });
}

/** A circuit has one row, whatever its count. New rows repeat the last. */
export function fitRows(grid: SetGrid, type: string, count: number): SetGrid {
  const length = type === CircuitsRounds ? 1 : count;
  return grid.length ? Array.from({ length }, (_, row) => grid[row] ?? grid.at(-1)!) : grid;
}

/** Only "Not Applicable" may stand in several columns. */
export const offeredMeasurements = (grid: SetGrid, types: MeasurementTypes): string[] =>
  Object.entries(types)
    .filter(([key, name]) => key === 'NA' || !grid[0]?.some(({ measurement }) => measurement === name))
    .map(([, name]) => name);

export function withMeasurement(grid: SetGrid, column: number, measurement: string): SetGrid {
  const cell = isTime(measurement) ? { value: [0, 0], unit: '' } : { value: [0], unit: unitsOf(measurement)[0] ?? '' };
  return grid.map((row) => row.with(column, { measurement, ...cell }));
}
