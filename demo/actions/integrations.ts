/*
 * Manages the business's own side of the payment gateways: options, switching off, the PayPal
 * address and the retry setting. `providerOf` reads the direct-debit provider from the field
 * names, `connected` fetches its setting or refuses, and then either `setOptions` or `disconnect`
 * does the work. Disconnecting reaches far beyond the setting: it also removes clients' payment
 * methods and can cancel memberships. PayPal takes a path of its own through `savePaypal`, as its
 * setting may not exist yet.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { PaymentGateway as Gateway } from '#core/models/payments/payment-gateway';
import { Body, ByTrainer, Refusal, Room, trainer, when } from '../engine/action';
import { page } from '../pages/layout';
import type { PaymentGatewayId } from '../records/business';
import { gatewayOptions } from '../rules/payments/gateway-settings';
import { cents } from '../rules/payments/money';
import { cancelMembership } from '../rules/services/held-memberships';
import { flag, isEmail, money, text } from '../rules/texts';
import { removeMethod } from './payment-methods';

type DebitProvider = keyof typeof OPTIONS;

/**
 * One reader per direct-debit provider, turning the request into the options to store. The keys
 * also form the type `DebitProvider` and must match the names in the pattern of `providerOf`,
 * whose cast relies on it.
 */
const OPTIONS = {
  // The switch for the client charge is derived, not sent: any amount above 0 cents turns it on,
  // and 0 turns it off.
  debitsuccess: (body: Body) => ({
    enable_client_charge: flag(cents(money(body.clientpay_debitsuccess_client_charge)) > 0),
    clientpay_debitsuccess_client_charge: money(body.clientpay_debitsuccess_client_charge),
    clientpay_debitsuccess_late_fee: money(body.clientpay_debitsuccess_late_fee),
  }),
  ezidebit: (body: Body) => ({ clientpay_ezidebit_do_not_retry: flag(body.clientpay_ezidebit_do_not_retry) }),
  paysmart: (body: Body) => ({ clientpay_paysmart_customer_pay_fees: flag(body.clientpay_paysmart_customer_pay_fees) }),
};

/** Only the names of a request's fields tell which provider is meant. */
function providerOf(body: Body): DebitProvider {
  // The field names are joined and the first match wins, so `clientpay_ezidebit_enabled` gives
  // 'ezidebit'. The values play no part, which means that a field counts even when it is empty.
  const provider = /clientpay_(debitsuccess|ezidebit|paysmart)_/.exec(Object.keys(body).join())?.[1];
  if (!provider) throw new Refusal('Unknown payment provider');
  return provider as DebitProvider;
}

/**
 * Serves both to fetch the setting and as a plain guard, because it throws when the gateway is not
 * connected.
 */
function connected({ db }: ByTrainer, gateway: PaymentGatewayId) {
  const setting = db.gateway_settings.find({ gateway, is_connected: 1 });
  if (!setting) throw new Refusal('This payment gateway is not connected');
  return setting;
}

function setOptions(call: ByTrainer, gateway: PaymentGatewayId, options: object): void {
  const setting = connected(call, gateway);
  // Merged rather than replaced, so options that this request does not mention survive.
  setting.options = { ...setting.options, ...options };
}

/**
 * Removes the clients' payment methods at the gateway too, which ends their recurring payments. At a direct-debit
 * gateway, the memberships that were paid by these are cancelled.
 */
function disconnect(call: ByTrainer, gateway: PaymentGatewayId): void {
  const { db, clock, business } = call;
  // Must come before the search below, which would otherwise find this same gateway as still
  // connected. A second disconnect is refused here, before any client is touched.
  connected(call, gateway).is_connected = 0;
  // The business moves on to another connected gateway, or to '' if none is left. PayPal does not
  // qualify as that gateway.
  business.payment_gateway =
    db.gateway_settings.find((other) => other.is_connected && other.gateway !== 'paypal')?.gateway ?? '';
  for (const method of db.payment_methods.where({ gateway })) {
    // Collected before `removeMethod`, since afterwards the payments it ended would no longer be
    // found as 'running'. The loop below then reads their state again to see which ones were
    // cancelled.
    const running = db.recurring_payments.where({ client_id: method.client_id, state: 'running' });
    removeMethod(db, method);
    for (const { state, client_membership_id } of running) {
      const held = db.client_memberships.get(client_membership_id);
      // A recurring payment that is still running, perhaps by another method, keeps its
      // membership. With Stripe the memberships stay in any case.
      if (held && state === 'cancelled' && gateway !== 'stripe') cancelMembership(db, clock, held);
    }
  }
}

