/*
 * Checks the rows of the workout tabs and the entries of the assignment menu, each from a table of
 * cases. Rest days are shared by the tab cases, while the workouts, tab, order and paging state
 * vary.
 */
import { Workout } from '#core/models/training/workout';
import { arrangeEntries, toAssignedWorkout, toRestDay } from './assigned-workouts';
import { assignmentEntries } from './plan-actions';

const march = (day: number) => `2026-03-${day}`;
const restDays = [11, 13, 15, 17, 19, 25].map((day) => toRestDay({ id: String(day), assigned_day: march(day) }));

// In the first case workouts reach only to the 17th, so rest days 19 and 25 stay hidden. In the
// third, `isComplete` lifts that limit and they show.
it.each([
  ['upcoming', 'asc', false, [15, 17], '15 rest15 rest17 17'],
  ['upcoming', 'desc', false, [20], '20 rest19 rest17 rest15'],
  ['upcoming', 'asc', true, [], 'rest15 rest17 rest19 rest25'],
  ['past', 'asc', false, [12, 14, 15], '12 rest13 14'],
  ['past', 'desc', true, [12], 'rest13 12 rest11'],
  ['unscheduled', 'asc', true, [], ''],
] as const)('on the 15th, %s %s (complete: %s) with workouts on %j shows %j', (tab, order, isComplete, days, rows) => {
  const loaded = days.map((day) => toAssignedWorkout({ assigned_date: march(day) }));
  const entries = arrangeEntries(loaded, restDays, { tab, order, isComplete, today: march(15) });
  expect(entries.map(({ is_rest_day, day }) => (is_rest_day ? 'rest' : '') + day.slice(-2)).join(' ')).toBe(rows);
});

// Only entries with `shown` are compared, in menu order; the flags arrive as text, number or
// boolean.
it.each([
  [{ is_active: '1', is_qz_workout: 1, assigned_date: march(15) }, 'duplicate edit shift download unassign'],
  [{ is_active: true, isCompleted: true }, 'duplicate download undo email unassign archive'],
  [{ is_active: '0', is_qz_workout: 1 }, 'duplicate download unassign restore'],
])('the menu of %j offers %s', (record, keys) => {
  const entries = assignmentEntries(new Workout(record)).filter(({ shown }) => shown);
  expect(entries.map(({ key }) => key).join(' ')).toBe(keys);
});
