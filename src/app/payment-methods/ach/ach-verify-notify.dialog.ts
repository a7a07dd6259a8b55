/*
 * Tells the user that a bank account was added but that new payments must wait for its
 * verification, and closes without a result when the button is pressed.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Popup } from '#core/ui/layout/popup';

@Component({
  selector: 'app-payment-gateway-ach-verify-notify-modal',
  imports: [IonButton, Popup],
  template: `
    <app-popup title="Bank account added">
      <p class="notify no-margin">Note: It is not possible to add a new payment until the bank account is verified.</p>
      <ion-button foot (click)="dialog.close()">Got it</ion-button>
    </app-popup>
  `,
})
export class PaymentGatewayAchVerifyNotifyModal {
  readonly dialog = inject<DialogRef>(DialogRef);
}
