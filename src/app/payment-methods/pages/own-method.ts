/*
 * Finds which gateway holds the signed-in client's payment method and loads the record from there.
 * Paysmart is decided by the caller; otherwise the general record names the gateway, and a second
 * request fetches that gateway's details.
 */
import { PayMethodRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { dataOf } from '#core/state/loaded-state';
import { preClientGocardlessSetting } from '#payments/data/gocardless-settings';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { isPresent } from '#payments/data/stored-method';

const { STRIPE, GOCARDLESS, STRIPE_GOCARDLESS, PAYSMART } = PaymentGateway;

/** The signed-in client's record for the panel. Its `gateway_name` chooses the panel's gateway. */
export async function loadOwnMethod(
  service: PaymentGatewayService,
  clientId: string,
  isPaysmart: boolean,
): Promise<PayMethodRecord> {
  if (isPaysmart) return { ...dataOf(await service.getClientPaysmart(clientId)).success, gateway_name: PAYSMART };

  const record = dataOf(await service.getClientPaymethods()).paymethod_data ?? {};
  const gateway = record.gateway_name;
  // For a business with both gateways, stored cards settle it for Stripe before GoCardless is
  // asked.
  if (gateway === STRIPE || (gateway === STRIPE_GOCARDLESS && record.cards?.length)) {
    return { ...dataOf(await service.getClientStripe(clientId)), gateway_name: STRIPE };
  }
  // Other gateways, or none, need no second request.
  if (gateway !== GOCARDLESS && gateway !== STRIPE_GOCARDLESS) return record;
  const gocardless = preClientGocardlessSetting(dataOf(await service.getClientGoCardless(clientId)));
  // GoCardless fields win over the general ones. Without `gocardless_info` a combined client keeps
  // the combined name, which says that neither gateway has been chosen.
  return { ...record, ...gocardless, gateway_name: gocardless.gocardless_info ? GOCARDLESS : gateway };
}

export const holdsMethod = ({ cards, credit_card, direct_debit, card_data, bank_account_data }: PayMethodRecord) =>
  [cards, credit_card, direct_debit, card_data, bank_account_data].some(isPresent);
