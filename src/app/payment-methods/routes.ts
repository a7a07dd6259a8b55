import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

const GATEWAY_TAB = { hiddenBy: Trainer.CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION };

export const routes = {
  '/setting-payment-methods': page('client', unbuilt('SettingPaymentMethodsPageModule')),
  '/clients-payments/stripe': page('trainer', unbuilt('ClientStripePageModule'), GATEWAY_TAB),
  '/clients-payments/ezidebit': page('trainer', unbuilt('ClientEzidebitPageModule'), GATEWAY_TAB),
  '/clients-payments/gocardless': page('trainer', unbuilt('ClientGocardlessPageModule'), GATEWAY_TAB),
  '/clients-payments/stripe-gocardless': page('trainer', unbuilt('ClientStripeGocardlessPageModule'), GATEWAY_TAB),
};

declare module '#core/page/pages' {
  interface Rooms {
    paymentMethods: typeof routes;
  }
}
