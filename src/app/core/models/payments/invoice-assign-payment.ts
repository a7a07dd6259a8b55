import { take } from '../record';
import type { PaymentCategory } from './payment-category';

/** A payment that can be assigned to an invoice. */
export class InvoiceAssignPayment {
  declare id: string;
  declare date: string;
  declare category_id: string;
  declare category?: PaymentCategory;
  /** Display text from the server. */
  declare type: string;
  /** A price text, such as "&pound;25.00". */
  declare amount: string;
  declare clients?: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
