import { GatewayRecord } from '#core/models/payments/gateway-records';
import { Raw } from '#core/models/record';
import { Tab } from '#core/ui/layout/tab-strip';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';

/** A row of the client's past payments at the gateway. */
export interface PastPayment extends Raw {
  readonly payment_formatted_trans?: Raw;
}

/** What tells one gateway's page of the managed client from the others. */
export interface GatewayPage {
  readonly gateway: string;
  readonly tabs: { readonly settings: Tab; readonly payments: Tab; readonly recurring?: Tab };
  /** The client's record, as the panel takes it. A refusal is thrown. */
  readonly load: (service: PaymentGatewayService, clientId: string) => Promise<GatewayRecord>;
  /** The fields of a payment's `Transaction`. */
  readonly transactionOf: (row: PastPayment) => Raw;
  /** The word in "No card payments found". */
  readonly paymentsTitle?: string;
}

/** The row's transaction, overwritten by those of the named members that the row itself has. */
export const overlaid = (row: PastPayment, ...members: string[]): Raw => ({
  ...row.payment_formatted_trans,
  ...Object.fromEntries(Object.entries(row).filter(([name]) => members.includes(name))),
});

/** Ezidebit words a refund only in the tooltip of an icon beside the amount. */
export function refundOf({ refund_data, amount }: PastPayment) {
  const markup = typeof amount === 'string' && amount.includes('fa-undo') ? amount : '';
  const refunded_tooltip = /data-original-title="(.*)"/s.exec(markup)?.[1];
  return refund_data && refunded_tooltip !== undefined ? { refund_data, refunded_tooltip } : {};
}
