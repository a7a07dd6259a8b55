import { toCents } from '#core/format/money';
import { Payment } from '#core/models/payments/payment';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { GatewaySettings } from '#core/models/payments/payment-integration-settings';
import { Transaction } from '#core/models/payments/transaction';

/** What a menu offers to a trainer who may take payments. */
export interface PaymentChanges {
  readonly edit: boolean;
  readonly refund: boolean;
  readonly remove: boolean;
}

/** These can only be refunded on the provider's own site. */
const NO_REFUND: readonly string[] = [
  PaymentGateway.PAYPAL,
  PaymentGateway.CLIENT_PAYSMART_CREDIT_CARD_TYPE,
  PaymentGateway.CLIENT_PAYSMART_BANK_ACCOUNT_TYPE,
  PaymentGateway.CLIENT_DEBITSUCCESS_CREDIT_CARD_TYPE,
  PaymentGateway.CLIENT_DEBITSUCCESS_BANK_ACCOUNT_TYPE,
  PaymentGateway.CLIENT_EZIDEBIT_CREDIT_CARD_TYPE,
  PaymentGateway.CLIENT_EZIDEBIT_BANK_ACCOUNT_TYPE,
];

const dontAllowRefund = ({ type_id }: Payment) => NO_REFUND.includes(type_id ?? '');

/** In a statement, a Stripe payment can be removed only once it has been refunded. */
export function statementChanges(payment: Payment, row: Transaction): PaymentChanges {
  const isGivenBack = row.refund_status === 'succeeded' && toCents(row.refunded_amount) >= toCents(row.amount);
  const allowDelete = !/stripe/i.test(row.description ?? '') || isGivenBack;
  return {
    edit: !payment.isNotAllowEdit,
    refund: payment.isRefundable && !dontAllowRefund(payment),
    remove: !payment.isNotAllowDelete && allowDelete,
  };
}

export function paymentListChanges(payment: Payment, { ezidebit }: GatewaySettings): PaymentChanges {
  const isEziDebit = !!ezidebit?.['clientpay_ezidebit_digital_key'] && !!ezidebit['clientpay_ezidebit_public_key'];
  return { edit: true, refund: (!payment.refunded || isEziDebit) && !dontAllowRefund(payment), remove: true };
}
