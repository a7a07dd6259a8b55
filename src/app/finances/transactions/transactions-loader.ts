import { inject } from '@angular/core';
import { Transaction } from '#core/models/payments/transaction';
import { LoadPage } from '#core/state/list-state';
import { FinancesService } from '#payments/data/finances.service';
import { injectOwnClientIds } from '../data/own-clients';

export interface TransactionsFilter {
  readonly search: string;
  readonly selectedClientIds: readonly string[];
}

/** Loads the business's transactions, as far as the user may see them. */
export function injectTransactionsLoader(filter: () => TransactionsFilter): LoadPage<Transaction> {
  const finances = inject(FinancesService);
  const ownClientIds = injectOwnClientIds();

  return async ({ page }) => {
    const { search, selectedClientIds } = filter();
    const transaction_client_id = selectedClientIds.length ? selectedClientIds : await ownClientIds();
    // The server may read an empty list as "all clients".
    if (transaction_client_id?.length === 0) return [];
    return (await finances.getTransactions({ page, search, transaction_client_id })).transactions;
  };
}
