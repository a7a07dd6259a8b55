import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { GocardlessSettings } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { PaymentGatewayGocardlessControlsComponent } from '../gocardless/gocardless-controls.widget';
import { PaymentGatewayStripeControlsComponent } from './stripe-controls.widget';

const { STRIPE, GOCARDLESS } = PaymentGateway;

/** A card at Stripe or a bank account at GoCardless. What was typed stays when the other is chosen. */
@Component({
  selector: 'app-payment-gateway-stripe-gocardless-form-component',
  imports: [Frame, PaymentGatewayGocardlessControlsComponent, PaymentGatewayStripeControlsComponent, TabStrip],
  template: `
    <app-frame
      #frame
      action="Save"
      [title]="isStripe() ? 'Add Card (Stripe)' : 'Add Bank Account (Gocardless)'"
      (confirm)="isStripe() ? card.onSave() : bank.onSubmit()"
    >
      @if (!type()) {
        <app-tab-strip below [tabs]="TABS" [(active)]="cardType" (activeChange)="frame.scrollToTop()" />
      }
      <div [hidden]="!isStripe()">
        <app-payment-gateway-stripe-controls-component
          #card
          [clientId]="clientId()"
          [publicKey]="stripeSetting().stripe_publishable_key"
          (triggerClose)="dialog.close(cardType())"
        />
      </div>
      <div [hidden]="isStripe()">
        <app-payment-gateway-gocardless-controls-component
          #bank
          [clientId]="clientId()"
          [settings]="gocardlessSetting()"
          [isAdd]="true"
          (triggerClose)="dialog.close(cardType())"
        />
      </div>
    </app-frame>
  `,
})
export class PaymentGatewayStripeGocardlessFormComponent {
  readonly clientId = input.required<string>();
  readonly gocardlessSetting = input<GocardlessSettings>({});
  readonly stripeSetting = input<{ readonly stripe_publishable_key?: string }>({});
  readonly type = input<string>();
  readonly dialog = inject<DialogRef<string>>(DialogRef);

  protected readonly TABS = [
    { key: STRIPE, title: 'Stripe' },
    { key: GOCARDLESS, title: 'GoCardless' },
  ];
  protected readonly cardType = linkedSignal(() => this.type() || STRIPE);
  protected readonly isStripe = computed(() => this.cardType() === STRIPE);
}
