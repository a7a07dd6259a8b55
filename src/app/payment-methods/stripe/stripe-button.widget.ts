import { Component, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Added } from '../data/capture';
import { PaymentFormsService } from '../widgets/payment-forms.service';

@Component({
  selector: 'app-payment-gateway-stripe-button-control',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button expand="block" (click)="onAdd()">
      <ion-icon slot="start" name="add-outline" aria-hidden="true" />New card
    </ion-button>
  `,
})
export class PaymentGatewayStripeButtonControl {
  readonly clientId = input.required<string>();
  readonly publicKey = input<string>();
  readonly triggerRefresh = output<Added>();

  private readonly forms = inject(PaymentFormsService);

  protected async onAdd(): Promise<void> {
    const added = await this.forms.openStripeForm(this.clientId(), this.publicKey());
    if (added) this.triggerRefresh.emit('usable');
  }
}
