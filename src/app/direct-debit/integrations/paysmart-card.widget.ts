import { Component, computed, input, output } from '@angular/core';
import { PaysmartSetting } from '#core/models/payments/payment-integration-settings';
import { Switch } from '#core/ui/form/switch';
import { GatewayCard } from './gateway-card.widget';
import { askDisconnect, PAYSMART } from './providers';

@Component({
  selector: 'app-payment-gateway-paysmart-setting',
  imports: [GatewayCard, Switch],
  template: `
    <app-gateway-card
      [provider]="provider"
      [disabled]="disabled()"
      [isConnected]="isEditable()"
      [status]="isEditable() ? 'Connected' : ''"
      [question]="question"
      (disconnect)="gatewayChange.emit({ ...gateway(), is_connected: false })"
    >
      <app-switch
        label="Customer pays the Credit Card Merchant Fees if they are paying by credit card"
        [checked]="gateway().clientpay_paysmart_customer_pay_fees"
        (checkedChange)="gatewayChange.emit({ ...gateway(), clientpay_paysmart_customer_pay_fees: $event })"
      />
    </app-gateway-card>
  `,
})
export class PaysmartCard {
  readonly gateway = input.required<PaysmartSetting>();
  readonly disabled = input(false);
  readonly gatewayChange = output<PaysmartSetting>();

  protected readonly provider = PAYSMART;
  protected readonly question = askDisconnect('Paysmart');
  protected readonly isEditable = computed(() => {
    const { clientpay_paysmart_client_id, clientpay_paysmart_account_id, clientpay_paysmart_password } = this.gateway();
    return !!(clientpay_paysmart_client_id && clientpay_paysmart_account_id && clientpay_paysmart_password);
  });
}
