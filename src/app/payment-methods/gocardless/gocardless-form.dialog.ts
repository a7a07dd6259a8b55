/*
 * Wraps the account controls in a framed dialog. The frame's Save calls the controls' submit
 * directly, and their close event closes the dialog with the emitted value, so this class holds no
 * saving logic.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { GocardlessSettings } from '#core/models/payments/gateway-records';
import { Frame } from '#core/ui/layout/frame';
import { PaymentGatewayGocardlessControlsComponent } from './gocardless-controls.widget';

@Component({
  selector: 'app-payment-gateway-gocardless-form-component',
  imports: [Frame, PaymentGatewayGocardlessControlsComponent],
  template: `
    <app-frame title="Add Bank Account" action="Save" (confirm)="controls.onSubmit()">
      <app-payment-gateway-gocardless-controls-component
        #controls
        [clientId]="clientId()"
        [settings]="settings()"
        [isAdd]="isAdd()"
        (triggerClose)="dialog.close($event)"
      />
    </app-frame>
  `,
})
export class PaymentGatewayGocardlessFormComponent {
  readonly clientId = input.required<string>();
  readonly settings = input.required<GocardlessSettings>();
  /**
   * Defaults to true, unlike the same input of the controls, so a caller that replaces an account
   * must pass false.
   */
  readonly isAdd = input(true);
  readonly dialog = inject<DialogRef<true>>(DialogRef);
}
