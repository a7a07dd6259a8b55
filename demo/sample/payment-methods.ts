/*
 * Offers ready-made payment details and stores them for a client, filling the gaps from
 * `BLANK_METHOD`.
 */
import type { Db } from '../records/db';
import type { PaymentMethodRecord } from '../records/payment-methods';
import { BLANK_METHOD } from '../rules/payments/capture';

export type Method = Partial<PaymentMethodRecord>;
export const CARD: Method = { kind: 'card', brand: 'Visa', last_digits: '4242', exp_month: 12, exp_year: 2031 };
export const BANK: Method = { kind: 'bank', bank: 'First Savings Bank', branch: '062000', last_digits: '6789' };
export const ACH: Method = { kind: 'ach', bank: 'Lake Savings Bank', last_digits: '6789' };

export function addMethod(db: Db, client_id: string, holder: string, method: Method): void {
  // The order matters: `method` comes last, so its fields override the blanks and even the holder.
  db.payment_methods.add({ ...BLANK_METHOD, client_id, holder, ...method });
}
