/*
 * Shows signed-in clients their own stored payment method. The loader fetches the record for the
 * profile's payment method slice, and the panel takes its gateway from that record's
 * `gateway_name`. When the client was sent here from the payments tab, a load that finds a method
 * also navigates back there.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, Router, Routes } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Client } from '#core/models/clients/client';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { StoredMethodPanel } from '../widgets/stored-method-panel.widget';
import { holdsMethod, loadOwnMethod } from './own-method';

/** A client who came from here to add a method is taken back once there is one. */
const PAYMENTS_TAB = 'tabs/payments';

@Component({
  selector: 'app-setting-payment-methods',
  imports: [Frame, Loaded, StoredMethodPanel],
  template: `
    <app-frame title="Payment Method" [back]="onBack">
      <app-loaded [slice]="slice" [load]="load" [placeholders]="3">
        <ng-template>
          <app-stored-method-panel
            [gateway]="settings().gateway_name ?? ''"
            [client]="client()"
            [settings]="settings()"
            [isClientRecurring]="isPaysmart"
          />
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class ClientPaymentMethodPage {
  private readonly navigation = inject(NavController);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly state = inject(StateService);

  protected readonly isPaysmart = inject(BusinessService).isIncludePaysmart();
  protected readonly slice = this.state.profileState.paymentMethods;
  protected readonly settings = computed(() => this.slice.setting);
  /**
   * Built from the signed-in user with just these four fields; the rest of `Client` is left as its
   * constructor sets it.
   */
  protected readonly client = computed(() => {
    const { id, email, first, last } = this.state.globalState.user;
    return new Client({ id, email, first, last });
  });

  /**
   * An arrow function, because the template passes it as a value and it still needs `this`.
   */
  protected readonly load = async () => {
    const record = await loadOwnMethod(this.paymentGatewayService, this.client().id, this.isPaysmart);
    // The client may have moved on while the record was loading. Without this check a late reply
    // would pull them away from the page they are now on.
    const isStillHere = this.router.url.startsWith('/setting-payment-methods');
    if (isStillHere && this.returnUrl() === PAYMENTS_TAB && holdsMethod(record)) void this.onBack();
    return { ...record };
  };
  /**
   * With `returnUrl=tabs/payments` this goes to `/tabs/payments`. An absent or empty parameter
   * leads to `/setting-menu`.
   */
  protected readonly onBack = () => this.navigation.navigateBack(`/${this.returnUrl() || 'setting-menu'}`);

  private returnUrl(): string | null {
    return this.route.snapshot.queryParamMap.get('returnUrl');
  }
}

export const SettingPaymentMethodsPageModule: Routes = [{ path: '', component: ClientPaymentMethodPage }];