function savePaypal({ db, body }: ByTrainer): void {
  const [is_connected, paypal_email] = [flag(body.online_payments), text(body.paypal_email)];
  // The address is required only for switching PayPal on; it can be switched off with the field
  // empty.
  if (is_connected && !isEmail(paypal_email))
    throw new Refusal('Please enter the email address of your PayPal account');
  // The first save creates the setting, later ones reuse it, so there is one PayPal entry to
  // update.
  const setting =
    db.gateway_settings.find({ gateway: 'paypal' }) ??
    db.gateway_settings.add({ gateway: 'paypal', is_allowed: 1, is_connected, options: {} });
  Object.assign(setting, { is_connected, options: { ...setting.options, paypal_email } });
}

/** The business's own accounts with the payment providers. They are connected on the web site, never here. */
export const integrations: Room = {
  get: {
    [Gateway.GC_MERCHANT_ACCOUNT_STATUS_REQUEST]: trainer('SETTINGS', ({ db }) => {
      const isConnected = !!db.gateway_settings.find({ gateway: 'gocardless', is_connected: 1 });
      // The owner's email serves as the notice, and the same text is sent for Stripe although only
      // GoCardless is looked up.
      const notice = isConnected ? `Connected (${db.trainers.find({ is_owner: 1 })?.email})` : '';
      return {
        status: isConnected ? 'Successful' : 'Not connected',
        gc_inform_email: notice,
        stripe_inform_email: notice,
        auto_retry_failed_payment_days: gatewayOptions(db, 'gocardless').auto_retry_failed_payment_days ?? '3',
      };
    }),
  },

  set: {
    [Gateway.SETTING_REQUEST]: [
      when(
        { mode: Gateway.DISCONNECT_ACTION },
        trainer('SETTINGS', (call) => disconnect(call, 'stripe')),
      ),
      when(
        { mode: Gateway.EDIT_ACTION },
        trainer('SETTINGS', (call) => {
          // Has to come first: `providerOf` does not know PayPal and would refuse the request.
          if (flag(call.body.paypal)) return savePaypal(call);
          const provider = providerOf(call.body);
          setOptions(call, provider, OPTIONS[provider](call.body));
          return { success: { [provider]: true } };
        }),
      ),
      when(
        { mode: Gateway.ENABLE_ACTION },
        trainer('SETTINGS', (call) => {
          const provider = providerOf(call.body);
          // Enabling changes nothing and merely confirms that the provider is connected. Disabling
          // is a full `disconnect`, with all its effects on payment methods and memberships.
          if (flag(call.body[`clientpay_${provider}_enabled`])) connected(call, provider);
          else disconnect(call, provider);
          return { success: { [provider]: true } };
        }),
      ),
    ],
    [Gateway.GC_SET_AUTO_RETRY_FAILED_PAYMENT_DAYS_REQUEST]: trainer('SETTINGS', (call) => {
      const days = text(call.body.days);
      // Accepts a single digit from 1 to 7 or the word 'never'; '0', '8' and '10' are refused. The
      // value is stored as text, like the default '3' in the status answer.
      if (!/^([1-7]|never)$/.test(days)) throw new Refusal('Please choose when to retry');
      setOptions(call, 'gocardless', { auto_retry_failed_payment_days: days });
    }),
  },

  delete: { [Gateway.DISCONNECT_GOCARDLESS_REQUEST]: trainer('SETTINGS', (call) => disconnect(call, 'gocardless')) },

  pages: {
    '/demo/integrations': () =>
      new Hono().get('/:name', (context) =>
        context.html(page('Integrations', html`<p>The web site describes ${context.req.param('name')} here.</p>`)),
      ),
  },
};
