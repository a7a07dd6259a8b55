import { Component, computed, inject, input, signal } from '@angular/core';
import { TrainerService } from '#core/data/trainer.service';
import { AppConstants } from '#core/base/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { Expense } from '#core/models/payments/expense';
import { ExpensesCategory } from '#core/models/payments/expenses-category';
import { injectDraft } from '#core/feedback/draft';
import { MONTH_DAYS, REPEAT_TYPES, WEEKDAYS } from '#core/models/payments/repeat';
import { ListState } from '#core/state/list-state';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { TextDirective } from '#core/ui/form/text.directive';
import { Tick } from '#core/ui/form/tick';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectCurrency } from '#payments/data/currency';
import { ExpensesCategoryService } from '../data/expenses-category.service';
import { ExpensesService } from '../data/expenses.service';
import { bodyOf, EXPENSE_RULES, formOf, hasWeekdays, monthDayOf, switchedOn, weekdaysOf } from './expense-form';

const NO_TRAINER = { id: '', name: 'No Trainer' };

@Component({
  selector: 'app-expense-modal',
  imports: [Card, Choice, DateControlComponent, Field, Frame, NumberControlComponent, Switch, TextDirective, Tick],
  templateUrl: './expense.dialog.html',
  styles: `
    .weekdays {
      --inset: 0;
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(6rem, 1fr));
      padding: var(--space-2) var(--space-4);
    }

    .weekdays > .label {
      grid-column: 1 / -1;
    }

    .every {
      width: 4.5rem;
    }
  `,
})
export class ExpenseModalComponent {
  /** Nothing for a new one. */
  readonly expense = input<Expense>();
  /** The list that it stands in. */
  readonly expenses = input.required<ListState<Expense>>();

  readonly dialog = inject(DialogRef);
  private readonly expensesCategory = inject(ExpensesCategoryService);
  private readonly expensesService = inject(ExpensesService);
  private readonly trainerService = inject(TrainerService);
  protected readonly currency = injectCurrency();

  protected readonly REPEAT_TYPES = REPEAT_TYPES;
  protected readonly MONTH_DAYS = MONTH_DAYS;
  protected readonly WEEKDAYS = WEEKDAYS;
  protected readonly RepeatTypeNames = Expense.RepeatTypeNames;
  protected readonly hasWeekdays = hasWeekdays;
  protected readonly monthDayOf = monthDayOf;
  protected readonly weekdaysOf = weekdaysOf;

  protected readonly draft = injectDraft({
    first: () => formOf(this.expense()),
    load: async () => {
      const [expense, trainers, categories] = await Promise.all([
        this.expenses().renew(this.expense()),
        this.trainerService.getAll(),
        this.expensesCategory.getAll(),
      ]);
      this.trainers.set(optionsOf([NO_TRAINER, ...trainers.map(({ id, fullName }) => ({ id, name: fullName }))]));
      this.categories.set(categories);
      if (expense) return formOf(expense);
      return { ...formOf(), trainer_id: trainers[0]?.id ?? '', category_id: categories[0]?.id ?? '' };
    },
  });
  protected readonly marks = injectMarks(EXPENSE_RULES);
  protected readonly trainers = signal(optionsOf([NO_TRAINER]));
  private readonly categories = signal<readonly ExpensesCategory[]>([]);
  protected readonly categoryOptions = computed(() =>
    optionsOf([...(this.draft.record().category_id ? [] : [{ id: '', name: 'Category' }]), ...this.categories()]),
  );

  /** The locked days of an existing series stay as the server has them. */
  protected onDateChange(date: string): void {
    Object.assign(this.draft.record(), { date }, !this.expense() && { repeat_on: undefined, weekdays: undefined });
  }

  protected onRecurringChange(is_recurring: boolean): void {
    const form = this.draft.record();
    Object.assign(form, { is_recurring }, is_recurring && switchedOn(form));
  }

  protected onRepeatDaychange(day: number, isTicked: boolean): void {
    const form = this.draft.record();
    const others = weekdaysOf(form).filter((other) => other !== day);
    form.weekdays = isTicked ? [...others, day] : others;
  }

  protected onSubmit(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.draft.save({
      once: !this.expense() && ['expense'],
      send: (form) => this.expensesService.saveExpenses(bodyOf(form)),
      done: 'Expense saved',
      lost: AppConstants.CLIENT_ERROR_MESSAGE,
      changes: ['money'],
      next: () => this.dialog.close(),
    });
  }
}
