import { Component, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogService } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { StripeSetting } from '#core/models/payments/payment-integration-settings';
import { openOutside } from '#core/native/open-outside';
import { Environment } from '#core/base/environment';
import { GatewayCard } from './gateway-card.widget';
import { STRIPE } from './providers';
import { StripeDisconnectDialog } from './stripe-disconnect.dialog';

@Component({
  selector: 'app-payment-gateway-stripe-setting',
  imports: [GatewayCard, IonButton],
  template: `
    <app-gateway-card
      [provider]="provider"
      [disabled]="disabled()"
      [isConnected]="gateway().is_connected"
      [status]="gateway().alert"
      [connectLabel]="gateway().alert ? '' : 'Connect with Stripe'"
      (connect)="onConnect()"
    >
      <ion-button links fill="clear" size="small" (click)="onConnect()">Reconnect</ion-button>
      <ion-button links fill="clear" size="small" color="danger" (click)="onDisconnect()">Disconnect</ion-button>
      <ion-button links fill="clear" size="small" (click)="openDashboard()">Dashboard</ion-button>
    </app-gateway-card>
  `,
})
export class StripeCard {
  readonly gateway = input.required<StripeSetting>();
  readonly disabled = input(false);
  readonly gatewayDisconect = output();

  private readonly dialogs = inject(DialogService);
  private readonly toast = inject(ToastService);
  protected readonly provider = STRIPE;
  protected readonly openDashboard = () => openOutside(Environment.STRIPE_DASHBOARD_URL);

  protected onConnect(): void {
    this.toast.info(`Please ${this.gateway().is_connected ? 're-connect' : 'connect'} Stripe on website`);
  }

  protected async onDisconnect(): Promise<void> {
    if (await this.dialogs.open(StripeDisconnectDialog, {}, { shape: 'popup' })) this.gatewayDisconect.emit();
  }
}
