import type { ServiceType } from '#core/data/service-cate.service';
import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';

const FINANCES = { permissions: [Trainer.FINANCES_PERMISSION] };

export const routes = {
  '/tabs/finances': page(
    'trainer',
    () => import('./menu/finances-menu.page').then((m) => m.FinancesMenuPageModule),
    FINANCES,
  ),
  '/finances': page('trainer', () => import('./tabbed/finances.page').then((m) => m.FinancesPageModule), FINANCES),
  '/finances/balances': page(
    'trainer',
    () => import('./balances/balances.page').then((m) => m.FinanceBalancesPageModule),
    FINANCES,
  ),
  '/finances/transactions': page(
    'trainer',
    () => import('./transactions/transactions.page').then((m) => m.FinanceTransactionPageModule),
    FINANCES,
  ),
  '/finances/payments': page(
    'trainer',
    () => import('./payments/payments.page').then((m) => m.PaymentsModule),
    FINANCES,
  ),
  '/finances/expenses': page(
    'trainer',
    () => import('./expenses/expenses.page').then((m) => m.ExpensesModule),
    FINANCES,
  ),
  '/clients-payments/transactions': page(
    'trainer',
    () => import('./statement/clients-transactions.page').then((m) => m.ClientsTransactionsPageModule),
    {
      permissions: [Trainer.FINANCES_CLIENTS_PERMISSION],
      needsClient: true,
    },
  ),
  '/tabs/payments': page('client', () =>
    import('./client-menu/client-payments.page').then((m) => m.ClientPaymentsPageModule),
  ),
  '/client-finances-my-purchases': page<{ readonly type?: ServiceType } | undefined>('client', () =>
    import('./my-purchases/my-purchases.page').then((m) => m.MyPurchasesModule),
  ),
  '/client-finances-transactions': page('client', () =>
    import('./past-payments/past-payments.page').then((m) => m.PastPaymentsPageModule),
  ),
  '/client-finances-recurring-payments': page('client', () =>
    import('./recurring/recurring-payments.page').then((m) => m.RecurringPaymentsPageModule),
  ),
  '/client-finances-paynow': page('client', () =>
    import('./pay-now/client-paynow.page').then((m) => m.ClientPaynowPageModule),
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    finances: typeof routes;
  }
}
