import { Client } from '#core/models/clients/client';
import { Transaction } from '#core/models/payments/transaction';
import { overlaid, PastPayment, refundOf } from '#payment-methods/data/gateway-page';

/** A payment at the gateway as a row of a statement. */
export function gatewayTransaction(row: PastPayment, client: Client): Transaction {
  const record = row.payment_formatted_trans
    ? overlaid(row, 'id', 'category_id', 'status', 'status_tooltip')
    : { ...row, is_payment: true, description: row['description'] || row['notes'] };
  return new Transaction({ ...record, ...refundOf(row), client });
}
