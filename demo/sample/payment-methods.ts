import type { Db } from '../records/db';
import type { PaymentMethodRecord } from '../records/payment-methods';

export type Method = Partial<PaymentMethodRecord>;
export const CARD: Method = { kind: 'card', brand: 'Visa', last_digits: '4242', exp_month: 12, exp_year: 2031 };
export const BANK: Method = { kind: 'bank', bank: 'First Savings Bank', last_digits: '6789' };
export const ACH: Method = { kind: 'ach', bank: 'Lake Savings Bank', last_digits: '6789' };

export function addMethod(db: Db, client_id: string, holder: string, method: Method): void {
  db.payment_methods.add({
    client_id,
    gateway: 'stripe',
    kind: 'card',
    brand: '',
    last_digits: '',
    exp_month: '',
    exp_year: '',
    holder,
    is_default: 1,
    need_stripe_js_verification: 0,
    failed_verification_attempts: 0,
    bank: '',
    branch: '',
    mandate_status: '',
    ...method,
  });
}
