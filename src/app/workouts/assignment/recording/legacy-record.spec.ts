/*
 * Checks the way from plan exercises to the record that is sent, first untouched and then with
 * stored values laid over it.
 */
import { Exercise } from '#core/models/training/exercise';
import { storedValues, toLegacyRecord, toTables, withValues } from './legacy-record';

const sets = { names: ['Weight', 'Rest Period', 'Speed', 'Other'], values: [['12.5 lbs', '1m 30s', '9', 'x']] };
/**
 * The same id appears twice, so only the running number tells the two exercises apart.
 */
const tables = toTables([
  new Exercise({ id: '7', sets: [], sub_exercises: [{ id: '8', sets }] }),
  new Exercise({ id: '7', sets }),
]);

it('numbers sub-exercises along, and sends each cell by its kind', () => {
  const set = { Weight: ['12.5', 'lbs'], 'Rest Period': ['1', '30'], Speed: ['9', 'kg'], Other: [0] };
  expect(toLegacyRecord(tables)).toEqual({
    exercises: { '7-1': {}, '8-2': { 1: set }, '7-3': { 1: set } },
    sets_schedule: { 'exercises[8-2][1]': { 1: 0 }, 'exercises[7-3][1]': { 1: 0 } },
  });
});

// The same tick in three forms: as a finished flag, as it was sent, and under the bare set number.
it.each([{ 'exercises[8-2][1]': { is_finished: '1' } }, { 'exercises[8-2][1]': { 1: 1 } }, { 1: '1' }])(
  'starts from a stored result whose ticks are %j',
  (sets_schedule) => {
    const values = { 'exercises[8-2][1][Weight][]': 20, 'exercises[8-2][1][RestPeriod][]': { min: 2, sec: 5 } };
    const record = toLegacyRecord(withValues(tables, storedValues({ '8-2': { sets: { 1: values }, sets_schedule } })));
    // Weight keeps the plan's unit, while Speed has no stored value and falls to 0.
    expect(record.exercises['8-2']?.[1]).toMatchObject({
      Weight: ['20', 'lbs'],
      'Rest Period': [2, 5],
      Speed: [0, 'kg'],
    });
    expect(Object.values(record.sets_schedule)).toEqual([{ 1: 1 }, { 1: 0 }]);
  },
);
