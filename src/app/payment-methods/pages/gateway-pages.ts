/*
 * Describes to the shared gateway widget how Stripe, GoCardless and Ezidebit differ. Each
 * description names its tabs, loads the client's record and turns a raw transaction row into the
 * common form.
 */
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { dataOf } from '#core/state/loaded-state';
import { preClientGocardlessSetting } from '#payments/data/gocardless-settings';
import { GatewayPage, overlaid, refundOf } from '../data/gateway-page';

export const STRIPE_PAGE: GatewayPage = {
  gateway: PaymentGateway.STRIPE,
  tabs: {
    settings: { key: 'client_stripe_settings_tab', title: 'Settings' },
    payments: { key: 'client_stripe_card_payments_tab', title: 'Payments' },
    recurring: { key: 'client_stripe_recurring_payments_tab', title: 'Recurring payments' },
  },
  // Spreading makes a new object, and gives an empty one if the reply holds no data.
  load: async (service, id) => ({ ...dataOf(await service.getClientStripe(id)) }),
  // A row without `payment_formatted_trans` is itself the payment; its description falls back to
  // the notes when empty.
  transactionOf: (row) =>
    row.payment_formatted_trans
      ? overlaid(row, 'id', 'category_id')
      : { ...row, is_payment: true, description: row['description'] || row['notes'] },
};

export const GOCARDLESS_PAGE: GatewayPage = {
  gateway: PaymentGateway.GOCARDLESS,
  tabs: {
    settings: { key: 'client_gocarless_settings_tab', title: 'Settings' },
    payments: { key: 'client_gocardless_card_payments_tab', title: 'Bank payments' },
    recurring: { key: 'client_gocardless_recurring_payments_tab', title: 'Recurring payments' },
  },
  load: async (service, id) => preClientGocardlessSetting(dataOf(await service.getClientGoCardless(id))),
  // `is_payment` comes last, so neither the row nor the overlay can override it.
  transactionOf: (row) => ({ ...row, ...overlaid(row, 'id', 'category_id', 'status_tooltip'), is_payment: true }),
  paymentsTitle: 'bank',
};

export const EZIDEBIT_PAGE: GatewayPage = {
  gateway: PaymentGateway.EZIDEBIT,
  tabs: {
    settings: { key: 'client_ezidebit_settings_tab', title: 'Settings' },
    payments: { key: 'client_ezidebit_card_payments_tab', title: 'Card payments' },
    recurring: { key: 'client_ezidebit_recurring_payments_tab', title: 'Recurring payments' },
  },
  // This record sits one level deeper, under `success`.
  load: async (service, id) => ({ ...dataOf(await service.getClientEzidebit(id)).success }),
  // The refund fields are spread last and win over equal names from the overlay.
  transactionOf: (row) => ({
    ...overlaid(row, 'id', 'category_id', 'status', 'is_deleteable', 'status_tooltip'),
    is_ezidebit: true,
    ...refundOf(row),
  }),
};
