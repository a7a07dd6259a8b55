import type { NewTable } from './db';
import type { Row } from './table';

/** What a payment is for. How it was paid is its type. */
export interface PaymentCategoryRecord extends Row {
  name: string;
}

export const financeTables = (table: NewTable) => ({
  payment_categories: table<PaymentCategoryRecord>(),
});
