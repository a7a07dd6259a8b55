import { Transaction } from '../../models/payments/transaction';
import { Fields, itemState } from '../item-state';
import { listState } from '../list-state';

export class PaymentMethodState {
  setting = itemState<Fields | null>({ setting: null, follows: ['method'] });
  payments = listState<Transaction>({ follows: ['money', 'method'] });
  /** Removing the client's method ends them, and some belong to a membership. */
  recurringPayments = listState({ follows: ['money', 'holdings', 'method'] });
  subAccounts = itemState<readonly Fields[]>({ setting: [] });
  activeTab: string | null = null;
}

export class ClientFinancesState {
  tabs: readonly { readonly key: string; readonly title: string }[] = [];
  activeTab: string | null = null;
  gocardlessSetting: Fields | null = null;
  stripeSetting: Fields | null = null;
}
