/*
 * Reads, saves and deletes expenses, and turns the server's rows into `Expense` models. A row
 * carries only the ids of its category and trainer, so reading joins it with the lists from two
 * other services before the result is sorted.
 */
import { inject, Service } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { Expense } from '#core/models/payments/expense';
import { ApiActionResult, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';
import { ExpensesCategoryService } from './expenses-category.service';

export interface ExpensesQuery {
  readonly offset: number;
  /** Null asks for all. */
  readonly limit: number | null;
  readonly search?: string;
  readonly mode?: 'upcoming';
}

/**
 * Picking the fields from `Expense` keeps the body in step with the model; the optional ones below
 * describe how a new expense repeats.
 */
export interface ExpenseBody extends Pick<
  Expense,
  'id' | 'date' | 'trainer_id' | 'category_id' | 'amount' | 'supplier' | 'description' | 'repeatype'
> {
  // Only for a new expense.
  readonly is_upcoming?: boolean;
  readonly 'is-recurring'?: true;
  readonly frequency?: string | number;
  readonly repeat_on?: string;
  readonly repeat_days?: readonly number[];
  readonly repeat_end?: string;
  readonly end_date?: string;
  readonly is_unlimited_expense?: boolean;
}

@Service()
export class ExpensesService extends ApiService {
  private readonly expensesCategory = inject(ExpensesCategoryService);
  private readonly trainerService = inject(TrainerService);

  /** Highest id first. A refusal is thrown. */
  async getExpenses(query: ExpensesQuery): Promise<Expense[]> {
    // Asked for first and alone: if this is refused, the two lists below are not requested.
    const rows = rowsOf(withMember<readonly Partial<Expense>[]>(await this.hapiGet(Expense.CODE, query), Expense.CODE));
    // A refused category request gives an empty list here, so the expenses still appear, just
    // without a category. Any other failure rejects the whole read.
    const [categories, trainers] = await Promise.all([this.expensesCategory.getAll(), this.trainerService.getAll()]);
    // `is_upcoming` comes from the query, not from the row, and overrides whatever the row holds.
    const join = (row: Partial<Expense>) =>
      new Expense({
        ...row,
        category: findById(categories, row.category_id),
        trainer: findById(trainers, row.trainer_id),
        is_upcoming: query.mode === 'upcoming',
      });
    // The ids are compared as numbers, since as text "9" would come before "10". Only the rows of
    // this reply are sorted.
    return rows.map(join).sort((a, b) => Number(b.id) - Number(a.id));
  }

  saveExpenses = async (body: ExpenseBody) =>
    withMember<ApiActionResult>(await this.hapiSet(Expense.CODE, body), Expense.CODE);
  deleteExpenses = (id: number) => this.hapiDelete(Expense.CODE, id);
}
