import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

const FINANCES = { permissions: [Trainer.FINANCES_PERMISSION] };

export const routes = {
  '/tabs/finances': page('trainer', unbuilt('FinancesMenuPageModule'), FINANCES),
  '/finances': page('trainer', unbuilt('FinancesPageModule'), FINANCES),
  '/finances/balances': page('trainer', unbuilt('FinanceBalancesPageModule'), FINANCES),
  '/finances/transactions': page('trainer', unbuilt('FinanceTransactionPageModule'), FINANCES),
  '/finances/payments': page('trainer', unbuilt('PaymentsModule'), FINANCES),
  '/finances/expenses': page('trainer', unbuilt('ExpensesModule'), FINANCES),
  '/clients-payments/transactions': page('trainer', unbuilt('ClientsTransactionsPageModule'), {
    permissions: [Trainer.FINANCES_CLIENTS_PERMISSION],
  }),
  '/tabs/payments': page('client', unbuilt('ClientPaymentsPageModule')),
  '/client-finances-my-purchases': page('client', unbuilt('MyPurchasesModule')),
  '/client-finances-transactions': page('client', unbuilt('PastPaymentsPageModule')),
  '/client-finances-recurring-payments': page('client', unbuilt('RecurringPaymentsPageModule')),
  '/client-finances-paynow': page('public', unbuilt('ClientPaynowPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    finances: typeof routes;
  }
}
