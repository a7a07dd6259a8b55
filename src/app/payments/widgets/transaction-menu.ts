import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { withoutTags } from '#core/format/plain-text';
import { Transaction } from '#core/models/payments/transaction';
import { content } from '#core/models/api-reply';
import { ListState } from '#core/state/list-state';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { injectCurrency } from '../data/currency';
import { FinanceResult, FinancesService } from '../data/finances.service';
import { statementChanges } from '../data/payment-menu-rules';
import { injectRemovals } from '../data/payment-steps';
import { CustomChargeModalComponent } from './custom-charge.dialog';
import { injectPaymentMenu } from './payment-menu';

/** The menu of a statement row. Resolves with what was changed. */
export function injectTransactionMenu() {
  const dialogs = inject(DialogService);
  const finances = inject(FinancesService);
  const currency = injectCurrency();
  const openMenu = injectMenu();
  const openPaymentMenu = injectPaymentMenu();
  const remove = injectRemovals();
  const run = injectRun();

  async function openChargeMenu(
    title: string,
    transaction: Transaction,
    rows: ListState<Transaction>,
  ): Promise<FinanceResult | undefined> {
    const id = transaction.charge_id!;
    const [edit, removal] = EDIT_OR_REMOVE;
    const attempt = () => remove.charge(id, 'Remove charge', 'Are you sure you want to remove this charge?');
    const choice = await openMenu(title, [edit, { ...removal, attempt }]);
    if (choice === 'edit') return dialogs.open(CustomChargeModalComponent, { transaction, rows });
    return choice && { role: 'delete', id };
  }

  return async (
    transaction: Transaction,
    rows: ListState<Transaction>,
    isHideReceipt: boolean,
  ): Promise<FinanceResult | undefined> => {
    const amount = transaction.isAmountText ? withoutTags(transaction.amount) : currency.price(transaction.amount);
    if (!transaction.is_payment) return openChargeMenu(`Charge | ${amount}`, transaction, rows);
    // The id of an Ezidebit row is Ezidebit's: as a payment's id it could name somebody else's.
    const id = transaction.is_ezidebit ? transaction.payment_id : transaction.payment_id || transaction.id;
    const payment = await run.load(() => finances.getPayment(id), content);
    if (!payment) return undefined;
    const changes = statementChanges(payment, transaction);
    return openPaymentMenu({ title: `Payment | ${amount}`, payment, changes, transaction, isHideReceipt });
  };
}
