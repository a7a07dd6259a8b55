/*
 * Shows the DebitSuccess fee options and turns edits into a new settings record for the parent.
 * The stored fees feed a draft that the template writes to, so `gateway` itself is not altered by
 * typing. Saving lays the draft over the current record, while disconnecting emits that record
 * with only `is_connected` changed, leaving typed fees out. Nothing is sent to the server from
 * here: the parent acts on `gatewayChange`.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DebitsuccessSetting } from '#core/models/payments/payment-integration-settings';
import { injectDraft } from '#core/feedback/draft';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { injectCurrency } from '#payments/data/currency';
import { GatewayCard } from './gateway-card.widget';
import { askDisconnect, DEBITSUCCESS } from './providers';

@Component({
  selector: 'app-payment-gateway-debitsuccess-setting',
  imports: [Field, GatewayCard, IonButton, NumberControlComponent, Switch],
  template: `
    @let isConnected = gateway().is_connected;
    @let sign = currency.sign();
    @let form = draft.record();
    <app-gateway-card
      [provider]="provider"
      [disabled]="disabled()"
      [isConnected]="isConnected"
      [status]="isConnected ? 'Connected' : ''"
      [question]="question"
      (disconnect)="gatewayChange.emit({ ...gateway(), is_connected: false })"
    >
      <app-switch
        label="The client is charged the"
        [checked]="form.isCharged"
        (checkedChange)="onChargeChange($event)"
      />
      <app-field label="Admin/Signup Fee, it is not absorbed by us">
        <app-number-control
          controlId="debitsuccess-client-charge"
          decimal
          fullWidth
          [prefix]="sign"
          [disabled]="!form.isCharged"
          [(model)]="form.charge"
        />
      </app-field>
      <app-field label="The Reversal / Late Payment Fee is.">
        <app-number-control
          controlId="debitsuccess-late-fee"
          decimal
          fullWidth
          [prefix]="sign"
          [(model)]="form.lateFee"
        />
      </app-field>
      @if (form.isCharged) {
        <ion-button expand="block" (click)="onSave(true)">Save</ion-button>
      }
    </app-gateway-card>
  `,
})
export class DebitsuccessCard {
  readonly gateway = input.required<DebitsuccessSetting>();
  readonly disabled = input(false);
  readonly gatewayChange = output<DebitsuccessSetting>();

  protected readonly currency = injectCurrency();
  protected readonly provider = DEBITSUCCESS;
  protected readonly question = askDisconnect('Debitsuccess');
  /**
   * As a function it delays reading the required input, which Angular sets only after
   * construction; reading it directly here would throw. It has to stand above `draft`, whose
   * initializer takes it.
   */
  private readonly stored = () => ({
    isCharged: !!this.gateway().enable_client_charge,
    charge: this.gateway().clientpay_debitsuccess_client_charge,
    lateFee: this.gateway().clientpay_debitsuccess_late_fee,
  });
  /** What is typed stays when the settings load again. The page loads and saves them. */
  protected readonly draft = injectDraft({ first: this.stored, load: () => Promise.resolve(this.stored()) });

  /** Switching off is saved at once, and shows only when the saved record comes back. */
  protected onChargeChange(isOn: boolean): void {
    // Only the draft changes: the fee field becomes editable and the Save button appears, but
    // nothing is emitted until that button is pressed.
    if (isOn) this.draft.record().isCharged = true;
    else this.onSave(false);
  }

  protected onSave(isCharged: boolean): void {
    const { charge, lateFee } = this.draft.record();
    // The fee is zeroed when the client is not charged, whatever the draft holds. With a charge of
    // 5 and a late fee of 2, switching off emits 0 and 2, so a late fee typed before goes along.
    this.gatewayChange.emit({
      ...this.gateway(),
      enable_client_charge: isCharged,
      clientpay_debitsuccess_client_charge: isCharged ? charge : 0,
      clientpay_debitsuccess_late_fee: lateFee,
    });
  }
}
