import { Component, computed, effect, inject, input, linkedSignal, OnInit, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById } from '#core/base/records-by-id';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun, MAY_BE_DONE, Step } from '#core/feedback/run';
import { isSet } from '#core/format/checks';
import { priceToNumber, roundMoney } from '#core/format/money';
import { fullName } from '#core/format/words';
import { Client } from '#core/models/clients/client';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { ApiActionResult } from '#core/models/api-reply';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { mayHaveChanged } from '#core/state/topics';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { Choice, Option, optionsOf } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { Stale } from '#core/ui/lists/stale.directive';
import { injectCurrency } from '#payments/data/currency';
import { PaymentCategoryService } from '#payments/data/payment-category.service';
import { recurringDeed } from '../data/capture';
import { Period } from '../data/period-rules';
import { RecurringPaymentsService } from '../data/recurring-payments.service';
import { missingPayment, pastStart, paymentBody, periodWord } from '../fields/first-payment';
import { PaymentTerm } from '../fields/payment-term.widget';
import { firstFailing, injectProblems, missing } from '../fields/problems';
import { injectScheduleActions } from '../schedule/schedule-actions';
import {
  changeOpen,
  excludedKeys,
  periodWordOf,
  previewPeriods,
  ScheduleForm,
  storedPeriods,
} from '../schedule/schedule-rules';
import { PaymentFormsService } from './payment-forms.service';
import { PeriodActions, PeriodRows } from './period-rows.widget';

const NO_CATEGORY: Option = { id: '', name: 'Choose payment category' };

/** Sets up a recurring payment, or shows a stored one with its periods. */
@Component({
  selector: 'app-clients-recurring-payment-schedule-component',
  imports: [
    Card,
    Choice,
    DateControlComponent,
    Facts,
    Field,
    Frame,
    IonButton,
    IonIcon,
    NumberControlComponent,
    PaymentTerm,
    PeriodRows,
    ReloadFailed,
    Stale,
    Switch,
    TextDirective,
  ],
  templateUrl: './recurring-schedule.dialog.html',
})
export class ClientsRecurringPaymentScheduleComponent implements OnInit {
  /** None for a new schedule. */
  readonly item = input<RecurringPaymentRow>();
  readonly client = input.required<Client>();
  /** Shows the schedule's own fields and the foot. */
  readonly isRecurringForm = input(false);
  readonly viewOnly = input(false);
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly forms = inject(PaymentFormsService);
  private readonly paymentCateService = inject(PaymentCategoryService);
  private readonly requests = inject(RecurringPaymentsService);
  private readonly run = injectRun();
  private readonly paymentCategories = signal<readonly Option[]>([]);

  protected readonly list = inject(StateService).clientsState.management.paymentMethod.recurringPayments;

  /** As the list below has it, which loads again after each change. */
  private readonly latest = computed(() => {
    const item = this.item();
    return item && (findById(this.list.items, item.id) ?? item);
  });

  protected readonly PERIODS = RecurringPeriod.REPEAT_TYPES.map(({ id }) => id);
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly actions = injectScheduleActions();
  protected readonly currency = injectCurrency();
  protected readonly payment = live(new ScheduleForm());
  protected readonly clientName = computed(() => this.client().full_name || fullName(this.client()));
  protected readonly title = computed(() =>
    this.isRecurringForm() ? `${this.item() ? 'Edit' : 'Add'} recurring payment` : 'Recurring payment schedule',
  );
  protected readonly word = computed(() => {
    const item = this.item();
    return item ? periodWordOf(item.term) : periodWord(this.payment);
  });
  protected readonly isRollover = computed(() => {
    const item = this.item();
    return item ? !/\d/.test(item.term) : !!this.payment.unlimited;
  });
  private readonly storedCategory = computed(() => String(this.latest()?.category_id || ''));
  protected readonly category = linkedSignal(this.storedCategory);
  protected readonly categories = computed(() => [
    ...(this.category() ? [] : [NO_CATEGORY]),
    ...this.paymentCategories(),
  ]);
  /** A preview starts afresh, without its skip marks, when the terms change, but not when the amount does. */
  protected readonly recurringPayments = linkedSignal<readonly Period[] | undefined, readonly Period[]>({
    source: () => {
      const item = this.latest();
      if (item) return storedPeriods(item);
      const { startDate, unlimited, termCount, termPeriod } = this.payment;
      const amount = untracked(() => this.payment.amount);
      return previewPeriods({ startDate, unlimited, termCount, termPeriod, amount });
    },
    computation: (periods, before) => periods ?? before?.value ?? [],
  });
  /** A stored period may have an amount of its own; those of a preview always follow the field. */
  protected readonly shownPeriods = computed(() => {
    const previewAmount = this.item() ? null : this.payment.amount;
    return previewAmount ? changeOpen(this.recurringPayments(), { previewAmount }) : this.recurringPayments();
  });

