/*
 * Offers the ways to add a first payment method: the Stripe button, and the bank account button
 * where the business allows ACH payments. Both buttons get the same client and key. Whatever
 * either one emits through triggerRefresh becomes the result of this dialog, so the opener learns
 * whether the new method is usable or still unverified.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { BusinessService } from '#core/rules/business.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Added } from '../data/capture';
import { PaymentGatewayStripeButtonControl } from '../stripe/stripe-button.widget';
import { PaymentGatewayAchButtonControl } from './ach-button.widget';

@Component({
  selector: 'app-payment-gateway-stripe-ach-form-component',
  imports: [Face, Frame, PaymentGatewayAchButtonControl, PaymentGatewayStripeButtonControl],
  template: `
    <app-frame [title]="clientName() ? 'Add payment details for ' + clientName() : 'Add Card or Bank Account'">
      <app-face image="assets/icon/client_transactions_empty.svg" text="No payment method stored yet">
        <div>
          <app-payment-gateway-stripe-button-control
            [clientId]="clientId()"
            [publicKey]="publicKey()"
            (triggerRefresh)="dialog.close($event)"
          />
          @if (business.isAllowAchPayment()) {
            <app-payment-gateway-ach-button-control
              [clientId]="clientId()"
              [publicKey]="publicKey()"
              (triggerRefresh)="dialog.close($event)"
            />
          }
        </div>
      </app-face>
    </app-frame>
  `,
})
export class PaymentGatewayStripeAchFormComponent {
  readonly clientId = input.required<string>();
  /**
   * When empty, the title falls back to a general wording without a name.
   */
  readonly clientName = input('');
  readonly publicKey = input<string>();
  /**
   * The result type must match what both buttons emit, since the template passes their event
   * straight to close.
   */
  readonly dialog = inject<DialogRef<Added>>(DialogRef);

  protected readonly business = inject(BusinessService);
}
