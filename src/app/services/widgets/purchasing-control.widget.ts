import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { ServiceType } from '#core/data/service-cate.service';
import { StateService } from '#core/state/state.service';
import { Card } from '#core/ui/layout/card';
import { UserService } from '#session/data/user.service';
import { canSellOnline, Purchasable } from '../data/purchasing';
import { ServicesAllowOnlinePurchasingControlComponent } from '../purchasing/allow-online-purchasing.widget';
import { ServicesPromoCodesControlComponent } from '../purchasing/promo-codes-control.widget';
import { StoreLink } from '../purchasing/store-link.widget';

/** How a membership, package or product is offered in the store. It edits the editor's live record in place. */
@Component({
  selector: 'app-services-purchasing-control',
  imports: [Card, ServicesAllowOnlinePurchasingControlComponent, ServicesPromoCodesControlComponent, StoreLink],
  template: `
    <app-card>
      <app-services-allow-online-purchasing-control
        [service]="service()"
        [type]="type()"
        [notAllowPurchase]="notAllowPurchase()"
      />
      @if (service().id) {
        <app-store-link [link]="service().website_route_store ?? ''" />
      }
    </app-card>
    <app-services-promo-codes-control [service]="service()" [type]="type()" [notAllowPurchase]="notAllowPurchase()" />
  `,
})
export class ServicesPurchasingControlComponent {
  readonly service = input.required<Purchasable>();
  readonly type = input.required<ServiceType>();

  private readonly state = inject(StateService);
  protected readonly notAllowPurchase = computed(
    () => !canSellOnline(this.type(), this.service().isFreeItem, this.state.globalState.user),
  );

  /** Gateways are connected on the website, so the stored user may not know of one yet. */
  private readonly isGatewayKnown = signal(this.state.globalState.user.has_clientpay_no_paypal);

  constructor() {
    if (!this.isGatewayKnown()) {
      void inject(UserService)
        .refreshUserLogined()
        .finally(() => this.isGatewayKnown.set(true));
    }
    effect(() => {
      if (this.isGatewayKnown() && this.notAllowPurchase()) this.service().allow_purchase = false;
    });
  }
}
