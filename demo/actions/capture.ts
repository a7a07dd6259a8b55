/*
 * Answers the requests that add or replace a client's payment method, and the reads a payment form
 * needs around them, such as bank names, references and contracts. Most saves go through `store`,
 * which checks the rights, finds the client, lets a gateway's own function turn the body into a
 * `Method` and passes the result to `storeMethod`. Debitsuccess and Paysmart saves bypass `store`
 * and go to functions of their own. Where one request name covers several actions, `when` ties a
 * handler to a condition on the body.
 */
import { PaymentGateway as Gateway } from '#core/models/payments/payment-gateway';
import { Body, ByClient, ByTrainer, client, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import { signatureOf } from '../engine/secrets';
import { capturePages } from '../pages/capture';
import { sendMail } from '../rules/messaging/mails';
import { bankFrom, cardFrom, Method, readToken, storeMethod } from '../rules/payments/capture';
import { buyWithStoredMethod, contractsOf, saveDebitsuccess, savePaysmart } from '../rules/payments/debit-capture';
import { paysmartRecord } from '../rules/payments/gateway-records';
import { DEMO_BANK, gocardlessRecord, mandateFrom } from '../rules/payments/gocardless';
import { int, text } from '../rules/texts';
import type { PaymentGatewayId } from '../records/business';

/**
 * Either side may send these requests, so the functions that take a `Caller` can rely only on what
 * both kinds of call carry, such as `body`, `business` and `clientFor`.
 */
type Caller = ByTrainer | ByClient;

/** Whoever takes a payment may add the method for it. */
export const METHOD_RIGHTS = ['!HIDE_PAYMENT_INTEGRATION_TAB', ['CLIENTS', 'MAKE_PAYMENT_ON_RECONCILE_FORM']] as const;
/**
 * Builds the condition for requests whose add and replace share one handler. The member is a
 * parameter because Ezidebit carries the action in `mode` and Debitsuccess in `action`.
 */
const isSaving = (member: string) => (body: Body) =>
  body[member] === Gateway.ADD_ACTION || body[member] === Gateway.REPLACE_ACTION;

/**
 * The client is resolved first and `methodOf` runs next, both as arguments, so a throw from either
 * comes before `storeMethod` is entered. `cid` counts only when `client_id` is null or undefined;
 * an empty `client_id` does not fall back to it.
 */
const store = (gateway: PaymentGatewayId, methodOf: (call: Caller) => Method) =>
  trainerOrClient(...METHOD_RIGHTS, (call) =>
    storeMethod(call, call.clientFor(call.body.client_id ?? call.body.cid).id, gateway, methodOf(call)),
  );

/**
 * The card's details come out of the token, not from separate body members. At most four digits
 * are kept: '12345678' becomes '5678', and a shorter value stays whole.
 */
function stripeCard({ body }: Caller): Method {
  const { brand, last4, exp_month, exp_year } = readToken(body.stripe_card_id, 'tok_');
  return {
    kind: 'card',
    brand: text(brand),
    last_digits: text(last4).slice(-4),
    exp_month: int(exp_month),
    exp_year: int(exp_year),
  };
}

/**
 * Serves both ways of adding a US account, which differ only in the body member that holds the
 * token and in the prefix it must carry.
 */
function usAccount(token: unknown, prefix: string): Method {
  const { bank_name, last4, holder } = readToken(token, prefix);
  return { kind: 'ach', bank: text(bank_name), last_digits: text(last4).slice(-4), holder: text(holder) };
}

/**
 * Adding and replacing share this one handler, so a change to it affects both requests.
 */
const saveMandate = store('gocardless', ({ business, body }) => mandateFrom(business, body));

/** Adding and replacing a card or bank account, at every gateway. */
export const capture: Room = {
  get: {
    [Gateway.GET_PLAID_LINK_TOKEN]: trainerOrClient(...METHOD_RIGHTS, ({ body, clientFor }) => ({
      link_token: `link-demo-${clientFor(body.client_id).id}`,
    })),
    [Gateway.GC_GET_SETTING_FOR_SCHEME_REQUEST]: trainerOrClient(...METHOD_RIGHTS, (call) =>
      gocardlessRecord(call, call.business, call.clientFor(call.body.cid)),
    ),
    [Gateway.GC_GET_BANK_NAME_REQUEST]: trainerOrClient(({ body }) => ({
      bank_name: body.bank_code || /^\d{6}$/.test(text(body.branch_code)) ? DEMO_BANK : '',
    })),
    client_get_ezidebit_ref: client(({ user }) => ({ ezi_ref: `EZI${user.id}` })),
    pt_get_ezidebit_ref: trainer(...METHOD_RIGHTS, ({ body, clientFor }) => ({
      ezi_ref: `EZI${clientFor(body.cid).id}`,
    })),
    [Gateway.GET_CLIENT_DEBITSUCCESS_CONTRACT_REQUEST]: trainer(
      ...METHOD_RIGHTS,
      ({ db, body, business, clientFor }) => {
        // Other gateways get an empty list before the client is even looked up. The contracts go
        // out under the signature of their id, so a caller never receives the plain record id
        // here.
        const hasContracts = ['debitsuccess', 'ezidebit'].includes(business.payment_gateway);
        return hasContracts
          ? contractsOf(db, clientFor(body.client_id).id).map(({ id }) => ({ id: signatureOf(id) }))
          : [];
      },
    ),
  },

  set: {
    [Gateway.MANAGE_STRIPE_REQUEST]: when({ action: Gateway.ADD_ACTION }, store('stripe', stripeCard)),
    [Gateway.ADD_ACH_STRIPE]: store('stripe', ({ body }) => ({
      ...usAccount(body.stripe_source_token, 'btok_'),
      need_stripe_js_verification: 1,
    })),
    [Gateway.ATTACH_BANK_ACCOUNT_FROM_PLAID]: store('stripe', ({ body }) => usAccount(body.public_token, 'public-')),
    [Gateway.GC_ADD_BANK_ACCOUNT_REQUEST]: saveMandate,
    [Gateway.GC_REPLACE_BANK_ACCOUNT_REQUEST]: saveMandate,
    [Gateway.MANAGE_EZIDEBIT_REQUEST]: when(
      isSaving('mode'),
      store('ezidebit', (call) => cardFrom(call, call.body)),
    ),
    [Gateway.MANAGE_EZIDEBIT_BANK_ACCOUNT_REQUEST]: store('ezidebit', ({ body }) => bankFrom(body)),
    [Gateway.MANAGE_DEBITSUCCESS_REQUEST]: when(
      isSaving('action'),
      trainerOrClient(...METHOD_RIGHTS, saveDebitsuccess),
    ),
    [Gateway.MANAGE_PAYSMART_REQUEST]: [
      when({ action: Gateway.EDIT_ACTION }, trainerOrClient(...METHOD_RIGHTS, savePaysmart)),
      // For a client with a stored method, this read also buys the membership.
      when(
        (body) => body.action === Gateway.GET_ACTION && body.store_membership_id,
        client((call) => {
          // The record is read before anything is bought. Without `clientpay_data` the request
          // ends with the whole record under `success` and no purchase; with it, the purchase must
          // succeed before the data is returned, so a throw while buying reaches the caller.
          const record = paysmartRecord(call.db, call.clock, call.user.id);
          if (!record.clientpay_data) return { success: record };
          buyWithStoredMethod(call, call.body.store_membership_id);
          return { clientpay_data: record.clientpay_data };
        }),
      ),
    ],
    [Gateway.MANAGE_PAYSMART_ADMIN_FEES_REQUEST]: trainerOrClient(() => ['Set-up fee: 5.50, once']),
    email_contract: trainer(...METHOD_RIGHTS, ({ db, clock, body, business, clientFor }) => {
      // A client without an address and one without contracts get the same refusal, and both are
      // checked before the mail is written.
      const { id, email } = clientFor(body.client_id);
      if (!email || !contractsOf(db, id).length) throw new Refusal('There is no contract to send');
      sendMail(
        db,
        clock,
        email,
        'Your Direct Debit Request',
        `Your contract with ${business.business_name} is attached.`,
      );
    }),
  },

  pages: capturePages,
};
