import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { DialogService } from '#core/feedback/dialog.service';
import { Expense } from '#core/models/payments/expense';
import { listState } from '#core/state/list-state';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { Search } from '#core/ui/lists/search';
import { ExpenseListComponent } from './expense-list.widget';
import { ExpenseModalComponent } from './expense.dialog';

const TABS = [
  { key: 'Expenses', title: 'Expenses' },
  { key: 'Upcoming', title: 'Upcoming recurring expenses' },
];
const PAST_FILTER = 'expense_past';
const ALL_FILTER = 'expense_all';
const FILTERS = [
  { id: PAST_FILTER, name: 'past' },
  { id: ALL_FILTER, name: 'all' },
];

@Component({
  selector: 'app-expenses',
  imports: [Choice, ExpenseListComponent, Field, Frame, Pane, Search, Tabbed],
  template: `
    @let isBooked = activeTab() === 'Expenses';
    <app-frame
      title="Expenses"
      home="/tabs/finances"
      [isScrolled]="false"
      [addLabel]="isBooked ? 'New expense' : ''"
      (add)="onAdd()"
    >
      <app-search below [debounce]="500" [(text)]="search">
        @if (isBooked) {
          <app-field label="Show" isLabelHidden><app-choice [options]="FILTERS" [(chosen)]="filter" /></app-field>
        }
      </app-search>
      <app-tabbed [tabs]="TABS" [active]="activeTab()" (activeChange)="onTabChange($event)">
        <ng-template appPane="Expenses">
          <app-expense-list
            [items]="items"
            [search]="isBooked ? search() : ''"
            [isPastOnly]="filter() === PAST_FILTER"
          />
        </ng-template>
        <ng-template appPane="Upcoming">
          <app-expense-list upcoming [items]="upcomingItems" [search]="isBooked ? '' : search()" />
        </ng-template>
      </app-tabbed>
    </app-frame>
  `,
  styles: `
    app-field {
      width: 6.5rem;
      padding: 0 5px 0 0;
    }

    app-choice {
      text-transform: capitalize;
    }
  `,
})
export class ExpensesPage {
  private readonly dialogs = inject(DialogService);

  protected readonly TABS = TABS;
  protected readonly FILTERS = FILTERS;
  protected readonly PAST_FILTER = PAST_FILTER;
  protected readonly items = listState<Expense>({ pageSize: 0, follows: ['money'] });
  protected readonly upcomingItems = listState<Expense>({ pageSize: 0, follows: ['money'] });
  protected readonly activeTab = signal('Expenses');
  protected readonly search = signal('');
  protected readonly filter = signal(PAST_FILTER);

  protected onTabChange(tab: string): void {
    this.activeTab.set(tab);
    this.search.set('');
    this.filter.set(PAST_FILTER);
    if (tab === 'Upcoming') this.upcomingItems.expire();
  }

  protected onAdd(): void {
    void this.dialogs.open(ExpenseModalComponent, { expenses: this.items });
  }
}

export const ExpensesModule: Routes = [{ path: '', component: ExpensesPage }];
