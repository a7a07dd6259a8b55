/*
 * Answers questions about the payment gateways: the state and details of the business's settings,
 * and one client's record at each provider. Most of these reads arrive as `set` requests, so
 * `when` lets through only bodies whose `mode` or `action` is GET_ACTION. Which of the two fields
 * counts differs by provider.
 */
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Body, ByClient, ByTrainer, Room, trainer, trainerOrClient, when } from '../engine/action';
import { debitsuccessRecord, ezidebitRecord, paysmartRecord, stripeRecord } from '../rules/payments/gateway-records';
import { METHOD_RIGHTS } from './capture';
import { gatewayDetails, gatewayStates } from '../rules/payments/gateway-settings';

const { GET_ACTION } = PaymentGateway;

/**
 * Wraps the client reads so that they share the same rights and take the client's id from
 * `clientFor`, not straight from the body. `answer` gets the call and that id, and its result is
 * sent as it is.
 */
const read = (answer: (call: ByTrainer | ByClient, client_id: string) => object) =>
  trainerOrClient(...METHOD_RIGHTS, (call) => answer(call, call.clientFor(call.body.client_id).id));

/** With a store item the same request is a purchase. */
const isPaysmartRead = (body: Body) => body.action === GET_ACTION && !body.store_membership_id;

/** What many rooms read of the gateways. Their changes are answered by `payment-methods` and `direct-debit`. */
export const gateways: Room = {
  get: {
    [PaymentGateway.SETTING_REQUEST]: trainer(({ db, may }) => gatewayStates(db, may('SETTINGS'))),
  },
  set: {
    [PaymentGateway.SETTING_REQUEST]: when(
      { mode: GET_ACTION },
      trainer('SETTINGS', ({ db }) => ({ success: gatewayDetails(db) })),
    ),
    [PaymentGateway.MANAGE_STRIPE_REQUEST]: when(
      { action: GET_ACTION },
      read(({ db, clock }, id) => stripeRecord(db, clock, id)),
    ),
    [PaymentGateway.MANAGE_EZIDEBIT_REQUEST]: when(
      { mode: GET_ACTION },
      read(({ db }, id) => ({ success: ezidebitRecord(db, id) })),
    ),
    [PaymentGateway.MANAGE_DEBITSUCCESS_REQUEST]: when(
      { action: GET_ACTION },
      read(({ db, clock }, id) => ({ success: debitsuccessRecord(db, clock, id) })),
    ),
    [PaymentGateway.MANAGE_PAYSMART_REQUEST]: when(
      isPaysmartRead,
      read(({ db, clock }, id) => ({ success: paysmartRecord(db, clock, id) })),
    ),
  },
};
