import type { Raw } from '../record';

type Gateway = 'stripe' | 'debitsuccess' | 'ezidebit' | 'gocardless' | 'paypal' | 'paysmart' | 'sepa';

/** The business's settings record of each gateway. */
export interface PaymentIntegrationSettings extends Readonly<Partial<Record<Gateway, Raw | null>>> {
  /** Stripe is allowed and GoCardless is connected. */
  readonly stripe_and_gocardless?: boolean;
}
