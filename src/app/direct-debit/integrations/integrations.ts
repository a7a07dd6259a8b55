/*
 * Turns the server's raw gateway records into typed settings and answers questions about them.
 * `mergePaymentIntegrationData` comes first, since the other rules test flags as real booleans.
 * From its result follow which cards are usable and which gateway serves the business; the
 * merchant status can be laid on top for display. The functions share no state and return new
 * values instead of changing their input.
 */
import { isTrue } from '#core/format/checks';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import {
  GatewaySettings,
  GatewayAccess,
  MerchantStatus,
  PaymentIntegrationSettings,
} from '#core/models/payments/payment-integration-settings';
import { Raw } from '#core/models/record';
import { toBoolean } from '#core/models/value-parsers';
import { ApiActionResult } from '#core/models/api-reply';

const { STRIPE, GOCARDLESS, STRIPE_GOCARDLESS } = PaymentGateway;

/** The providers that each exclude every other one but PayPal. */
const DEBIT_PROVIDERS = ['debitsuccess', 'ezidebit', 'paysmart'] as const;
export type DebitProvider = (typeof DEBIT_PROVIDERS)[number];

const FLAGS = ['is_allowed', 'is_connected', 'enable_client_charge', 'clientpay_ezidebit_do_not_retry'];

/** The server writes its flags as booleans, numbers or texts, and "0" is true in a condition. */
function settingOf(...records: (Raw | null | undefined)[]): GatewayAccess {
  // Later records win, and null or undefined ones are skipped by `Object.assign`.
  const record = Object.assign({}, ...records) as Raw;
  // Only flags that are present are converted, so an absent option stays absent. The first two get
  // false below instead: a record of `is_allowed: '1'` alone gives true and `is_connected: false`.
  const flags = Object.fromEntries(
    FLAGS.filter((name) => name in record).map((name) => [name, toBoolean(record[name])]),
  );
  return { is_allowed: false, is_connected: false, ...record, ...flags };
}

export function mergePaymentIntegrationData(
  settings: GatewaySettings,
  details: GatewaySettings,
): PaymentIntegrationSettings {
  /** Details count only for a gateway that is allowed or connected. */
  const merged = (gateway: keyof GatewaySettings, taken: (more: Raw) => Raw | undefined) => {
    const { is_allowed, is_connected } = settingOf(settings[gateway]);
    const more = details[gateway];
    return settingOf(settings[gateway], more && (is_allowed || is_connected) ? taken(more) : undefined);
  };
  const stripe = settingOf(settings.stripe, details.stripe);
  const gocardless = settingOf(settings.gocardless);
  // The combined flag asks only that Stripe is allowed, not connected, so it can be true while
  // `gatewayOf` gives plain 'gocardless'. For DebitSuccess, details that count decide the
  // connection by the username, even against the flag in the settings.
  return {
    stripe,
    gocardless,
    stripe_and_gocardless: gocardless.is_allowed && gocardless.is_connected && stripe.is_allowed,
    debitsuccess: merged('debitsuccess', (more) => ({
      ...more,
      is_allowed: true,
      is_connected: !!more['clientpay_debitsuccess_username'],
    })),
    ezidebit: merged('ezidebit', (more) => ({ ...more, is_allowed: true })),
    paypal: merged('paypal', (more) => ({
      paypal_email: more['paypal_email'],
      online_payments: isTrue(more['online_payments']),
    })),
    paysmart: merged('paysmart', (more) => {
      // Details that are not enabled are dropped whole, and the flags from the settings stand.
      if (!toBoolean(more['enabled'])) return undefined;
      const clientpay_paysmart_customer_pay_fees = isTrue(more['clientpay_paysmart_customer_pay_fees']);
      return { ...more, is_allowed: true, is_connected: true, clientpay_paysmart_customer_pay_fees };
    }),
  };
}

export function withMerchantStatus(
  gateways: PaymentIntegrationSettings,
  merchant: MerchantStatus | null,
  businessGateway: string,
): PaymentIntegrationSettings {
  if (!merchant) return gateways;
  const { stripe, gocardless } = gateways;
  // The merchant's fields overwrite the GoCardless record, so `is_allowed` is put back after them.
  // Any status but 'Successful' shows as not connected.
  return {
    ...gateways,
    gocardless: {
      ...gocardless,
      ...merchant,
      is_allowed: gocardless.is_allowed,
      is_connected: merchant.status === 'Successful',
    },
    stripe: businessGateway === STRIPE_GOCARDLESS ? { ...stripe, alert: merchant.stripe_inform_email } : stripe,
  };
}

/** Which cards may be used beside the connected providers. PayPal goes with any. */
export function checkAvailableGateways(gateways: PaymentIntegrationSettings, businessGateway: string) {
  const { stripe, gocardless } = gateways;
  const debits = DEBIT_PROVIDERS.filter((name) => gateways[name].is_connected);
  // An empty `debits` passes `every`, so an allowed provider is open while nothing is connected.
  // With Ezidebit connected, only 'ezidebit' equals each name, and the other two are closed.
  const mayDebit = (provider: DebitProvider) =>
    gateways[provider].is_allowed &&
    !gateways.stripe_and_gocardless &&
    !stripe.is_connected &&
    debits.every((name) => name === provider);
  // With no gateway and no direct-debit provider connected, Stripe is usable even if it is not
  // allowed, while GoCardless still has to be allowed.
  return {
    stripe: !debits.length && (!businessGateway || !!stripe.alert || stripe.is_allowed || businessGateway === STRIPE),
    gocardless:
      !debits.length &&
      (businessGateway === GOCARDLESS ||
        businessGateway === STRIPE ||
        gocardless.is_connected ||
        gocardless.is_allowed),
    debitsuccess: mayDebit('debitsuccess'),
    ezidebit: mayDebit('ezidebit'),
    paysmart: mayDebit('paysmart'),
  };
}

/** The business's gateway, as its connected providers tell; '' for none. PayPal goes beside any and is none itself. */
export function gatewayOf(gateways: PaymentIntegrationSettings): string {
  const names = ([STRIPE, GOCARDLESS, ...DEBIT_PROVIDERS] as const).filter((name) => gateways[name].is_connected);
  // Should several direct-debit providers be connected, the order of the list decides: the first
  // one is taken.
  return names.includes(STRIPE) && names.includes(GOCARDLESS) ? STRIPE_GOCARDLESS : (names[0] ?? '');
}

/** A direct-debit provider's change succeeded only when `success` says so under the provider's name. */
export const isSavedAt =
  (provider: DebitProvider) =>
  ({ success }: ApiActionResult): boolean => {
    // A reply may hold a plain flag or an object with `save_result`. The object itself must not
    // convert to true, or `{ save_result: false }` would pass as saved.
    const result = (success as Raw | undefined)?.[provider];
    return toBoolean(result) || toBoolean((result as Raw | undefined)?.['save_result']);
  };
