import { inject } from '@angular/core';
import { Transaction } from '#core/models/payments/transaction';
import { LoadPage } from '#core/state/list-state';
import { FinancesService } from '#payments/data/finances.service';
import { injectOwnClients } from '../data/own-clients';

export interface TransactionsFilter {
  readonly search: string;
  readonly selectedClientIds: readonly string[];
}

/** Loads the business's transactions, as far as the user may see them. */
export function injectTransactionsLoader(filter: () => TransactionsFilter): LoadPage<Transaction> {
  const finances = inject(FinancesService);
  const ownClients = injectOwnClients();

  return async ({ page }) => {
    const { search, selectedClientIds } = filter();
    const transaction_client_id = await ownClients.among(selectedClientIds);
    // The server may read an empty list as "all clients".
    if (transaction_client_id?.length === 0) return [];
    return (await finances.getTransactions({ page, search, transaction_client_id })).transactions;
  };
}
