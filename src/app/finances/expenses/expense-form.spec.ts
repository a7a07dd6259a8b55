/*
 * Covers the way a repeating expense travels: how a stored series is read into words, which rule
 * stops a faulty form, and what is sent on saving.
 */
import { Expense } from '#core/models/payments/expense';
import { bodyOf, EXPENSE_RULES, ExpenseForm, formOf, switchedOn } from './expense-form';

const single = { ...formOf(new Expense()), amount: 5, category_id: '3' };
/**
 * Built like a form whose repeat switch was just turned on; the fields of a case go last, so they
 * win over the defaults.
 */
const series = (fields: Partial<ExpenseForm>) => ({ ...single, is_recurring: true, ...switchedOn(single), ...fields });

// Four weeks read as 2 fortnights, while an odd 3 stays weekly. The 9 is no weekday and drops out,
// and spaces around the commas don't matter.
it.each([
  [{ repeat_type: '7', frequency: '4', repeat_on: '1, 4 ,9' }, 'Fortnightly 2 Monday, Thursday'],
  [{ repeat_type: 7, frequency: 2, repeat_on: 1 }, 'Fortnightly 1 Monday'],
  [{ repeat_type: '7', frequency: '3', repeat_on: '7' }, 'Weekly 3 Sunday'],
  [{ repeat_type: '30', frequency: '1', repeat_on: '22' }, 'Monthly 1 22nd'],
  [{ repeat_type: '365', frequency: '2', repeat_on: '3' }, 'Yearly 2 '],
])('reads the series %j', (row, words) => {
  const { repeatType, frequency, repeatOnFormated } = new Expense(row);
  expect(`${repeatType?.name} ${frequency} ${repeatOnFormated}`).toBe(words);
});

// The first case ends today and passes, so today does not count as past. The last has an id, which
// switches the repeat checks off.
it.each([
  [{}, undefined],
  [{ frequency: '0' }, 'frequency'],
  [{ frequency: '1.5' }, 'frequency'],
  [{ end_date: '2020-01-01' }, 'end_date'],
  [{ end_date: '2020-01-01', is_unlimited_expense: true }, undefined],
  [{ end_date: '2020-01-01', frequency: '', id: '7' }, undefined],
])('checks a series with %j', (fields, field) => {
  expect(EXPENSE_RULES.find(({ isBroken }) => isBroken(series(fields)))?.field).toBe(field);
});

it('sends whole cents', () => {
  expect(bodyOf({ ...single, amount: 12.345 }).amount).toBe(12.35);
});

// 1 March 2026 is a Sunday, hence day 7 although no weekday was ticked; 3 fortnights become 6
// weeks.
it('sends fortnights as weeks, and no repeat rule for an existing series', () => {
  const form = series({ repeatype: 'fortnightly', frequency: '3', date: '2026-03-01' });
  expect(bodyOf(form)).toMatchObject({ 'is-recurring': true, repeatype: 'weekly', frequency: 6, repeat_days: [7] });
  expect(Object.keys(bodyOf({ ...form, id: '7' })).join(' ')).toBe(
    'id date trainer_id category_id amount supplier description repeatype',
  );
});
