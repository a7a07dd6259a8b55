/*
 * Handles stored cards and bank accounts: removing them, choosing the default, verifying a bank
 * account by micro-deposits and showing a direct debit mandate as a PDF. Requests that name a
 * client find the method through methodAt, which ties it to that client and gateway. Removal for
 * the different gateways ends in removeMethod, which keeps the default and the recurring payments
 * consistent with what is left.
 */
import { Hono } from 'hono';
import { PaymentGateway as Gateway } from '#core/models/payments/payment-gateway';
import {
  ByClient,
  ByTrainer,
  judged,
  NO_PERMISSION,
  Refusal,
  Room,
  trainer,
  trainerOrClient,
  when,
} from '../engine/action';
import { signatureOf } from '../engine/secrets';
import type { PaymentGatewayId } from '../records/business';
import type { Db } from '../records/db';
import type { PaymentMethodRecord } from '../records/payment-methods';
import { mayEditMethods } from '../rules/payments/capture';
import { cancelSchedule } from '../rules/payments/periods';
import { pdf } from '../rules/pdf';
import { flag, text } from '../rules/texts';

type Caller = ByTrainer | ByClient;

const RIGHTS = ['CLIENTS', '!HIDE_PAYMENT_INTEGRATION_TAB'] as const;
/** The two micro-deposits, in cents, that verify any US bank account. */
const MICRO_DEPOSITS = '32 45';

/**
 * Only Stripe methods are told apart by id. For the other gateways the id is ignored and the
 * client's first method there is taken. Having none is refused, so callers get a record.
 */
function methodAt({ db, clientFor }: Caller, clientId: unknown, gateway: PaymentGatewayId, id?: unknown) {
  const methods = db.payment_methods.where({ client_id: clientFor(clientId).id, gateway });
  const method = methods.find((stored) => gateway !== 'stripe' || stored.id === text(id));
  if (!method) throw new Refusal('No such card or bank account');
  return method;
}

/** Another method takes the default's place; with the last one the recurring payments end. */
export function removeMethod(db: Db, { id, client_id, is_default }: PaymentMethodRecord): void {
  db.payment_methods.remove({ id });
  // The search must follow the removal, or it could find the method that is going. The successor
  // may belong to any gateway, and becomes the default only if the removed one was.
  const next = db.payment_methods.find({ client_id });
  if (next && is_default) next.is_default = 1;
  if (next) return;
  // Reached only when the client has no method left to charge. Just the running schedules are
  // cancelled.
  for (const schedule of db.recurring_payments.where({ client_id, state: 'running' })) cancelSchedule(db, schedule);
}

const remove = (gateway: PaymentGatewayId) =>
  trainer(...RIGHTS, (call) => {
    // The client's id arrives as client_id or, without that, as delete_id. card_id matters for
    // Stripe alone.
    const { client_id, delete_id, card_id } = call.body;
    removeMethod(call.db, methodAt(call, client_id ?? delete_id, gateway, card_id));
  });

/** What is done with a method once it is stored. */
export const paymentMethods: Room = {
  get: {
    [Gateway.GC_GET_MANDATEATE_PDF_REQUEST]: judged(
      trainerOrClient(...RIGHTS, (call) => ({
        success: call.address(`demo/mandates/${signatureOf(methodAt(call, call.body.cid, 'gocardless').id)}`),
      })),
    ),
  },

  set: {
    [Gateway.MANAGE_STRIPE_REQUEST]: [
      when({ action: Gateway.DELETE_ACTION }, remove('stripe')),
      when(
        { action: Gateway.SET_DEFAULT_ACTION },
        trainerOrClient(...RIGHTS, (call) => {
          const { id, client_id } = methodAt(call, call.body.client_id, 'stripe', call.body.card_id);
          if (!mayEditMethods(call, client_id)) throw new Refusal(NO_PERMISSION);
          // Runs over the client's methods at all gateways, not just Stripe, so that exactly one
          // is left as the default.
          for (const method of call.db.payment_methods.where({ client_id })) method.is_default = flag(method.id === id);
        }),
      ),
    ],
    [Gateway.MANAGE_EZIDEBIT_REQUEST]: when({ mode: Gateway.DELETE_ACTION }, remove('ezidebit')),
    [Gateway.MANAGE_DEBITSUCCESS_REQUEST]: when({ action: Gateway.DELETE_ACTION }, remove('debitsuccess')),
    [Gateway.VERIFICATE_BY_STRIPE]: trainerOrClient(...RIGHTS, ({ db, body, sees }) => {
      const method = db.payment_methods.get(body.source_id);
      // An unknown account, one that is already verified and one that the caller may not see get
      // the same refusal.
      if (!method?.need_stripe_js_verification || !sees(method))
        throw new Refusal('This account awaits no verification');
      const isOpen = method.failed_verification_attempts < Gateway.MAX_ATTEMPS_ACH;
      // The two amounts are joined with a space and compared in order: 32 and 45 match, 45 and 32
      // do not. Once the attempts are used up, even the right amounts are refused.
      if (isOpen && `${text(body.first_microdeposit)} ${text(body.secont_microdeposit)}` === MICRO_DEPOSITS) {
        method.need_stripe_js_verification = 0;
        return;
      }
      // Counted before attempts_left is worked out, so the answer already includes this failure.
      // After the last attempt the count stops rising.
      if (isOpen) method.failed_verification_attempts++;
      const error = isOpen ? 'The amounts do not match the deposits' : 'This account can no longer be verified';
      throw new Refusal(error, { error, attempts_left: Gateway.MAX_ATTEMPS_ACH - method.failed_verification_attempts });
    }),
  },

  delete: { [Gateway.GC_DELETE_BANK_ACCOUNT_REQUEST]: remove('gocardless') },

  pages: {
    '/demo/mandates': ({ db }) =>
      new Hono().get('/:key', async ({ req, body, notFound }) => {
        // The address carries the signature of the method's id, not the id itself. It is therefore
        // found by signing the stored ids until one matches the key.
        const method = db.payment_methods.find(({ id }) => signatureOf(id) === req.param('key'));
        if (!method) return notFound();
        const rows = [
          ['Reference', `MD${method.id}`],
          ['Status', method.mandate_status],
        ];
        return body(await pdf('Direct Debit Mandate', [{ rows }]), 200, { 'Content-Type': 'application/pdf' });
      }),
  },
};
