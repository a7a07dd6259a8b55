import { Flag, take } from '../record';

export enum DiscountType {
  PERCENT = 'percent',
  AMOUNT = 'amount',
}

export class PromoCode {
  static readonly CODE = 'services_discount_promocodes';
  static readonly API_REQUEST = 'service_discount';

  declare id: string;
  declare name: string;
  declare promocode: string;
  declare type: string;
  declare discount: number;
  declare is_active: Flag;
  declare is_archived: Flag;
  declare redeemed: number;
  declare order: number;
  declare allow_limit_discount: number;
  declare start_date: string;
  declare end_date: string;
  currencySign = '$';

  /** The sign is the business's own; a copy of a code keeps the one that the code has. */
  constructor(record?: object | null, currencySign?: string) {
    take(this, record, { discount: 'decimal' });
    if (currencySign) this.currencySign = currencySign;
  }

  /** As the choices of a code list it: "WELCOME10 (10%)", "FIVEOFF ($5)". */
  get fullStr(): string {
    const isAmount = this.type === DiscountType.AMOUNT;
    return `${this.promocode} (${isAmount ? this.currencySign + this.discount : `${this.discount}%`})`;
  }
}

export enum DiscountAction {
  SERVICES_DISCOUNTS = 'services_discount_promocodes',
  SERVICE_DISCOUNT = 'service_discount',
  SERVICE_DISCOUNT_DETAIL = 'get_discount_info',
  ASSIGN_DISCOUNT = 'assign_discount',
  UNASSIGN_DISCOUNT = 'unassign_discount',
  TOGGLE_DISCOUNT = 'enable_discount',
  SERVICE_SORT_ORDER = 'service_sort_order',
}
