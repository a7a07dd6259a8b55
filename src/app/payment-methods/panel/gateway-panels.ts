/*
 * Tells a panel how to handle each payment gateway: how to draw the stored record, how to open the
 * form that saves a method, what to ask first, and how to remove a method. A caller looks an entry
 * up by the gateway's value and passes in the client, the record and the services, since the
 * entries hold no state of their own. The record goes through `view` to become a PanelView, and
 * the StoredMethod in that view is what `remove` later gets back. `remove` sends nothing itself:
 * it describes a question and a request, and the request starts when `send` is called.
 */
import { Question } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { Step } from '#core/feedback/run';
import { fullName } from '#core/format/words';
import { GatewayRecord, MethodKind } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { ApiActionResult } from '#core/models/api-reply';
import { preClientDebitsuccessSettings, preClientEziDebitSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { Payer } from '#payments/data/add-payment-method';
import { PaymentFormsService } from '../widgets/payment-forms.service';
import { debitsuccessView, eitherView, ezidebitView, gocardlessView, paysmartView } from './debit-views';
import { PanelView, StoredMethod, Viewer } from './panel-view';
import { stripeView } from './stripe-view';

interface Adding {
  readonly client: Payer;
  readonly record: GatewayRecord;
  /**
   * Forms that tell a first method from a replacement get this passed on; the Stripe and
   * Debitsuccess entries leave it out.
   */
  readonly isAdd: boolean;
  /** The kind that was shown last. */
  readonly type?: MethodKind;
}

/**
 * Only `view` is required. A caller has to test the other members before use, because PAYSMART,
 * for one, has nothing but a view.
 */
interface GatewayPanel {
  readonly view: (record: GatewayRecord, viewer: Viewer) => PanelView;
  readonly askReplace?: (client: Payer) => Question;
  /** Resolves with something when a method was saved. */
  readonly add?: (forms: PaymentFormsService, adding: Adding) => Promise<unknown>;
  /**
   * `expect` is left out of the type, so whoever runs the step has to add it.
   */
  readonly remove?: (
    service: PaymentGatewayService,
    client: Payer,
    method: StoredMethod,
  ) => Omit<Step<ApiActionResult>, 'expect'>;
}

const { STRIPE, GOCARDLESS, STRIPE_GOCARDLESS, EZIDEBIT, DEBITSUCCESS, PAYSMART, ACH_BANK } = PaymentGateway;

/**
 * Shared by the Ezidebit and Debitsuccess entries, so a change of wording shows in both.
 */
const REMOVE_DEBIT: Question = {
  header: 'Remove payment method',
  // prettier-ignore
  message: html`All memberships with connected recurring payments will be cancelled for this client.<br /><br />Are you sure you want to continue?`,
};

/**
 * The `undefined` in the value type makes callers handle a gateway that has no entry.
 */
export const GATEWAY_PANELS: Readonly<Record<string, GatewayPanel | undefined>> = {
  [STRIPE]: {
    view: stripeView,
    add: (forms, { client, record }) => forms.openStripeForm(client.id, record.stripe_publishable_key),
    remove: (service, client, { id = '', kind, number }) => {
      // The kind picks the header and the end of the sentence together. A bank account ends in
      // "stored bank account details?", while the card text also warns about recurring payments.
      const [header, what] =
        kind === ACH_BANK
          ? ['Remove bank account', 'bank account details?']
          : ['Remove card', 'card details? All client Recurring payments will be cancelled.'];
      return {
        // Another method may have taken the place of the one that was meant.
        ask: {
          header,
          message: html`<b>${number}</b><br />Are you sure you want to remove ${fullName(client)}'s stored ${what}`,
        },
        send: () => service.deleteClientStripe(client.id, id),
        done: 'Card has been removed successfully',
      };
    },
  },
  [GOCARDLESS]: {
    view: gocardlessView,
    askReplace: (client) => ({
      header: 'Confirmation',
      message: html`Are you sure you want to remove the current mandate and create a new mandate for
      ${fullName(client)}?`,
    }),
    add: (forms, { client, record, isAdd }) => forms.openGocardlessForm(client.id, record, isAdd),
    // The method is not needed here: the request goes by the client's id alone, whereas Stripe
    // needs the client and the method.
    remove: (service, client) => ({
      ask: {
        header: 'Confirm removal',
        // prettier-ignore
        message: html`Are you sure you want to remove the stored Bank Account info for ${fullName(client)}?<br />Any recurring payments will also be cancelled.`,
      },
      send: () => service.deleteGocardlessCard(client.id),
      done: 'Gocardless has been removed successfully',
      refused: 'Unable to remove Gocardless',
    }),
  },
  // Its record holds the members of both gateways.
  [STRIPE_GOCARDLESS]: {
    view: eitherView,
    add: (forms, { client, record }) => forms.openStripeAndGocardlessForm(client.id, record, record),
  },
  [EZIDEBIT]: {
    view: ezidebitView,
    add: (forms, { client, record, isAdd, type }) =>
      forms.openEziDebitForm(client, preClientEziDebitSettings(record), isAdd, type),
    // Here the method's own id identifies what is deleted, so `ezidebitView` has to supply it; the
    // client is not used.
    remove: (service, { id }) => ({
      ask: REMOVE_DEBIT,
      send: () => service.deleteClientEzidebit(id),
      done: 'Ezidebit has been removed successfully',
      refused: 'Unable to remove Ezidebit',
    }),
  },
  [DEBITSUCCESS]: {
    view: debitsuccessView,
    add: (forms, { client, record, type }) =>
      forms.openDebitsuccessForm(client.id, preClientDebitsuccessSettings(record), { type }),
    // As with Ezidebit, the request depends on the id that the view put into the method.
    remove: (service, { id }) => ({
      ask: REMOVE_DEBIT,
      send: () => service.deleteClientDebitsuccess(id),
      done: 'Debitsuccess has been removed successfully',
      refused: 'Unable to remove debitsuccess',
    }),
  },
  [PAYSMART]: { view: paysmartView },
};
