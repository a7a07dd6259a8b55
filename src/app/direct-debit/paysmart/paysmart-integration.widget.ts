import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { PaysmartRecord } from '#core/models/payments/gateway-records';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { preClientPaysmartSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { isPresent } from '#payments/data/stored-method';
import { ClientsPaysmartSuspensionComponent } from './suspension.dialog';

/** A trainer's actions on a Paysmart payment, under `app-stored-method-panel`. A client sees that panel alone. */
@Component({
  selector: 'app-clients-paysmart-integration-component',
  imports: [IonButton, IonIcon],
  template: `
    @if (isNoCard()) {
      @if (isAllowAddPayment) {
        <ion-button (click)="openForm()"
          ><ion-icon slot="start" name="add-outline" aria-hidden="true" />Add recurring paysmart payment</ion-button
        >
      }
    } @else {
      @if (settings().clientpay_paysmart_data?.suspension_date) {
        <ion-button fill="outline" (click)="onRemoveSuspension()">Remove suspension</ion-button>
      } @else if (isAllowAddPayment) {
        <ion-button fill="outline" (click)="onSuspend()">Suspend recurring payment</ion-button>
      }
      @if (isAllowAddPayment) {
        <ion-button fill="outline" (click)="openForm()">Replace recurring payment</ion-button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-1);
      margin: var(--space-3) var(--gutter);
    }

    ion-button {
      margin-inline: 0;
    }
  `,
})
export class ClientsPaysmartIntegrationComponent {
  readonly client = input.required<Client>();
  /** The loaded record, out of its `success`. */
  readonly settings = input.required<PaysmartRecord>();

  private readonly dialogs = inject(DialogService);
  private readonly forms = inject(PaymentFormsService);
  private readonly service = inject(PaymentGatewayService);
  private readonly state = inject(StateService);
  private readonly run = injectRun();

  protected readonly isAllowAddPayment = inject(BusinessService).trainerAllowed(
    Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION,
  );
  protected readonly isNoCard = computed(() => !isPresent(this.settings().clientpay_data));

  protected async openForm(): Promise<void> {
    const client = this.client();
    const settings = preClientPaysmartSettings(this.settings());
    if (!(await this.forms.openPaysmartForm(client.id, settings))) return;
    await this.forms.openDebitContract(client);
  }

  protected onSuspend(): void {
    void this.dialogs.open(ClientsPaysmartSuspensionComponent, { clientId: this.client().id });
  }

  protected async onRemoveSuspension(): Promise<void> {
    const { is } = await this.run.outcome({
      ask: { header: 'Resume Recurring payment', message: 'Are you sure you want to resume recurring payment?' },
      send: () => this.service.deletePaysmartSuspension(this.client().id),
      done: 'Suspension has been removed',
      changes: ['method', 'holdings'],
    });
    // A refusal may mean that the suspension is over already.
    if (is === 'refused') this.state.changed('method', 'holdings');
  }
}
