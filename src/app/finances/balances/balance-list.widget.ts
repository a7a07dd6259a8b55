/*
 * Loads all balances in one request and leaves the narrowing to a predicate, so typing in the
 * search never asks the server again. The list widget calls `loadData`, filters the rows through
 * `matches` and draws an item for each, whose `open` event leads to the history dialog. Whether
 * vaccine badges appear is found out separately and reaches the rows through a signal.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { VaccineService } from '#core/data/vaccine.service';
import { DialogService } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { Balance } from '#core/models/payments/balance';
import { listState } from '#core/state/list-state';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { FinancesService } from '#payments/data/finances.service';
import { NO_TRANSACTIONS_IMAGE } from '#payments/widgets/transaction-list.widget';
import { matchesName } from '../data/balance-rules';
import { PaymentHistoryModalComponent } from '../statement/payment-history.dialog';
import { BalanceItemComponent } from './balance-item.widget';

/** Every client's balance, searched and paged on the device. A tap opens the client's history. */
@Component({
  selector: 'app-balance-list',
  imports: [BalanceItemComponent, List, Row],
  template: `
    <app-list
      [load]="loadData"
      [show]="matches()"
      [step]="10"
      emptyText="No client balances to display"
      [emptyImage]="EMPTY_IMAGE"
      moreText="Loading more..."
    >
      <app-balance-item-component
        *appRow="let balance of balances"
        [balance]="balance"
        [enableVaccineVerified]="enableVaccineVerified()"
        (open)="onClickItem(balance)"
      />
    </app-list>
  `,
})
export class BalanceList {
  readonly searchStr = input('');

  private readonly dialogs = inject(DialogService);
  private readonly finances = inject(FinancesService);
  private readonly vaccineService = inject(VaccineService);

  protected readonly EMPTY_IMAGE = NO_TRANSACTIONS_IMAGE;
  protected readonly balances = listState<Balance>({
    pageSize: 0,
    timeRefresh: 0,
    follows: ['money'],
    // The client's id identifies a row, so this relies on there being one balance per client.
    keyOf: (row) => String(row.client_id),
  });
  protected readonly enableVaccineVerified = signal(false);
  /**
   * The search text is read outside the returned function, which makes the signal a dependency:
   * each new text yields a new predicate, and with it a new filtering of the list. Case counts, as
   * `matchesName` compares exact characters.
   */
  protected readonly matches = computed(() => {
    const text = this.searchStr();
    return ({ client }: Balance) => matchesName(plainText(client.full_name), text);
  });

  /**
   * An arrow property, because the template hands it over as a value and `this` must still be the
   * component when the list calls it.
   */
  protected readonly loadData = async () => {
    // Not awaited, so the balances don't wait for this answer; rows already drawn gain their
    // badges once the signal turns true.
    void this.vaccineService.isEnabled().then((isOn) => this.enableVaccineVerified.set(isOn));
    return (await this.finances.getBalances()).balances;
  };

  protected onClickItem({ client }: Balance): void {
    void this.dialogs.open(PaymentHistoryModalComponent, { client });
  }
}
