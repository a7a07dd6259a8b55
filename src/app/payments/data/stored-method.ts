import { PayMethodRecord, StripeRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { toBoolean } from '#core/models/value-parsers';
import { content } from '#core/models/api-reply';

/** An empty list or record is no stored method. */
export const isPresent = content;

/** True when the client has nothing to pay with yet. A gateway that stores no methods never lacks one. */
export function isNoClientCard(record: PayMethodRecord, isAchAllowed: boolean): boolean {
  const { cards, card_data, bank_account_data, clientpay_data } = record;
  const hasCards = Array.isArray(cards) && cards.length > 0;
  switch (record.gateway_name) {
    case PaymentGateway.STRIPE:
      return !hasCards || (isAchAllowed && !!toBoolean(card_data?.need_stripe_js_verification));
    case PaymentGateway.DEBITSUCCESS:
      return ![clientpay_data?.credit_card, card_data, clientpay_data?.direct_debit, bank_account_data].some(isPresent);
    case PaymentGateway.EZIDEBIT:
      return ![record.credit_card, card_data, record.direct_debit, bank_account_data].some(isPresent);
    case PaymentGateway.STRIPE_GOCARDLESS:
      return !hasCards && !isPresent(bank_account_data);
    case PaymentGateway.GOCARDLESS:
      return !isPresent(bank_account_data);
    default:
      return false;
  }
}

/** The trainer's view of the same question, from a client's Stripe record. */
export function needsStripeMethod({ cards, card_details: details }: StripeRecord): boolean {
  const isAch = details?.stripe_source_type === PaymentGateway.ACH_BANK;
  return isAch ? toBoolean(details.need_stripe_js_verification) : !cards?.length;
}