  protected readonly marks = injectProblems(() =>
    firstFailing(
      [...missing({ name: this.payment.name.trim() }), ...missingPayment(this.payment)],
      pastStart(this.payment),
      this.lowAmount(),
    ),
  );
  protected readonly startMarks = injectProblems(() => pastStart(this.payment));
  protected readonly amountMarks = injectProblems(() => this.lowAmount());

  protected readonly previewActions: PeriodActions = { skip: () => Promise.resolve({ deleted: true }) };
  protected readonly storedActions: PeriodActions = {
    saveAmount: ({ id }, amount) => this.requests.savePaymentPeriodAmount(id, amount),
    restore: ({ id }) => this.requests.resumePaymentPeriod(id),
    // A charge that failed at first may have been paid since, and must not be retried.
    isLocked: ({ paid, completed }) => isSet(paid) || completed,
    skip: async ({ id }) =>
      (await this.change({
        ask: { header: 'Skip payment period', message: 'Are you sure you want to skip this payment period?' },
        send: () => this.requests.deletePaymentPeriod(id),
        done: 'Payment period has been removed successfully',
        refused: 'Unable to remove this period',
        lost: MAY_BE_DONE,
      }))
        ? { deleted: true }
        : undefined,
  };

  constructor() {
    injectMayLeave(() => !this.item() && isEdited(this.payment, new ScheduleForm()));
    let before: number | null = null;
    effect(() => {
      const stored = this.latest();
      if (!stored) return;
      // The field follows a colleague's change until something is typed there.
      const [amount, shown] = [priceToNumber(stored.amount), untracked(() => this.payment.amount)];
      if (shown === before) this.payment.amount = amount;
      before = amount;
    });
  }

  ngOnInit(): void {
    if (!this.viewOnly())
      void this.paymentCateService.getAll().then((all) => this.paymentCategories.set(optionsOf(all)));
  }

  protected onStartDateChange(day: string): void {
    this.payment.startDate = day;
    if (day) this.startMarks.check();
  }

  protected onAmountChange(typed: number | null): void {
    const amount = typed && roundMoney(typed);
    this.payment.amount = amount;
    if (amount) this.recurringPayments.update((periods) => changeOpen(periods, { previewAmount: amount }));
  }

  protected async onSaveRecurringAmount({ id }: RecurringPaymentRow): Promise<void> {
    if (!this.amountMarks.check()) return;
    const amount = this.payment.amount!;
    const isSaved = await this.change({
      send: () => this.requests.saveRecurringPaymentAmount(id, amount),
      done: 'Payment amount has been updated successfully',
      refused: 'Unable to change payment amount',
    });
    // The rows go back to what will be charged; the field keeps what was typed.
    const changes = { previewAmount: undefined, ...(isSaved && { savedAmount: amount }) };
    this.recurringPayments.update((periods) => changeOpen(periods, changes));
  }

  protected async onCategoryChange(category: string): Promise<void> {
    const item = this.item();
    this.category.set(category);
    if (!item) return;
    const saved = await this.change({
      send: () => this.requests.saveRecurringPaymentCategory(item.id, category),
      done: 'Payment category has been updated successfully',
      refused: 'Unable to change payment category',
    });
    if (!saved) this.category.set(this.storedCategory());
  }

  protected onAddRecurring(): void {
    if (!this.marks.check()) return;
    const client = this.client();
    void this.run({
      once: recurringDeed(client.id),
      send: () =>
        this.requests.addRecurringPayment({
          client_id: client.id,
          recurring_data: {
            name: this.payment.name,
            ...paymentBody(this.payment),
            payment_category_id: this.category(),
          },
          recurring_excluded_timeframes: excludedKeys(this.recurringPayments()),
        }),
      expect: 'success',
      done: 'Recurring payment added',
      refused: 'Unable to add recurring payments',
      changes: ['money', 'holdings'],
      next: () => {
        this.dialog.close(true);
        if (client.paymentGateway === PaymentGateway.EZIDEBIT) void this.forms.openDebitContract(client);
      },
    });
  }

  /** After a lost answer too: the list has the schedule as it is now. */
  protected async closeAfter(action: Promise<boolean>): Promise<void> {
    if (await mayHaveChanged(action)) this.dialog.close(true);
  }

  /** A change to the stored schedule. Resolves with true when it was made. */
  private async change(step: Omit<Step<ApiActionResult>, 'expect'>): Promise<boolean> {
    return !!(await this.run({ ...step, expect: 'success', changes: ['money', 'holdings'] }));
  }

  private lowAmount() {
    return (this.payment.amount ?? 0) > 0 ? [] : [{ field: 'amount', message: 'Payment amount must be above  0' }];
  }
}
