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
import { PAYSMART_SUSPENSION_RULES, paysmartSuspensionBody, PaysmartSuspensionForm } from '../data/debit-forms';

const FEE_FREQUENCIES = [
  { id: '', name: 'Choose frequency' },
  { id: 'OneOff', name: 'One-off' },
  { id: 'Ongoing', name: 'Ongoing' },
];

const NEW_SUSPENSION: PaysmartSuspensionForm = {
  isUnlimited: undefined,
  startDate: '',
  endDate: '',
  hasFee: undefined,
  fee: 0,
  frequency: 'OneOff',
};

@Component({
  selector: 'app-clients-paysmart-suspension-component',
  imports: [Card, Choice, DateControlComponent, Field, Frame, NumberControlComponent, Switch],
  template: `
    <app-frame title="Create suspension" action="Create suspension" (confirm)="onSave()">
      <app-card>
        <app-switch label="Unlimited suspension" [(checked)]="form.isUnlimited" />
        <app-field label="Suspension start date" isRequired [isWrong]="marks.wrong().has('startDate')"
          ><app-date-control [(model)]="form.startDate"
        /></app-field>
        @if (!form.isUnlimited) {
          <app-field label="Suspension end date" isRequired [isWrong]="marks.wrong().has('endDate')"
            ><app-date-control [(model)]="form.endDate"
          /></app-field>
        }
      </app-card>
      <app-card>
        <app-switch label="Add suspension fee" [(checked)]="form.hasFee" />
        @if (form.hasFee) {
          <app-field label="Suspension fee (optional)"
            ><app-number-control decimal fullWidth [prefix]="currency.sign()" [(model)]="form.fee"
          /></app-field>
          <app-field label="Suspension fee frequence (optional)"
            ><app-choice [options]="frequencies" [(chosen)]="form.frequency"
          /></app-field>
        }
      </app-card>
    </app-frame>
  `,
})
export class ClientsPaysmartSuspensionComponent {
  readonly clientId = input.required<string>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly service = inject(PaymentGatewayService);
  private readonly run = injectRun();
  protected readonly currency = injectCurrency();
  protected readonly frequencies = FEE_FREQUENCIES;
  protected readonly form = live({ ...NEW_SUSPENSION });
  protected readonly marks = injectMarks(PAYSMART_SUSPENSION_RULES, { saysAll: true });

  constructor() {
    injectMayLeave(() => isEdited(this.form, NEW_SUSPENSION));
  }

  protected onSave(): void {
    if (!this.marks.check(this.form)) return;
    void this.run({
      once: ['suspension', this.clientId()],
      send: () => this.service.savePaysmartSuspension(paysmartSuspensionBody(this.clientId(), this.form)),
      expect: 'success',
      done: 'Suspension has been created successfully',
      refused: (error) => error || 'Unable to create suspension',
      changes: ['method', 'holdings'],
      next: () => this.dialog.close(true),
    });
  }
}
