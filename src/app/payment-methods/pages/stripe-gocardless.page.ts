/*
 * Asks Stripe and GoCardless together whether the managed client has a payment method. If one
 * does, an effect passes both records to the client service, which takes over from this page. If
 * neither does, the page offers a button for each gateway, and a completed form leads to that
 * gateway's page. Both records are kept in the client's finances slice, where the effect and the
 * forms read them.
 */
import { Component, effect, inject, untracked } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { ClientService } from '#core/data/client.service';
import { ToastService } from '#core/feedback/toast.service';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { injectManagedClient } from '#core/data/managed-client';
import { ApiReply } from '#core/models/api-reply';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { preClientGocardlessSetting } from '#payments/data/gocardless-settings';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { NO_METHOD_IMAGE } from '../panel/panel-view';
import { PaymentFormsService } from '../widgets/payment-forms.service';

const { STRIPE, GOCARDLESS } = PaymentGateway;

/** For a client with a method at neither gateway; any other goes on to the page of the gateway that holds one. */
@Component({
  selector: 'app-clients-stripe-gocardless',
  imports: [Face, Frame, IonButton, IonIcon, Loaded],
  template: `
    <app-frame title="Payment method" [hasHead]="false">
      <app-loaded [slice]="hasMethod" [load]="getSettings" [placeholders]="3">
        <ng-template>
          @if (!hasMethod.setting) {
            <app-face [image]="NO_METHOD_IMAGE" text="No payment details stored yet">
              <ion-button (click)="openStripeGocardless(true)">
                <ion-icon slot="start" name="add-outline" aria-hidden="true" />Add Card (Stripe)
              </ion-button>
              <ion-button (click)="openStripeGocardless(false)">
                <ion-icon slot="start" name="add-outline" aria-hidden="true" />Add Bank Account (Gocardless)
              </ion-button>
            </app-face>
          }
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
  private readonly toast = inject(ToastService);
  protected readonly NO_METHOD_IMAGE = NO_METHOD_IMAGE;
  /** Whether a gateway holds a method. The records of both are in the client's slice. */
  protected readonly hasMethod = itemState({ setting: false });

  constructor() {
    // Depends on `hasMethod.setting` alone. The slices and the hand-over run untracked, so later
    // changes to the records do not trigger the hand-over again.
    effect(() => {
      if (!this.hasMethod.setting) return;
      const { gocardlessSetting, stripeSetting } = untracked(() => this.managed.slices().finances);
      untracked(() => this.clientService.onSetupStripeGocardlessTab(gocardlessSetting, stripeSetting));
    });
  }

  /**
   * Resolves to whether either gateway holds a method, which is the value the `hasMethod` slice is
   * loaded with.
   */
  protected readonly getSettings = async (): Promise<boolean> => {
    // Slice and id are taken before the requests, so the replies are stored with the client they
    // were asked for even if the managed client changes meanwhile.
    const { finances } = this.managed.slices();
    const id = this.managed.id();
    const service = this.paymentGatewayService;
    const failures: unknown[] = [];
    // Turns a failed request into null and notes the failure. `Promise.all` below therefore waits
    // for both replies instead of rejecting at the first error.
    const read = <T>(reply: Promise<ApiReply<T> | undefined>) =>
      reply
        .then((answer) => dataOf(answer))
        .catch((failure: unknown) => {
          failures.push(failure);
          return null;
        });
    const [gocardless, stripeSetting] = await Promise.all([
      read(service.getClientGoCardless(id)),
      read(service.getClientStripe(id)),
    ]);
    const gocardlessSetting = gocardless && preClientGocardlessSetting(gocardless);
    // GoCardless counts by its `gocardless_info`, Stripe by at least one card. If Stripe fails
    // while GoCardless has its info, this is true and the failure is only reported. If GoCardless
    // has none, the failure is thrown.
    const hasMethod = !!gocardlessSetting?.gocardless_info || !!stripeSetting?.cards?.length;
    // A failure at one gateway hides no method at the other. But where none is found, it may hide one.
    if (failures.length && !hasMethod) throw failures[0];
    failures.forEach(this.toast.failure);
    // Must come before the return: once the result is true, the effect reads both records from
    // this slice.
    Object.assign(finances, { gocardlessSetting, stripeSetting });
    return hasMethod;
  };

  /**
   * Opens the form for the chosen gateway, with an empty record standing in for a setting that is
   * null or undefined.
   */
  protected async openStripeGocardless(isStripe: boolean): Promise<void> {
    const { finances, paymentMethod } = this.managed.slices();
    const gateway = await this.forms.openStripeAndGocardlessForm(
      this.managed.id(),
      finances.gocardlessSetting ?? {},
      finances.stripeSetting ?? {},
      isStripe ? STRIPE : GOCARDLESS,
    );
    // No gateway in the result means there is nowhere to go on to, so the page and the slices stay
    // as they are.
    if (!gateway) return;
    paymentMethod.activeTab = null;
    // Drops the held record and its load marks before navigating, so the gateway page does not
    // start from what was known before the new method.
    Object.assign(paymentMethod.setting, { setting: null, isInit: false, lastestUpdateTime: 0 });
    this.clientService.onPaymentTab(gateway);
    // Replaces the history entry, so going back does not return to the page for clients without a
    // method.
    await this.navigation.navigateRoot(`/clients-payments/${gateway}`, { animated: false, replaceUrl: true });
  }
}

export const ClientStripeGocardlessPageModule: Routes = [{ path: '', component: ClientStripeGocardlessPage }];
