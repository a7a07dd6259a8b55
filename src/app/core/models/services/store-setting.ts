import { take } from '../record';

export interface StoreKind {
  readonly key: 'package' | 'product' | 'membership';
  readonly title: string;
  readonly count: number;
}

/** What the client's store offers, worked out at every load of the store; unset before the first. */
export class StoreSetting {
  declare noStoreAvailable?: boolean;
  declare allowedItems?: readonly StoreKind[];
  declare isNoAllowedItems?: boolean;
  declare clientpay_is_empty?: boolean;
  declare client_has_pay_method_connected?: boolean;
  declare pay_method_card_enabled?: boolean;
  declare paypal_enabled?: boolean;
  declare only_paypal?: boolean;
  declare account_owner_trainer_has_pay_method_connected?: boolean;

  constructor(record?: object | null) {
    take(this, record);
  }
}
