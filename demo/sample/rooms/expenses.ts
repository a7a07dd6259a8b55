/*
 * Adds four single expenses and three that repeat. SINGLE supplies the repeat fields of an expense
 * that happens once, and the last argument of add replaces them where needed.
 */
import { SINGLE } from '../../records/expenses';
import type { BaseSample } from '../base';

export function addExpensesSample({ db, clock, staff }: BaseSample) {
  // The category has to exist under this exact name. Odd days go to tom and even ones to mara; for
  // days before today, -3 % 2 is -1, which still counts as true.
  const add = (days: number, category: string, amount: string, supplier: string, description: string, repeat = {}) =>
    db.expenses.add({
      ...SINGLE,
      ...{ amount, supplier, description },
      date: clock.day(days),
      trainer_id: days % 2 ? staff.tom.id : staff.mara.id,
      category_id: db.expense_categories.find({ name: category })!.id,
      ...repeat,
    });

  add(-3, 'Equipment', '389.00', 'Iron & Oak', 'Two kettlebell sets');
  add(-11, 'Marketing', '145.50', 'Quay Print', 'Flyers for the open day');
  add(-26, 'Equipment', '72.95', 'Iron & Oak', 'Resistance bands');
  add(6, 'Marketing', '250.00', 'Harbour Fair', 'Stall fee');
  add(-21, 'Rent', '35.00', 'City Parks', 'Bootcamp permit', {
    ...{ repeat_type: '7', frequency: '1', repeat_on: '1,4' },
    repeat_end: clock.day(90),
  });
  add(-42, 'Marketing', '60.00', 'Northside News', 'Advertisement', {
    ...{ repeat_type: '7', frequency: '2', repeat_on: '5' },
    repeat_end: clock.day(180),
  });
  // No repeat_end is passed, so whatever SINGLE holds for it stays.
  add(-90, 'Rent', '1200.00', 'Wharf Properties', 'Studio rent', { repeat_type: '30', frequency: '1', repeat_on: '1' });
  return {};
}
