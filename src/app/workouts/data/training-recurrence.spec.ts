import { TrainingRecurrenceForm } from './training-recurrence';

it.each([
  ['2026-11-30', '3', '2027-02-28'],
  ['2027-11-30', '3', '2028-02-29'],
  ['2026-08-31', '6', '2027-02-28'],
  ['2026-08-31', 'custom', ''],
])('from %s, the end choice %s ends on %j', (start, choice, end) => {
  const form = new TrainingRecurrenceForm('nutrition');
  form.setEndType(choice);
  form.setStartDate(start);
  expect(form.repeatEnd).toBe(end);
});

it('sends weekdays only for weekly types, and the day of the month only for a monthly one', () => {
  const form = new TrainingRecurrenceForm('nutrition', '2026-03-08');
  form.setWeekday('1', true);
  expect(form.toRule()).toMatchObject({ nutrition_start_date: '2026-03-08', repeat_on: 1, repeat_days: ['1', '7'] });
  form.setRepeatType('monthly');
  expect(form.toRule()).toMatchObject({ repeatype: 'monthly', repeat_on: 8, repeat_days: [] });
});

it('needs an until date unless it is endless, and no dates at all for an unscheduled workout', () => {
  const form = Object.assign(new TrainingRecurrenceForm('workout', '2026-03-02'), { repeat: true });
  expect(form.lacksEnd).toBe(true);
  form.setEndType('0');
  expect([form.lacksEnd, form.toRule().repeat_unlimited]).toEqual([false, 1]);
  form.setStartDate('');
  expect(form.toRule()).toEqual({ email_training_assigns: 0 });
});
