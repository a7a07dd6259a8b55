import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { isEmail, isTrue } from '#core/format/checks';
import { PaypalSetting } from '#core/models/payments/payment-integration-settings';
import { injectDraft } from '#core/feedback/draft';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { GatewayCard } from './gateway-card.widget';
import { PAYPAL } from './providers';

@Component({
  selector: 'app-payment-gateway-paypal-setting',
  imports: [Field, GatewayCard, IonButton, TextDirective],
  template: `
    <app-gateway-card
      connectLabel="Connect with Paypal"
      [provider]="provider"
      [isConnected]="isConnected()"
      [status]="connectedTitle()"
      [question]="question"
      [(optionActive)]="optionActive"
      (connect)="optionActive.set(!optionActive())"
      (disconnect)="gatewayChange.emit({ ...gateway(), online_payments: false })"
    >
      <app-field label="PayPal email address" [isWrong]="marks.wrong().has('email')">
        <input type="email" autocapitalize="off" [(text)]="draft.record().email" />
      </app-field>
      <ion-button expand="block" (click)="onSave()">Save</ion-button>
    </app-gateway-card>
  `,
})
export class PaypalCard {
  readonly gateway = input.required<PaypalSetting>();
  readonly gatewayChange = output<PaypalSetting>();

  protected readonly provider = PAYPAL;
  protected readonly question = {
    header: 'Disconnect Paypal',
    message: 'Are you sure you want to disconnect Paypal?',
    isDanger: true,
  };
  protected readonly isConnected = computed(() => isTrue(this.gateway().online_payments));
  protected readonly connectedTitle = computed(() =>
    this.isConnected() ? `Connected (${this.gateway().paypal_email ?? ''})` : '',
  );
  protected readonly optionActive = linkedSignal({ source: this.isConnected, computation: () => false });
  private readonly stored = () => ({ email: this.gateway().paypal_email ?? '' });
  /** What is typed stays when the settings load again. The page loads and saves them. */
  protected readonly draft = injectDraft({ first: this.stored, load: () => Promise.resolve(this.stored()) });
  protected readonly marks = injectMarks<{ email: string }>([
    { field: 'email', isBroken: ({ email }) => !!email && !isEmail(email), message: 'Paypal email invalid' },
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    this.gatewayChange.emit({ ...this.gateway(), online_payments: true, paypal_email: this.draft.record().email });
  }
}
