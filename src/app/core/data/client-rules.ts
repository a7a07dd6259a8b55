import { Client } from '../models/clients/client';
import { PaymentGateway } from '../models/payments/payment-gateway';
import { Raw } from '../models/record';
import { isSameId } from '../base/records-by-id';

export interface ClientView {
  /** Leaves out the clients of other trainers. */
  readonly onlyOf?: string;
  /** Marks the clients of other trainers as disabled. */
  readonly assignedTo?: string;
  /** Of the disabled ones only these stay; all of them when there is no list. */
  readonly keptIds?: readonly string[];
}

export function clientsFor(records: readonly Raw[], { onlyOf, assignedTo, keptIds }: ClientView): Client[] {
  return records.flatMap((record) => {
    const isOf = (trainerId: string) => isSameId(record['trainer_id'] as string, trainerId);
    if (onlyOf && !isOf(onlyOf)) return [];
    const client = new Client(record);
    client.disabled = !!assignedTo && !isOf(assignedTo);
    const isKept = !client.disabled || !keptIds || keptIds.some((id) => isSameId(id, client.id));
    return isKept ? client : [];
  });
}

/** The payment tab of a client. */
export interface PaymentTab {
  readonly name: string;
  /** Its page below "/clients-payments/". */
  readonly route: string;
  /** GoCardless, for a client who pays by it where the business also has Stripe; otherwise empty. */
  readonly gateway: string;
}

const NAMES: Readonly<Record<string, string>> = {
  [PaymentGateway.STRIPE]: 'Stripe',
  [PaymentGateway.EZIDEBIT]: 'Ezidebit',
  [PaymentGateway.DEBITSUCCESS]: 'Debitsuccess',
  [PaymentGateway.PAYSMART]: 'Paysmart',
  [PaymentGateway.GOCARDLESS]: 'GoCardless',
};

export function paymentTab(gateway: string, client?: Pick<Client, 'force_clientpay_type'>): PaymentTab {
  if (gateway !== PaymentGateway.STRIPE_GOCARDLESS) {
    const name = NAMES[gateway];
    return { name: name ?? '', route: name ? gateway : '', gateway: '' };
  }
  const chosen = client?.force_clientpay_type;
  const isChosen = chosen === PaymentGateway.STRIPE || chosen === PaymentGateway.GOCARDLESS;
  return {
    name: (isChosen && NAMES[chosen]) || 'Stripe and GoCardless',
    route: client ? 'stripe-gocardless' : '',
    gateway: chosen === PaymentGateway.GOCARDLESS ? chosen : '',
  };
}

/** How a client with a stored method pays. Where the business has two gateways, `chosen` is the client's. */
export function payType(gateway: string, isCard: boolean, chosen = ''): string {
  switch (gateway) {
    case PaymentGateway.DEBITSUCCESS:
      return isCard
        ? PaymentGateway.CLIENT_DEBITSUCCESS_CREDIT_CARD_TYPE
        : PaymentGateway.CLIENT_DEBITSUCCESS_BANK_ACCOUNT_TYPE;
    case PaymentGateway.EZIDEBIT:
      return isCard
        ? PaymentGateway.CLIENT_EZIDEBIT_CREDIT_CARD_TYPE
        : PaymentGateway.CLIENT_EZIDEBIT_BANK_ACCOUNT_TYPE;
    case PaymentGateway.PAYSMART:
      return isCard
        ? PaymentGateway.CLIENT_PAYSMART_CREDIT_CARD_TYPE
        : PaymentGateway.CLIENT_PAYSMART_BANK_ACCOUNT_TYPE;
    case PaymentGateway.STRIPE_GOCARDLESS:
      return chosen;
    default:
      return gateway;
  }
}
