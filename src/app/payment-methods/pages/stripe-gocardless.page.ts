import { Component, effect, inject, untracked } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { ClientService } from '#core/data/client.service';
import { injectRun } from '#core/feedback/run';
import { GocardlessSettings, StripeRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { injectManagedClient } from '#core/page/managed-client';
import { itemState } from '#core/state/item-state';
import { changesOf } from '#core/state/topics';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { preClientGocardlessSetting } from '#payments/data/gocardless-settings';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { dataOf } from '#core/state/loaded-state';
import { NO_METHOD_IMAGE } from '../panel/panel-view';
import { PaymentFormsService } from '../widgets/payment-forms.service';

const { STRIPE, GOCARDLESS } = PaymentGateway;

interface BothRecords {
  readonly gocardless?: GocardlessSettings;
  readonly stripe?: StripeRecord;
}

/** For a client with a method at neither gateway; any other goes on to the page of the gateway that holds one. */
@Component({
  selector: 'app-clients-stripe-gocardless',
  imports: [Face, Frame, IonButton, IonIcon, Loaded],
  template: `
    <app-frame title="Payment method" [hasHead]="false">
      <app-loaded [slice]="records" [load]="getSettings" [placeholders]="3">
        <ng-template>
          <app-face [image]="NO_METHOD_IMAGE" text="No payment details stored yet">
            <ion-button (click)="openStripeGocardless(true)">
              <ion-icon slot="start" name="add-outline" aria-hidden="true" />Add Card (Stripe)
            </ion-button>
            <ion-button (click)="openStripeGocardless(false)">
              <ion-icon slot="start" name="add-outline" aria-hidden="true" />Add Bank Account (Gocardless)
            </ion-button>
          </app-face>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class ClientStripeGocardlessPage {
  private readonly clientService = inject(ClientService);
  private readonly forms = inject(PaymentFormsService);
  private readonly navigation = inject(NavController);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly managed = injectManagedClient();
  private readonly run = injectRun();
  protected readonly NO_METHOD_IMAGE = NO_METHOD_IMAGE;
  protected readonly records = itemState<BothRecords>();

  constructor() {
    effect(() => {
      const { gocardless, stripe } = this.records.setting;
      if (!gocardless?.gocardless_info && !stripe?.cards?.length) return;
      untracked(() => this.clientService.onSetupStripeGocardlessTab(gocardless, stripe));
    });
  }

  /** The first load uses what the finances page has just read. */
  protected readonly getSettings = async (): Promise<BothRecords> => {
    const [{ finances }, id, service] = [this.managed.slices(), this.managed.id(), this.paymentGatewayService];
    if (this.records.isInit || !finances.gocardlessSetting) {
      const [gocardless, stripe] = await Promise.all([
        service.getClientGoCardless(id),
        this.run.lookUp(() => service.getClientStripe(id), null),
      ]);
      Object.assign(finances, { gocardlessSetting: dataOf(gocardless), stripeSetting: { ...stripe } });
    }
    return {
      gocardless: preClientGocardlessSetting(finances.gocardlessSetting ?? {}),
      stripe: finances.stripeSetting ?? {},
    };
  };

  protected async openStripeGocardless(isStripe: boolean): Promise<void> {
    const [{ finances, paymentMethod }, { gocardless = {}, stripe = {} }] = [
      this.managed.slices(),
      this.records.setting,
    ];
    const changes = changesOf(['method']);
    const gateway = await this.forms.openStripeAndGocardlessForm(
      this.managed.id(),
      gocardless,
      stripe,
      isStripe ? STRIPE : GOCARDLESS,
    );
    if (!gateway) {
      // After a lost answer there may be a method: the reload finds it, and opens its gateway's page.
      if (changes !== changesOf(['method'])) this.records.markStale();
      return;
    }
    finances.gocardlessSetting = paymentMethod.activeTab = null;
    Object.assign(paymentMethod.setting, { setting: null, isInit: false, lastestUpdateTime: 0 });
    this.clientService.onPaymentTab(gateway);
    await this.navigation.navigateRoot(`/clients-payments/${gateway}`, { animated: false });
  }
}

export const ClientStripeGocardlessPageModule: Routes = [{ path: '', component: ClientStripeGocardlessPage }];
