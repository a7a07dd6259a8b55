/*
 * Asks the server for one page of statement rows and wraps each in a `Transaction`, handing them
 * back in an object under `transactions`.
 */
import { Service } from '@angular/core';
import { Transaction } from '#core/models/payments/transaction';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';

/** The signed-in client's own statement. */
@Service()
export class TransactionService extends ApiService {
  /** A refusal is thrown. */
  async getClientTransactions(query: { readonly page: number }): Promise<{ transactions: Transaction[] }> {
    const rows = rowsOf(await this.hapiGet<readonly object[]>('client_transactions', query));
    return { transactions: rows.map((row) => new Transaction(row)) };
  }
}
