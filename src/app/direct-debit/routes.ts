import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

const GATEWAY_TAB = { hiddenBy: Trainer.CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION };

export const routes = {
  '/setting-payment-integration': page('trainer', unbuilt('SettingPaymentIntegrationPageModule'), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/clients-payments/payment-integration': page('trainer', unbuilt('ClientPaymentIntegrationPageModule'), GATEWAY_TAB),
  '/clients-payments/debitsuccess': page('trainer', unbuilt('ClientDebitsuccessPageModule'), GATEWAY_TAB),
  '/clients-payments/paysmart': page('trainer', unbuilt('ClientPaysmartPageModule'), GATEWAY_TAB),
};

declare module '#core/page/pages' {
  interface Rooms {
    directDebit: typeof routes;
  }
}
