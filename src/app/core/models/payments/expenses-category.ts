import { take } from '../record';

export class ExpensesCategory {
  /** The action, and the key of the cache. */
  static readonly CODE = 'expenses_categories';

  declare id: string;
  declare name: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
