import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Expense } from '#core/models/payments/expense';
import { ListState } from '#core/state/list-state';
import { Fact, Facts } from '#core/ui/display/facts';
import { ListRow } from '#core/ui/display/list-row';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { injectCurrency } from '#payments/data/currency';
import { ExpensesService } from '../data/expenses.service';
import { ExpenseModalComponent } from './expense.dialog';

/** The booked expenses, or the upcoming series. All come in one answer. */
@Component({
  selector: 'app-expense-list',
  imports: [Facts, List, ListRow, Row],
  template: `
    <app-list
      [load]="load"
      [query]="search()"
      [show]="show()"
      [step]="15"
      [emptyText]="upcoming() ? 'No recurring expenses to display' : 'No expenses to display'"
      moreText="Loading more..."
    >
      <app-list-row
        *appRow="let expense of items()"
        hasMenu
        [title]="expense.category?.name || 'Expense'"
        [lines]="datesOf(expense)"
        [amount]="currency.price(expense.amount)"
        (menu)="openOptions(expense)"
      >
        <app-facts below isInline [facts]="factsOf(expense)" />
      </app-list-row>
    </app-list>
  `,
  styles: `
    app-facts {
      margin-top: calc(-1 * var(--space-2));
    }
  `,
})
export class ExpenseListComponent {
  readonly items = input.required<ListState<Expense>>();
  readonly upcoming = input(false, { transform: booleanAttribute });
  readonly search = input('');
  /** Hides what is dated after today. */
  readonly isPastOnly = input(false);

  private readonly dialogs = inject(DialogService);
  private readonly expensesService = inject(ExpensesService);
  protected readonly currency = injectCurrency();
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  protected readonly show = computed(() =>
    this.isPastOnly() ? ({ date }: Expense) => toDay(date) <= formatDate() : undefined,
  );

  protected readonly load = async () => {
    const query = { offset: 0, limit: null, search: this.search() || undefined };
    if (this.upcoming()) return this.expensesService.getExpenses({ ...query, mode: 'upcoming' });
    return (await this.expensesService.getExpenses(query)).sort((a, b) => toDay(b.date).localeCompare(toDay(a.date)));
  };

  protected titleOf({ category, amount }: Expense): string {
    return [category?.name, this.currency.price(amount)].filter(Boolean).join(' | ');
  }

  protected datesOf(expense: Expense): string[] {
    if (!this.upcoming()) return [expense.dateFormated];
    return [
      [expense.formatDate(), expense.formatDate('end_date')].filter(Boolean).join(' - '),
      [expense.repeatType?.name, expense.repeatOnFormated].filter(Boolean).join(', '),
    ];
  }

  protected factsOf({ trainer, supplier, description }: Expense): Fact[] {
    return [
      { label: 'Trainer', value: trainer?.fullName },
      { label: 'Supplier', value: supplier },
      { label: 'Description', value: description },
    ];
  }

  protected async openOptions(expense: Expense): Promise<void> {
    const choice = await this.openMenu(this.titleOf(expense), EDIT_OR_REMOVE);
    if (choice === 'remove') await this.onDelete(expense);
    if (choice === 'edit') await this.dialogs.open(ExpenseModalComponent, { expense, expenses: this.items() });
  }

  private onDelete({ id }: Expense) {
    return this.run({
      removes: true,
      ask: { header: 'Remove Expense', message: 'Are you sure you want to remove this expense?' },
      send: () => this.expensesService.deleteExpenses(Number(id)),
      done: 'Expense removed',
      changes: ['money'],
    });
  }
}
