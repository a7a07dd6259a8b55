import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';

export const routes = {
  '/finances/invoices': page(
    'trainer',
    () => import('./pages/finance-invoices.page').then((m) => m.FinanceInvoicesPageModule),
    {
      permissions: [Trainer.FINANCES_PERMISSION],
    },
  ),
  '/clients-payments/invoices': page(
    'trainer',
    () => import('./pages/clients-invoices.page').then((m) => m.ClientsInvoicesPageModule),
    {
      permissions: [Trainer.FINANCES_CLIENTS_PERMISSION],
      needsClient: true,
    },
  ),
  '/setting-invoice-receipts-tax': page(
    'trainer',
    () => import('./settings/invoice-settings.page').then((m) => m.SettingInvoiceReceiptsTaxPageModule),
    {
      permissions: [Trainer.SETTINGS_PERMISSION],
    },
  ),
  '/client-finances-invoices': page('client', () =>
    import('./pages/own-invoices.page').then((m) => m.ClientInvoicesPageModule),
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    invoices: typeof routes;
  }
}
