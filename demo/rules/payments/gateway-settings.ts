/*
 * Reads the `gateway_settings` records and answers which gateways are allowed and connected, and
 * how some of them are set up. gatewayStates gives a short state for each gateway in the list,
 * while gatewayDetails gives the settings of five of them under their own names. Both go through
 * gatewayOptions and isConnected, which supply defaults when a gateway has no record.
 */
import type { PaymentGatewayId } from '../../records/business';
import type { Db } from '../../records/db';
import { flag, text } from '../texts';

/**
 * The combined choice `stripe_and_gocardless` has no entry, as its two gateways are listed one by
 * one.
 */
const GATEWAYS = ['stripe', 'debitsuccess', 'ezidebit', 'gocardless', 'paypal', 'paysmart', 'sepa'] as const;

/**
 * Gives an empty object when there is no record, so that callers can read any option without a
 * check.
 */
export const gatewayOptions = (db: Db, gateway: PaymentGatewayId) =>
  db.gateway_settings.find({ gateway })?.options ?? {};

const isConnected = (db: Db, gateway: PaymentGatewayId) => db.gateway_settings.find({ gateway })?.is_connected ?? 0;

/** No key or password is ever held: the answer only tells that there is one. */
const secret = (db: Db, gateway: PaymentGatewayId) => (isConnected(db, gateway) ? 'stored' : '');

const ezidebitKeys = (db: Db) => ({
  clientpay_ezidebit_digital_key: secret(db, 'ezidebit'),
  clientpay_ezidebit_public_key: secret(db, 'ezidebit'),
});

/**
 * Returns an object to spread, so a gateway without an alert lacks the member instead of having an
 * empty one.
 */
function alertOf(db: Db, gateway: PaymentGatewayId) {
  const alert = text(gatewayOptions(db, gateway).alert);
  return alert ? { alert } : {};
}

/** Which gateways the business may use and has connected. */
export function gatewayStates(db: Db, withDetails: boolean) {
  const stateOf = (gateway: PaymentGatewayId) => ({
    is_allowed: db.gateway_settings.find({ gateway })?.is_allowed ?? 0,
    is_connected: isConnected(db, gateway),
    ...(withDetails && alertOf(db, gateway)),
    ...(withDetails && gateway === 'ezidebit' && ezidebitKeys(db)),
  });
  // Goes by the fixed list and not by the records, so a gateway without a record still appears,
  // with 0 for both states.
  return Object.fromEntries(GATEWAYS.map((gateway) => [gateway, stateOf(gateway)]));
}

/** A gateway's `options` are kept under the names that they travel by. */
export function gatewayDetails(db: Db) {
  const [debitsuccess, paypal, paysmart] = [
    gatewayOptions(db, 'debitsuccess'),
    gatewayOptions(db, 'paypal'),
    gatewayOptions(db, 'paysmart'),
  ];
  // Stripe's own alert is spread last and so replaces 'Connected'. The owner's email is used only
  // when no PayPal address is stored at all, since `??` lets an empty one stand.
  return {
    stripe: { ...(isConnected(db, 'stripe') && { alert: 'Connected' }), ...alertOf(db, 'stripe') },
    debitsuccess: {
      clientpay_debitsuccess_username: secret(db, 'debitsuccess'),
      enable_client_charge: flag(debitsuccess.enable_client_charge),
      clientpay_debitsuccess_client_charge: text(debitsuccess.clientpay_debitsuccess_client_charge),
      clientpay_debitsuccess_late_fee: text(debitsuccess.clientpay_debitsuccess_late_fee),
    },
    ezidebit: {
      ...ezidebitKeys(db),
      clientpay_ezidebit_do_not_retry: flag(gatewayOptions(db, 'ezidebit').clientpay_ezidebit_do_not_retry),
    },
    paypal: {
      online_payments: isConnected(db, 'paypal'),
      paypal_email: text(paypal.paypal_email ?? db.trainers.find({ is_owner: 1 })?.email),
    },
    paysmart: {
      enabled: isConnected(db, 'paysmart'),
      clientpay_paysmart_customer_pay_fees: flag(paysmart.clientpay_paysmart_customer_pay_fees),
      clientpay_paysmart_client_id: secret(db, 'paysmart'),
      clientpay_paysmart_account_id: secret(db, 'paysmart'),
      clientpay_paysmart_password: secret(db, 'paysmart'),
    },
  };
}
