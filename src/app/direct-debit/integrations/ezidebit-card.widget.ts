/*
 * Shows the Ezidebit card with its single option, the switch against automatic retries. There is
 * no draft and no Save button: a flip of the switch or a confirmed disconnect emits at once a copy
 * of the record with that one field changed.
 */
import { Component, computed, input, output } from '@angular/core';
import { html } from '#core/format/markup';
import { EzidebitSetting } from '#core/models/payments/payment-integration-settings';
import { Switch } from '#core/ui/form/switch';
import { GatewayCard } from './gateway-card.widget';
import { askDisconnect, EZIDEBIT } from './providers';

@Component({
  selector: 'app-payment-gateway-ezidebit-setting',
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
        label="If an Ezidebit payment dishonours/fails, do NOT retry the payment again automatically"
        [disabled]="!gateway().is_connected"
        [checked]="gateway().clientpay_ezidebit_do_not_retry"
        (checkedChange)="gatewayChange.emit({ ...gateway(), clientpay_ezidebit_do_not_retry: $event })"
      />
    </app-gateway-card>
  `,
})
export class EzidebitCard {
  readonly gateway = input.required<EzidebitSetting>();
  readonly disabled = input(false);
  readonly gatewayChange = output<EzidebitSetting>();

  protected readonly provider = EZIDEBIT;
  protected readonly question = askDisconnect('Ezidebit', html`<br />`);
  /**
   * Both keys have to be filled: with one of them empty the card shows no status and no links. The
   * switch in the panel goes by `is_connected` instead, so the two tests can differ for the same
   * record.
   */
  protected readonly isEditable = computed(
    () => !!(this.gateway().clientpay_ezidebit_digital_key && this.gateway().clientpay_ezidebit_public_key),
  );
}
