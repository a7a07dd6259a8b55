/*
 * Lists, saves and deletes the expenses of the business, all under the FINANCES right. Saving
 * builds one set of details and either lays it over an existing record or adds a new one, which
 * also gets repeat fields: those of `repeatFrom` or the ones in `SINGLE`. Editing leaves the
 * repeat fields untouched, so a schedule is fixed when the expense is created. `bookDueExpenses`
 * is handed over as the room's catch-up step.
 */
import { Expense } from '#core/models/payments/expense';
import { Body, Refusal, Room, trainer } from '../engine/action';
import { SINGLE } from '../records/expenses';
import { dayFrom, fromText, weekdayOf } from '../rules/dates';
import { entryOf } from '../rules/named';
import { bookDueExpenses, isUpcoming } from '../rules/payments/expenses';
import { cents } from '../rules/payments/money';
import { flag, idOrNone, idsFrom, int, money, text } from '../rules/texts';

/**
 * The values are what gets stored as `repeat_type`; the `days` table in `repeatFrom` uses the same
 * '7' and '30' as keys, so both must change together.
 */
const PERIODS: Readonly<Record<string, string>> = { daily: '1', weekly: '7', monthly: '30', yearly: '365' };

export const expenses: Room = {
  get: {
    [Expense.CODE]: trainer('FINANCES', ({ db, body }) => {
      const search = text(body.search).toLowerCase();
      return db.expenses
        .where(body.mode === 'upcoming' ? isUpcoming : { repeat_type: '' })
        .filter(({ supplier, description, category_id }) =>
          [supplier, description, db.expense_categories.get(category_id)?.name].some((words) =>
            words?.toLowerCase().includes(search),
          ),
        );
    }),
  },

  set: {
    [Expense.CODE]: trainer('FINANCES', ({ db, body }) => {
      // Everything is looked up before the record is touched, so a refusal here leaves the stored
      // expense as it was. The trainer is optional, the category is not.
      const details = {
        date: dayFrom(body.date),
        trainer_id: idOrNone(body.trainer_id) && entryOf(db.trainers, body.trainer_id).id,
        category_id: entryOf(db.expense_categories, body.category_id).id,
        amount: money(body.amount),
        supplier: text(body.supplier),
        description: text(body.description),
      };
      if (!cents(details.amount)) throw new Refusal('Please enter an amount');
      if (body.id) Object.assign(entryOf(db.expenses, body.id), details);
      else db.expenses.add({ ...details, ...(body['is-recurring'] ? repeatFrom(body, details.date) : SINGLE) });
    }),
  },

  delete: {
    [Expense.CODE]: trainer('FINANCES', ({ db, body }) => {
      db.expenses.remove({ id: entryOf(db.expenses, body.delete_id).id });
    }),
  },

  catchUp: bookDueExpenses,
};

function repeatFrom(body: Body, date: string) {
  const repeat_type = PERIODS[text(body.repeatype)];
  // An unknown period has no entry in `PERIODS` and is refused just like a frequency of 0.
  if (!repeat_type || int(body.frequency) < 1) throw new Refusal('Please choose how the expense repeats');
  // Days are compared as strings, year first: any day of 1999 sorts before '2000'.
  if (date < '2000') throw new Refusal('A recurring expense cannot start that long ago');
  const repeat_end = flag(body.is_unlimited_expense) ? '' : dayFrom(body.end_date);
  if (repeat_end && repeat_end < date) throw new Refusal('The expense cannot end before it starts');
  // Only weekly and monthly expenses need a day. Without a choice it follows the start: a monthly
  // expense that starts on the 31st stores '31'. Daily and yearly ones find no entry and store ''.
  const days: Readonly<Record<string, string>> = {
    7: idsFrom(body.repeat_days).join() || weekdayOf(date),
    30: String(int(body.repeat_on) || fromText(date).getDate()),
  };
  const frequency = String(int(body.frequency));
  return { repeat_type, frequency, repeat_on: days[repeat_type] ?? '', repeat_end, booked_until: '' };
}
