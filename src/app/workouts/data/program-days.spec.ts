import { toSavedDay, toWeeks } from './program-days';

it('saves the weeks as they were loaded, in numeric order, with open days where there is no record', () => {
  const open = { unassigned_day: true };
  const weeks = toWeeks([
    { program_week_number: '10', program_day_number: '6', workouts_day: {} },
    { program_week_number: '9', program_day_number: 4, is_rest_day: '0', workouts_day: { 7: 'Legs', 12: 'Core' } },
    { program_week_number: '9', program_day_number: 0, is_rest_day: '1' },
  ]);
  expect(weeks.map((days) => days.map(toSavedDay))).toEqual([
    [{ is_rest_day: true }, open, open, open, { workouts_day: '7,12' }, open, open],
    [open, open, open, open, open, open, null],
  ]);
});
