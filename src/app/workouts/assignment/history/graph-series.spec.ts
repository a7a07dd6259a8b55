import { chartOf } from './graph-series';

const noon = (day: number) => new Date(2026, 2, day, 12).getTime() / 1000;
const set = (hash: string, kg: Record<number, number>) => ({ hash, multi_values: { Legs: [{ kg }] } });
const sets = [set('1', { [noon(2)]: 40, [noon(9)]: 45 }), set('2', { [noon(9)]: 50 })];

it.each([
  [1, ['Mar 09'], [50]],
  [5, ['Mar 02', 'Mar 09'], [40, 45]],
])('labels the set at %i with its own dates', (index, labels, data) => {
  expect(chartOf({ name: 'Squat', workout_name: 'Legs', sets }, 'kg', index)).toMatchObject({
    labels,
    values: [{ data }],
  });
});
