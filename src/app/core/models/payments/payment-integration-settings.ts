/*
 * Describes a business's gateway settings in two shapes: the raw one of the server, where a
 * gateway may be absent or null, and the one of the screens, where six gateways have an entry. The
 * screen entries extend one pair of access flags, so those can be read without a check for
 * presence, while the details beyond them are optional. These are types only, so nothing here
 * converts or checks a value.
 */
import type { Amount } from '../../format/money';
import type { Raw } from '../record';

/**
 * The names are gateway ids of `PaymentGateway`. 'sepa' occurs only in the raw settings and has no
 * entry for the screens.
 */
type Gateway = 'stripe' | 'debitsuccess' | 'ezidebit' | 'gocardless' | 'paypal' | 'paysmart' | 'sepa';

/** A business's settings at each gateway as the server sends them: flags may be numbers or texts. */
export type GatewaySettings = Readonly<Partial<Record<Gateway, Raw | null>>>;

export interface GatewayAccess {
  /** The service offers the gateway to this business. */
  readonly is_allowed: boolean;
  readonly is_connected: boolean;
}

export interface StripeSetting extends GatewayAccess {
  readonly alert?: string;
}

export interface DebitsuccessSetting extends GatewayAccess {
  readonly clientpay_debitsuccess_username?: string;
  readonly enable_client_charge?: boolean;
  readonly clientpay_debitsuccess_client_charge?: Amount;
  readonly clientpay_debitsuccess_late_fee?: Amount;
}

export interface EzidebitSetting extends GatewayAccess {
  readonly clientpay_ezidebit_digital_key?: string;
  readonly clientpay_ezidebit_public_key?: string;
  readonly clientpay_ezidebit_do_not_retry?: boolean;
}

export interface PaysmartSetting extends GatewayAccess {
  readonly clientpay_paysmart_customer_pay_fees?: boolean;
  readonly clientpay_paysmart_client_id?: string;
  readonly clientpay_paysmart_account_id?: string;
  readonly clientpay_paysmart_password?: string;
}

export interface MerchantStatus {
  readonly status?: string;
  readonly gc_inform_email?: string;
  readonly stripe_inform_email?: string;
  /**
   * A text, so it has to be converted before it is used as a number.
   */
  readonly auto_retry_failed_payment_days?: string;
}

export interface GocardlessSetting extends GatewayAccess, MerchantStatus {}

export interface PaypalSetting extends GatewayAccess {
  readonly online_payments?: boolean;
  readonly paypal_email?: string;
}

/** The same for the screens. */
export interface PaymentIntegrationSettings {
  readonly stripe: StripeSetting;
  readonly debitsuccess: DebitsuccessSetting;
  readonly ezidebit: EzidebitSetting;
  readonly paysmart: PaysmartSetting;
  readonly gocardless: GocardlessSetting;
  readonly paypal: PaypalSetting;
  /** Stripe is allowed and GoCardless is connected. */
  readonly stripe_and_gocardless: boolean;
}
