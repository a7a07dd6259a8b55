import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/finances/invoices': page('trainer', unbuilt('FinanceInvoicesPageModule'), {
    permissions: [Trainer.FINANCES_PERMISSION],
  }),
  '/clients-payments/invoices': page('trainer', unbuilt('ClientsInvoicesPageModule'), {
    permissions: [Trainer.FINANCES_CLIENTS_PERMISSION],
  }),
  '/setting-invoice-receipts-tax': page('trainer', unbuilt('SettingInvoiceReceiptsTaxPageModule'), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/client-finances-invoices': page('client', unbuilt('ClientInvoicesPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    invoices: typeof routes;
  }
}
