import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { PaymentGatewayStripeControlsComponent } from './stripe-controls.widget';

@Component({
  selector: 'app-payment-gateway-stripe-form-component',
  imports: [Frame, PaymentGatewayStripeControlsComponent],
  template: `
    <app-frame title="Add new card" action="Save" (confirm)="controls.onSave()">
      <app-payment-gateway-stripe-controls-component
        #controls
        [clientId]="clientId()"
        [publicKey]="publicKey()"
        (triggerClose)="dialog.close($event)"
      />
    </app-frame>
  `,
})
export class PaymentGatewayStripeFormComponent {
  readonly clientId = input.required<string>();
  readonly publicKey = input<string>();
  readonly dialog = inject<DialogRef<string>>(DialogRef);
}
