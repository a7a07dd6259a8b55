import { take } from '../record';

/** A category of payments, defined by the business. */
export class PaymentCategory {
  static readonly CODE = 'payment_categories';
  static readonly PAYMENT_CATEGORY_REQUEST = 'payment_category';
  /** First in every list; a payment without a category has an empty id. */
  static readonly DEFAULT_CATEGORY = { id: '', name: 'No category' } as const;

  declare id: string;
  declare name: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
