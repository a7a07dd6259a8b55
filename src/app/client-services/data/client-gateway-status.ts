/*
 * Looks up what the business's payment gateway holds for one client. The reader picks its requests
 * by the signed-in user's gateway and reduces the reply to a few flags. Three results must be kept
 * apart: undefined when the lookup failed, an empty object when the gateway has no lookup here,
 * and flags that are true or false when there was an answer.
 */
import { inject } from '@angular/core';
import { injectRun, Step } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { isObject } from '#core/format/objects';
import { DebitsuccessClientSettings } from '#core/models/payments/debitsuccess-record';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { StateService } from '#core/state/state.service';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';

/** What the business's gateway holds for a client: a stored method, an account, schedules. */
export interface ClientGatewayStatus {
  /**
   * The fields are optional because a lookup fills in only those of its own gateway. An absent
   * flag therefore means it was not asked about, unlike false.
   */
  readonly isStripeConnected?: boolean;
  readonly isEzidebitConnected?: boolean;
  readonly isDebitsuccessConnected?: boolean;
  readonly isDebitsuccessAllowSubAccount?: boolean;
  readonly isDebitMainRecurringExists?: boolean;
  readonly isDebitSubRecurringExists?: boolean;
  readonly paymentGatewaySettings?: DebitsuccessClientSettings;
}

const hasEntries = (value: unknown) => isObject(value) && Object.keys(value).length > 0;

/**
 * Converts replies without sending anything. The sub-accounts are typed unknown, so they count
 * only when they are a non-empty array.
 */
export function debitsuccessStatus(
  record: DebitsuccessClientSettings = {},
  subAccounts: unknown = [],
): ClientGatewayStatus {
  // The customer may be an object, where an empty one means no account, or a plain value, which is
  // judged by its truthiness.
  const customer = record.ds_customer;
  return {
    paymentGatewaySettings: record,
    isDebitsuccessConnected: isObject(customer) ? hasEntries(customer) : !!customer,
    isDebitsuccessAllowSubAccount: isTrue(record.debitsuccess_allow_sub_accounts),
    isDebitMainRecurringExists: hasEntries(record.ds_schedules),
    isDebitSubRecurringExists: Array.isArray(subAccounts) && subAccounts.length > 0,
  };
}

/** Looks the status up in the background. Resolves with nothing when that fails, which is not "no stored method". */
export function injectReadGatewayStatus() {
  // Injection works only while this outer function runs, so the services are captured here for the
  // async reader that is called later.
  const gateways = inject(PaymentGatewayService);
  const state = inject(StateService);
  const run = injectRun();
  // Nobody asked for it, and staff may lack the right to see payment methods: a failure is not shown.
  const read = async <T>(send: Step<T>['send']) =>
    (await run({ send, done: null, refused: null, lost: null, busy: null }))?.data;

  return async (clientId: string): Promise<ClientGatewayStatus | undefined> => {
    switch (state.globalState.user.payment_gateway) {
      case PaymentGateway.DEBITSUCCESS: {
        // Both requests run at the same time, so the wait is that of the slower one. Only the
        // first decides whether there is a status to return.
        const [record, subAccounts] = await Promise.all([
          read(() => gateways.getClientDebitsuccess(clientId)),
          read(() => gateways.getClientDebitsuccessSubAccounts(clientId)),
        ]);
        // A reply without a success part still gives a status, built from an empty record.
        return record && debitsuccessStatus(record.success || {}, subAccounts);
      }
      case PaymentGateway.STRIPE: {
        const record = await read(() => gateways.getClientStripe(clientId));
        // Connected needs both the card details and at least one card; an empty list is not
        // enough.
        return record && { isStripeConnected: !!record.card_details && !!record.cards?.length };
      }
      case PaymentGateway.EZIDEBIT: {
        const record = await read(() => gateways.getClientEzidebit(clientId));
        return record && { isEzidebitConnected: !!(record.success?.credit_card || record.success?.direct_debit) };
      }
      default:
        return {};
    }
  };
}
