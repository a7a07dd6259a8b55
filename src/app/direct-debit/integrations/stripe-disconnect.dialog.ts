import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Tick } from '#core/ui/form/tick';
import { Popup } from '#core/ui/layout/popup';

@Component({
  selector: 'app-payment-gateway-stripe-disconect-popup',
  imports: [IonButton, Popup, Tick],
  template: `
    <app-popup title="Disconnect Stripe account">
      <p>
        Are you sure you want to disconnect Stripe account?<br /><b>Warning:</b> all client cards will be deleted and
        all recurring payments will be cancelled.
      </p>
      <app-tick
        label="Please check to disconnect Stripe account and delete all Stripe related data forever."
        [(checked)]="allowDisconnectStripe"
      />
      <ion-button foot fill="outline" (click)="dialog.back()">Close</ion-button>
      <ion-button foot color="danger" [disabled]="!allowDisconnectStripe()" (click)="dialog.close(true)"
        >Disconnect Stripe</ion-button
      >
    </app-popup>
  `,
})
export class StripeDisconnectDialog {
  readonly dialog = inject<DialogRef<true>>(DialogRef);
  protected readonly allowDisconnectStripe = signal(false);
}
