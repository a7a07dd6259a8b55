import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { ClientMembership } from '#core/models/services/client-membership';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Period, periodDuration } from '#payment-methods/data/period-rules';
import { injectCurrency } from '#payments/data/currency';
import { MembershipService } from '#services/data/membership.service';

@Component({
  selector: 'app-membership-skip-payment-period-component',
  imports: [Card, Field, Frame, IonButton, NumberControlComponent, Switch],
  template: `
    <app-frame
      title="Skip period"
      [action]="isCollected() ? 'Skip payment only' : 'Accept & continue'"
      (confirm)="skip(false)"
    >
      @if (isCollected()) {
        <p class="notify">
          Would you like to skip this upcoming payment only, or also skip the charge that goes with it?
        </p>
      }
      <app-card>
        <app-switch [label]="'Skip membership credits between dates ' + durationStr()" [(checked)]="skipsCredits" />
        @if (membership().clientpay_recurring_payment_id && membership().clientpay_debitsuccess_schedule_id) {
          <app-switch label="Add suspension fee" [(checked)]="isEnableSuspFee" />
          @if (isEnableSuspFee() && !period().susp_fee) {
            <app-field label="Suspension fee" isLabelHidden>
              <app-number-control decimal fullWidth [prefix]="currency.sign()" [(model)]="fee" />
            </app-field>
          }
        }
      </app-card>
      @if (isCollected()) {
        <ion-button second fill="outline" (click)="skip(true)">Skip both payment & charge</ion-button>
      }
    </app-frame>
  `,
})
export class MembershipSkipPaymentPeriodComponent {
  readonly period = input.required<Period>();
  readonly membership = input.required<ClientMembership>();
  readonly client = input.required<Client>();
  readonly dialog = inject<DialogRef<{ readonly period: Period }>>(DialogRef);

  private readonly membershipService = inject(MembershipService);
  private readonly run = injectRun();

  protected readonly currency = injectCurrency();
  protected readonly durationStr = computed(() => periodDuration(this.period()));
  protected readonly isCollected = computed(
    () => !!this.client().force_clientpay_type && !!this.membership().clientpay_recurring_payment_id,
  );
  protected readonly skipsCredits = linkedSignal(() => this.period().skip_credits);
  protected readonly isEnableSuspFee = signal(false);
  protected readonly fee = linkedSignal<number | null>(() => this.period().susp_fee);

  protected async skip(skip_charge: boolean): Promise<void> {
    if (!(await this.membershipService.openWaringBeforeSave(this.membership().id, 'skipping this period'))) return;
    const period = { ...this.period(), deleted: true, skip_charge, skip_credits: this.skipsCredits() };
    const fee = { isEnableSuspFee: this.isEnableSuspFee(), susp_fee: this.fee() ?? 0 };
    await this.run({
      send: () => this.membershipService.saveRecurringPeriod({ ...period, ...fee }),
      expect: 'success',
      done: 'Period was skipped successfully',
      refused: 'Unable to skip this period',
      changes: ['money', 'holdings'],
      next: () => this.dialog.close({ period }),
    });
  }
}
