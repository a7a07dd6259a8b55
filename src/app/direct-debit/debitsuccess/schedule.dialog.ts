/*
 * Lets the user add a recurring payment schedule to a client's DebitSuccess account. The fields
 * write straight into a live copy of a blank form, and the blank form itself is kept to tell
 * whether anything was entered when the user leaves. Saving runs the rules first, then sends the
 * body built from the form, and closes the dialog with true as its next step.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { isSet } from '#core/format/checks';
import { isObject } from '#core/format/objects';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { ApiActionResult } from '#core/models/api-reply';
import { live } from '#core/state/live';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { recurringDeed } from '#payment-methods/data/capture';
import { injectCurrency } from '#payments/data/currency';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { SCHEDULE_RULES, scheduleBody, ScheduleForm } from '../data/debit-forms';

/**
 * The type is widened to plain strings so that `includes` takes the id of any period.
 */
const NOT_OFFERED: readonly string[] = [
  RecurringPeriod.DAY_NUM_TYPE,
  RecurringPeriod.WEEK3_NUM_TYPE,
  RecurringPeriod.YEARLY_NUM_TYPE,
];
/**
 * Keeps the order of `REPEAT_TYPES`, which matters because the first one left becomes the
 * frequency of a new schedule.
 */
const FREQUENCIES = RecurringPeriod.REPEAT_TYPES.filter(({ id }) => !NOT_OFFERED.includes(id)).map(
  ({ id, rolloverTitle }) => ({ id, name: rolloverTitle }),
);

/**
 * At least one frequency must remain after the filter, or reading its id throws as soon as the
 * module loads. The empty start date and the amount of 0 both break a rule, so the user has to
 * fill in both before saving.
 */
const NEW_SCHEDULE: ScheduleForm = {
  startDate: '',
  amount: 0,
  frequency: FREQUENCIES[0]!.id,
  endDate: '',
};

@Component({
  selector: 'app-clients-debitsuccess-recurring-payment-component',
  imports: [Card, Choice, DateControlComponent, Field, Frame, NumberControlComponent],
  template: `
    <app-frame title="New recurring payment" action="Save" (confirm)="onSave()">
      <app-card>
        <app-field label="Start date" isRequired [isWrong]="marks.wrong().has('startDate')"
          ><app-date-control [(model)]="payment.startDate"
        /></app-field>
        <app-field label="Amount" isRequired [isWrong]="marks.wrong().has('amount')">
          <app-number-control decimal fullWidth [prefix]="currency.sign()" [(model)]="payment.amount" />
        </app-field>
        <app-field label="Payment frequence" isRequired
          ><app-choice [options]="repeatTypes" [(chosen)]="payment.frequency"
        /></app-field>
        <app-field
          label="Existing schedule's end date"
          hint="Use this to manually set the end date of the schedule immediately prior to the one being added. If this is empty the end date of the previous schedule will be set to a day before the new schedule is due to start."
          [isWrong]="marks.wrong().has('endDate')"
        >
          <app-date-control [(model)]="payment.endDate" />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class ClientsDebitsuccessRecurringPaymentComponent {
  readonly clientId = input.required<string>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly service = inject(PaymentGatewayService);
  private readonly run = injectRun();
  protected readonly currency = injectCurrency();
  protected readonly repeatTypes = FREQUENCIES;
  /**
   * A copy, because the fields write into it. Writing into the constant would carry the entries
   * over to the next opening and leave `isEdited` nothing blank to compare with.
   */
  protected readonly payment = live({ ...NEW_SCHEDULE });
  protected readonly marks = injectMarks(SCHEDULE_RULES, { saysAll: true });

  constructor() {
    // The comparison is passed as a function, so it sees the form as it is when the user tries to
    // leave.
    injectMayLeave(() => isEdited(this.payment, NEW_SCHEDULE));
  }

  protected onSave(): void {
    // A broken rule stops here before anything is sent, and `marks.wrong()` then names the fields
    // to mark.
    if (!this.marks.check(this.payment)) return;
    // The `once` key is made from the client alone, so the date and amount do not tell two
    // schedules apart. `expect` reads both shapes of reply: `{ success: 1 }` and `{ success: {
    // success: 1 } }` each hand 1 to `isSet`.
    void this.run({
      once: recurringDeed(this.clientId()),
      send: () => this.service.saveDebitsuccessRecurringPayment(scheduleBody(this.clientId(), this.payment)),
      // The outcome may be one level deeper.
      expect: ({ success }) => isSet(isObject(success) ? (success as ApiActionResult).success : success),
      done: 'Recurring payment added',
      changes: ['method', 'holdings'],
      // True is the only result the dialog closes with, so the opener can take it as the sign of a
      // save.
      next: () => this.dialog.close(true),
    });
  }
}
