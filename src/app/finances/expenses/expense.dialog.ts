import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { TrainerService } from '#core/data/trainer.service';
import { AppConstants } from '#core/feedback/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { Expense } from '#core/models/payments/expense';
import { ExpensesCategory } from '#core/models/payments/expenses-category';
import { MONTH_DAYS, REPEAT_TYPES, WEEKDAYS } from '#core/rules/repeat';
import { live } from '#core/state/live';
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
import { injectRun } from '#core/feedback/run';
import { ExpensesCategoryService } from '../data/expenses-category.service';
import { ExpensesService } from '../data/expenses.service';
import { bodyOf, EXPENSE_RULES, formOf, hasWeekdays, repeatDaysOf, switchedOn } from './expense-form';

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
export class ExpenseModalComponent implements OnInit {
  /** Never changed. */
  readonly expense = input(new Expense());

  readonly dialog = inject(DialogRef);
  private readonly expensesCategory = inject(ExpensesCategoryService);
  private readonly expensesService = inject(ExpensesService);
  private readonly trainerService = inject(TrainerService);
  private readonly run = injectRun();
  protected readonly currency = injectCurrency();

  protected readonly REPEAT_TYPES = REPEAT_TYPES;
  protected readonly MONTH_DAYS = MONTH_DAYS;
  protected readonly WEEKDAYS = WEEKDAYS;
  protected readonly RepeatTypeNames = Expense.RepeatTypeNames;
  protected readonly hasWeekdays = hasWeekdays;

  protected readonly form = live(formOf(new Expense()));
  protected readonly marks = injectMarks(EXPENSE_RULES);
  protected readonly trainers = signal(optionsOf([NO_TRAINER]));
  private readonly categories = signal<readonly ExpensesCategory[]>([]);
  protected readonly categoryOptions = computed(() =>
    optionsOf([...(this.form.category_id ? [] : [{ id: '', name: 'Category' }]), ...this.categories()]),
  );

  ngOnInit(): void {
    const { form } = this;
    Object.assign(form, formOf(this.expense()));
    void this.trainerService.getAll().then((trainers) => {
      this.trainers.set(optionsOf([NO_TRAINER, ...trainers.map(({ id, fullName }) => ({ id, name: fullName }))]));
      if (!form.id) form.trainer_id = trainers[0]?.id ?? '';
    });
    void this.expensesCategory.getAll().then((categories) => {
      this.categories.set(categories);
      if (!form.id) form.category_id = categories[0]?.id ?? '';
    });
  }

  /** The locked days of an existing series stay as the server has them. */
  protected onDateChange(date: string): void {
    Object.assign(this.form, { date }, !this.form.id && repeatDaysOf(date));
  }

  protected onRecurringChange(is_recurring: boolean): void {
    Object.assign(this.form, { is_recurring }, is_recurring && switchedOn(this.form));
  }

  protected onRepeatDaychange(day: number, isTicked: boolean): void {
    const others = this.form.weekdays.filter((other) => other !== day);
    this.form.weekdays = isTicked ? [...others, day] : others;
  }

  protected onSubmit(): void {
    if (!this.marks.check(this.form)) return;
    void this.run({
      once: !this.form.id && ['expense'],
      send: () => this.expensesService.saveExpenses(bodyOf(this.form)),
      done: 'Expense saved',
      lost: AppConstants.CLIENT_ERROR_MESSAGE,
      changes: ['money'],
      next: () => this.dialog.close(),
    });
  }
}
