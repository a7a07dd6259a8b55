/*
 * Lists the payment method pages by path, one for clients and four for trainers, and loads each
 * page's code only when it is asked for.
 */
import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';

/**
 * Shared by the four trainer pages, so one permission hides them together.
 */
const GATEWAY_TAB = { hiddenBy: Trainer.CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION };

export const routes = {
  '/setting-payment-methods': page(
    'client',
    async () => (await import('./pages/own-method.page')).SettingPaymentMethodsPageModule,
  ),
  '/clients-payments/stripe': page(
    'trainer',
    async () => (await import('./pages/stripe.page')).ClientStripePageModule,
    GATEWAY_TAB,
  ),
  '/clients-payments/ezidebit': page(
    'trainer',
    async () => (await import('./pages/ezidebit.page')).ClientEzidebitPageModule,
    GATEWAY_TAB,
  ),
  '/clients-payments/gocardless': page(
    'trainer',
    async () => (await import('./pages/gocardless.page')).ClientGocardlessPageModule,
    GATEWAY_TAB,
  ),
  '/clients-payments/stripe-gocardless': page(
    'trainer',
    async () => (await import('./pages/stripe-gocardless.page')).ClientStripeGocardlessPageModule,
    GATEWAY_TAB,
  ),
};

/**
 * Adds these paths to the app-wide type of known pages; it has no effect at run time.
 */
declare module '#core/page/pages' {
  interface Rooms {
    paymentMethods: typeof routes;
  }
}
