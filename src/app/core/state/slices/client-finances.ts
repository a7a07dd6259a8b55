import type { DebitsuccessSubAccount } from '../../models/payments/debitsuccess-record';
import type { GatewayRecord, GocardlessRecord, StripeRecord } from '../../models/payments/gateway-records';
import type { RecurringPaymentRow } from '../../models/payments/recurring-payment';
import { Transaction } from '../../models/payments/transaction';
import { itemState } from '../item-state';
import { listState } from '../list-state';

export class PaymentMethodState {
  setting = itemState<GatewayRecord | null>({ setting: null, follows: ['method'] });
  payments = listState<Transaction>({ follows: ['money', 'method'] });
  /** Removing the client's method ends them, and some belong to a membership. */
  recurringPayments = listState<RecurringPaymentRow>({ follows: ['money', 'holdings', 'method'] });
  subAccounts = itemState<readonly DebitsuccessSubAccount[]>({ setting: [] });
  activeTab: string | null = null;
}

export class ClientFinancesState {
  tabs: readonly { readonly key: string; readonly title: string }[] = [];
  activeTab: string | null = null;
  gocardlessSetting: GocardlessRecord | null = null;
  stripeSetting: StripeRecord | null = null;
}
