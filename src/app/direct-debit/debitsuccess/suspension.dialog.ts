/*
 * Lets the user suspend a DebitSuccess account, either from a date onwards or for a number of
 * payment cycles. Two switches choose the kind, and their handlers keep them from both being on.
 * The other fields write straight into a live copy of a blank form. Saving runs the rules, sends
 * the body built from the form and then closes the dialog with true.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { live } from '#core/state/live';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectCurrency } from '#payments/data/currency';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { SUSPENSION_RULES, suspensionBody, SuspensionForm } from '../data/debit-forms';

/**
 * The ids go into the request as they stand, so changing one changes what the server gets. The
 * empty id is the blank choice, and no rule refuses it, as the frequency is optional.
 */
const REPEAT_TYPES = [
  { id: '', name: 'Choose frequency' },
  { id: 'OneOff', name: 'One-off' },
  { id: 'Weekly', name: 'Weekly' },
  { id: 'Fortnightly', name: 'Fortnightly' },
  { id: 'FourWeekly', name: '4-weekly' },
  { id: 'Monthly', name: 'Monthly' },
];

/**
 * Starts as indefinite, so the null in `cycles` breaks no rule until the user switches to payment
 * cycles. The empty start date does, and has to be filled in.
 */
const NEW_SUSPENSION: SuspensionForm = {
  indefinite: true,
  paymentCycles: false,
  startDate: '',
  cycles: null,
  fee: 0,
  frequency: '',
};

@Component({
  selector: 'app-clients-debitsuccess-suspension-component',
  imports: [Card, Choice, DateControlComponent, Field, Frame, NumberControlComponent, Switch],
  template: `
    <app-frame title="Create suspension" action="Save" (confirm)="onSave()">
      <app-card heading="Suspension type">
        <app-switch
          label="Suspension account from this date (indefinite)"
          [checked]="suspension.indefinite"
          (checkedChange)="onIndefiniteChange($event)"
        />
        <app-switch
          label="Suspension account for number of payment cycles"
          [checked]="suspension.paymentCycles"
          (checkedChange)="onPaymentCyclesChange($event)"
        />
      </app-card>
      <app-card heading="Suspension settings">
        <app-field label="Suspension start date" isRequired [isWrong]="marks.wrong().has('startDate')"
          ><app-date-control [(model)]="suspension.startDate"
        /></app-field>
        @if (suspension.paymentCycles) {
          <app-field label="Number of payment cycles" isRequired [isWrong]="marks.wrong().has('cycles')"
            ><app-number-control fullWidth [(model)]="suspension.cycles"
          /></app-field>
        }
        <app-field label="Suspension fee (optional)"
          ><app-number-control decimal fullWidth [prefix]="currency.sign()" [(model)]="suspension.fee"
        /></app-field>
        <app-field label="Suspension fee frequence (optional)"
          ><app-choice [options]="repeatTypes" [(chosen)]="suspension.frequency"
        /></app-field>
      </app-card>
    </app-frame>
  `,
})
export class ClientsDebitsuccessSuspensionComponent {
  readonly clientId = input.required<string>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly service = inject(PaymentGatewayService);
  private readonly run = injectRun();
  protected readonly currency = injectCurrency();
  protected readonly repeatTypes = REPEAT_TYPES;
  /**
   * A copy, so that the blank form stays blank for the next opening and for the comparison on
   * leaving.
   */
  protected readonly suspension = live({ ...NEW_SUSPENSION });
  protected readonly marks = injectMarks(SUSPENSION_RULES, { saysAll: true });

  constructor() {
    injectMayLeave(() => isEdited(this.suspension, NEW_SUSPENSION));
  }

  /**
   * Turning this on turns the other switch off. Turning it off leaves the other as it is, so both
   * can be off; the body then has no cycle mode, just as for an indefinite suspension.
   */
  protected onIndefiniteChange(isOn: boolean): void {
    this.suspension.indefinite = isOn;
    if (isOn) this.suspension.paymentCycles = false;
  }

  /**
   * The counterpart of `onIndefiniteChange`. A count that was already typed stays in `cycles` when
   * this is turned off, but `suspensionBody` then leaves it out.
   */
  protected onPaymentCyclesChange(isOn: boolean): void {
    this.suspension.paymentCycles = isOn;
    if (isOn) this.suspension.indefinite = false;
  }

  protected onSave(): void {
    // The rule on `cycles` applies only with `paymentCycles` on, which is also when its field is
    // shown, so a refused save does not point at a hidden field.
    if (!this.marks.check(this.suspension)) return;
    // The `once` key holds the client but neither date nor kind, so two different suspensions of
    // one client share it.
    void this.run({
      once: ['suspension', this.clientId()],
      // With `paymentCycles` on, 3 cycles and a fee of 7.5, the body carries
      // `ds_suspension_cycle_mode` 1, `NumberOfPaymentCycles` 3 and `susp_fee` 7.5. An emptied fee
      // goes out as 0.
      send: () => this.service.saveDebitsuccessSuspension(suspensionBody(this.clientId(), this.suspension)),
      done: 'Suspension has been created successfully',
      changes: ['method', 'holdings'],
      next: () => this.dialog.close(true),
    });
  }
}
