import { take } from '../record';
import type { StoreItem } from './store-item';

export type StoreKindKey = 'package' | 'product' | 'membership';

/** What the client's store offers, worked out at every load of the store; unset before the first. */
export class StoreSetting {
  declare noStoreAvailable?: boolean;
  /** The kinds that the client may open, in display order. */
  declare allowedItems?: readonly StoreKindKey[];
  /** Everything on sale. A booking narrows it only for display. */
  declare items?: Readonly<Record<StoreKindKey, readonly StoreItem[]>>;
  /** The client has no stored payment method. */
  declare clientpay_is_empty?: boolean;
  declare client_has_pay_method_connected?: boolean;
  declare pay_method_card_enabled?: boolean;
  declare paypal_enabled?: boolean;
  declare only_paypal?: boolean;
  declare account_owner_trainer_has_pay_method_connected?: boolean;

  constructor(record?: Partial<StoreSetting> | null) {
    take(this, record);
  }
}
