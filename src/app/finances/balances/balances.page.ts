/*
 * Frames the list of balances and owns the search text: the search box writes the `searchStr`
 * signal and the list reads it as an input. The box appears only if the filter data kept by the
 * finances service asks for it; without it the text stays empty, which matches every name.
 */
import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';
import { Search } from '#core/ui/lists/search';
import { FinancesService } from '#payments/data/finances.service';
import { BalanceList } from './balance-list.widget';

@Component({
  selector: 'app-finances-blanaces-page',
  imports: [BalanceList, Frame, Search],
  template: `
    <app-frame title="Balances" home="/tabs/finances">
      @if (finances.getFilterData().balances.showSearchBar) {
        <app-search below [(text)]="searchStr" />
      }
      <app-balance-list [searchStr]="searchStr()" />
    </app-frame>
  `,
})
export class FinanceBalancesPage {
  protected readonly finances = inject(FinancesService);
  protected readonly searchStr = signal('');
}

export const FinanceBalancesPageModule: Routes = [{ path: '', component: FinanceBalancesPage }];
