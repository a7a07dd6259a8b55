import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';

const GATEWAY_TAB = { hiddenBy: Trainer.CLIENTS_HIDE_PAYMENT_METHOD_PERMISSION };

export const routes = {
  '/setting-payment-integration': page(
    'trainer',
    async () => (await import('./integrations/integrations.page')).SettingPaymentIntegrationPageModule,
    {
      permissions: [Trainer.SETTINGS_PERMISSION],
    },
  ),
  '/clients-payments/payment-integration': page(
    'trainer',
    async () => (await import('./integrations/no-provider.page')).ClientPaymentIntegrationPageModule,
    GATEWAY_TAB,
  ),
  '/clients-payments/debitsuccess': page(
    'trainer',
    async () => (await import('./debitsuccess/debitsuccess.page')).ClientDebitsuccessPageModule,
    GATEWAY_TAB,
  ),
  '/clients-payments/paysmart': page(
    'trainer',
    async () => (await import('./paysmart/paysmart.page')).ClientPaysmartPageModule,
    GATEWAY_TAB,
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    directDebit: typeof routes;
  }
}
