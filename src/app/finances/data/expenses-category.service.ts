import { Service } from '@angular/core';
import { AppConstants } from '#core/base/app-constants';
import { modelsOf } from '#core/format/lists';
import { ExpensesCategory } from '#core/models/payments/expenses-category';
import { ApiActionResult, mapData, Refused } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { dataOf } from '#core/state/loaded-state';
import { StorageKeys } from '#core/base/storage-keys';

const { CODE } = ExpensesCategory;

/** `result` is the id of a new category, else true. */
interface CategoryAnswer extends ApiActionResult {
  readonly result?: unknown;
}

/** The categories of expenses, kept for 30 minutes. All three requests go through the set path. */
@Service()
export class ExpensesCategoryService extends ApiService {
  /** A refusal is told, and reads as no categories. */
  getAll = () =>
    this.load().catch((error: unknown) => {
      if (!(error instanceof Refused)) throw error;
      this.toast.danger(error.message || AppConstants.CLIENT_ERROR_MESSAGE);
      return [];
    });

  /** For their editor: a refusal is thrown. */
  load = async () =>
    modelsOf(ExpensesCategory, dataOf(await this.stored(() => this.read(), CODE, StorageKeys.TIME_REFRESH_30MINS)));

  /** The cache stays as it is: call `refreshStorage` after a change. */
  setExpensesCategory = (category: { readonly id?: string | null; readonly name: string }) =>
    this.hapiSet<CategoryAnswer>(CODE, { ...category, action: 'edit', id: category.id || null });
  deleteExpensesCategory = (category: { readonly id: string; readonly name: string }) =>
    this.hapiSet<CategoryAnswer>(CODE, { ...category, action: 'delete', ids: [category.id] });
  refreshStorage = () => this.refreshStorageTime(CODE);

  private read = async () =>
    mapData(await this.hapiQuery<CategoryAnswer>(CODE, { action: 'get' }), ({ result }) => result);
}
