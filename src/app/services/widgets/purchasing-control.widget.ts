import { Component, computed, effect, inject, input } from '@angular/core';
import { ServiceType } from '#core/data/service-cate.service';
import { StateService } from '#core/state/state.service';
import { Card } from '#core/ui/layout/card';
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

  constructor() {
    effect(() => {
      if (this.notAllowPurchase()) this.service().allow_purchase = false;
    });
  }
}
