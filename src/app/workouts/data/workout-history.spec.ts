import { WorkoutHistoryDetail, WorkoutHistoryList } from './workout-history';

const rest = { min: '1', sec: '30' };
const detail = new WorkoutHistoryDetail({
  workout_id: '4',
  date_history: '2026-01-05',
  data: {
    '12-1': {
      id: '12',
      name: 'Squat',
      image_url: 'squat.png',
      type: 'Strength',
      headers: ['Reps', 'Weight', 'Rest Period'],
      sets_schedule: { done: 1 },
      sets: {
        '2': { 'exercises[12-1][2][Weight][]': '0', 'exercises[12-1][2][Reps][]': '8-12' },
        '1': {
          'exercises[12-1][1][Rest Period][]': rest,
          'exercises[12-1][1][Weight][]': '82.5 kg',
          'exercises[12-1][1][Reps][]': '10',
        },
      },
    },
  },
});

it('makes a plan to look at, with a row for each set in the order of the columns', () => {
  const plan = detail.toWorkout();
  expect(plan).toMatchObject({ id: '4', date_history: '2026-01-05' });
  expect(plan.exercises[0]).toMatchObject({ id: '12', name: 'Squat', image_url: 'squat.png', type: 'Strength' });
  expect(plan.exercises[0]?.sets).toMatchObject({
    names: ['Reps', 'Weight', 'Rest Period'],
    values: [
      ['10', '82.5 kg', '1m 30s'],
      ['8-12', '0', ''],
    ],
  });
});

it('makes a plan to change, where a number with its unit is a number and all else stays as recorded', () => {
  const [squat] = detail.toOrignalWorkout().exercises;
  expect(squat?.sets_schedule).toEqual({ done: 1 });
  expect(squat?.sets.values).toEqual([
    [{ value: 10 }, { value: 82.5 }, rest],
    [{ value: '8-12' }, { value: '0' }, { value: '' }],
  ]);
});

it.each([
  ['12', 12],
  ['-5kg', -5],
  ['70%', 70],
  ['1:30', '1:30'],
  ['1,5', '1,5'],
  ['3 x 10', '3 x 10'],
  ['max', 'max'],
  ['', ''],
])('reads the recorded %j as %j', (recorded, value) => {
  const data = { '1-1': { headers: ['Reps'], sets: { '1': { 'exercises[1-1][1][Reps][]': recorded } } } };
  expect(new WorkoutHistoryDetail({ data }).toOrignalWorkout().exercises[0]?.sets.values).toEqual([[{ value }]]);
});

it('lists the recorded days, also when there are none', () => {
  expect(new WorkoutHistoryList({ data: [{ id: '1', date: '2026-01-05' }] }).data[0]?.dateText).toBe('05, Jan 2026');
  expect(new WorkoutHistoryList({ workout_id: '4' }).data).toEqual([]);
  expect(new WorkoutHistoryDetail({ workout_id: '4' }).toWorkout().exercises).toEqual([]);
});
