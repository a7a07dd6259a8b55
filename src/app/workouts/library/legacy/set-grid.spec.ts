/*
 * Checks that sets survive the way from stored text to grid and back, and how plan and recorded
 * tables are labelled and filled. The tests share one exercise with two sets but a count of 4, so
 * that count and number of rows can be told apart.
 */
import { Exercise } from '#core/models/training/exercise';
import { planBlocks, recordedBlocks } from './plan-tables';
import {
  fitRows,
  normalizeExercise,
  offeredMeasurements,
  readCell,
  readGrid,
  withMeasurement,
  writeCell,
  writeGrid,
} from './set-grid';

/**
 * "8-12" is no single number, so it survives only through the text kept in the cell.
 */
const sets = {
  names: ['Reps', 'Weight', 'Rest Period'],
  values: [
    ['8-12', '22.5 stone', '1m 30s'],
    ['6', '25 kg', '2m 0s'],
  ],
};
const exercise = new Exercise({ id: '5', type: 'Sets', exercises_count: 4, sets });
const grid = readGrid(exercise, undefined);

it('leaves what was not touched as it was stored', () => expect(writeGrid(exercise, grid).sets).toEqual(sets));

it.each([
  ['Weight', '22.5 kg', [22.5], '22.5 kg'],
  ['Weight', '20 lbs', [null], '0 lbs'],
  ['Reps', '8-12', [10], '10'],
  ['Time', '1m 30s', [null, 45], '0m 45s'],
])('writes %s %j, changed to %j, as %j', (measurement, text, value, written) => {
  // Clearing `stored` stands for an edit; otherwise the old text would be returned whatever the
  // value.
  expect(writeCell({ ...readCell(measurement, text), value, stored: undefined })).toBe(written);
});

it('counts the rows of an exercise that has no count', () => {
  // Without a count the two rows are counted; with one, 4 stays although the grid has two rows.
  expect(writeGrid(new Exercise({ sets }), grid).exercises_count).toBe(2);
  expect(writeGrid(exercise, grid).exercises_count).toBe(4);
});

it('makes an empty table of an empty list, in sub-exercises too', () => {
  const none = { names: [], values: [], records: [] };
  const subs = [{ sets: [], sub_exercises: false }, { sets }];
  expect(normalizeExercise(new Exercise({ sets: [], sub_exercises: subs }))).toMatchObject({
    sets: none,
    sub_exercises: [{ sets: none, sub_exercises: [] }, { sets }],
  });
});

it('repeats the last row up to the count, and has one row for a circuit', () => {
  expect(writeGrid(exercise, fitRows(grid, 'Sets', 3)).sets.values).toEqual([...sets.values, sets.values[1]]);
  expect(fitRows(grid, 'Circuits/Rounds', 3)).toHaveLength(1);
  // An empty grid has no last row to repeat, so it stays empty.
  expect(fitRows([], 'Sets', 3)).toEqual([]);
});

it('offers each measurement once, except the one for "no measurement"', () => {
  // The columns are now Skip, Weight and Rest Period. Reps is free again, Weight is taken, and
  // Skip is offered although it is in use.
  const skipped = withMeasurement(grid, 0, 'Skip');
  expect(offeredMeasurements(skipped, { W: 'Weight', R: 'Reps', NA: 'Skip' })).toEqual(['Reps', 'Skip']);
});

it.each([
  ['Sets', 'Sets', '1'],
  ['Supersets', '4', ''],
  ['Circuits/Rounds', 'Circuits/Rounds', '4'],
])('labels the table of %j with %j and its first row with %j', (type, corner, label) => {
  const { head, rows } = planBlocks([exercise.with({ type })])[0]!.tables[0]!;
  expect([head[0], rows[0]?.[0]]).toEqual([corner, label]);
});

it('finds recorded values by id and position, sub-exercises counted', () => {
  // Lead and sub-exercise share the id 5, so only the position tells them apart. "9-1" matches
  // nothing and gives no block.
  const lead = new Exercise({ id: '5', sets: [], sub_exercises: [exercise] });
  const first = { 'exercises[5-2][1][Reps][]': '9', 'exercises[5-2][1][Rest Period][]': { min: 1, sec: 5 } };
  const blocks = recordedBlocks([lead], { '9-1': {}, '5-2': { type: 'Sets', sets: { 1: first } } });
  expect(blocks.map(({ tables }) => tables[0]?.rows)).toEqual([
    [
      ['1', '9', '', '1m 5s'],
      ['2', '', '', ''],
    ],
  ]);
});
