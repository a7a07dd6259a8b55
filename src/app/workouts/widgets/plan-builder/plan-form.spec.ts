import { Exercise } from '#core/models/training/exercise';
import { addMember, addSet, batchesFromStored, batchesToRecord, entryLabel, moveDown, newBatch } from './plan-form';

const record = (name: string, batch_id: number, mode: string, more = {}) => ({
  name,
  notes: '',
  mode,
  exercise_id: null,
  batch_id,
  ...more,
});
const sets = (cells: Record<string, unknown>) => ({
  exercise_sets: [Object.entries(cells).map(([name, value]) => ({ name, value }))],
});
const open = (...records: object[]) => batchesFromStored(records.map((one) => new Exercise(one)));

const squat = record('Squat', 1, 'superset', sets({ kg: 62.5, Reps: 8, 'RPE (0-10)': 7, 'REST (SEC)': 90 }));
const lunge = record('Lunge', 1, 'superset');

it('saves a stored plan as it was, its batches in numeric order and without gaps', () => {
  const batches = open(record('Finisher', 10, 'circuit'), record('Row', 2, 'single'), squat, lunge);
  expect(batchesToRecord(batches)).toEqual({
    1: [squat, lunge],
    2: [record('Row', 2, 'single')],
    3: [record('Finisher', 3, 'circuit')],
  });
});

it.each([
  ['kg', ' ', 0],
  ['kg', '7,5', 7.5],
  ['kg', 'max', ''],
  ['Not applicable (skip)', '12', ''],
])('saves a cell of %j that holds %j as %j', (name, typed, value) => {
  const [saved] = batchesToRecord(open(record('Row', 1, 'single', sets({ [name]: typed }))))[1]!;
  expect(saved?.exercise_sets).toEqual([[{ name, value }]]);
});

it('exchanges a lead with its first member, sets included', () => {
  expect(batchesToRecord([moveDown(open(squat, lunge)[0]!, 0)])).toEqual({ 1: [lunge, squat] });
});

it('makes a new set as wide as the columns', () => {
  const [wide, bare] = open(squat, lunge)[0]!.entries.map(addSet);
  expect(wide?.exercise_sets[1]).toHaveLength(4);
  expect(bare?.exercise_set_options).toEqual(['kg', 'Reps', 'REST (SEC)']);
});

it('ends a superset at the letter z', () => {
  const batch = Array.from({ length: 30 }).reduce(addMember, newBatch('single'));
  expect(entryLabel(batch, 1, batch.entries.length - 1)).toBe('2.z)');
});

it('knows an exercise again when somebody has added one above it', () => {
  const keysIn = (batches: ReturnType<typeof open>) => batches.map(({ key, entries }) => [key, entries[0]!.key]);
  const before = keysIn(open(squat));
  expect(keysIn(open(record('Row', 1, 'single'), { ...squat, batch_id: 2 }))[1]).toEqual(before[0]);
});
