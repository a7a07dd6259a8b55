import { Component, computed, effect, inject, input, output, signal } from '@angular/core';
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
    <app-services-promo-codes-control
      [service]="service()"
      [type]="type()"
      [notAllowPurchase]="notAllowPurchase()"
      (stored)="stored.emit()"
    />
  `,
})
export class ServicesPurchasingControlComponent {
  readonly service = input.required<Purchasable>();
  readonly type = input.required<ServiceType>();
  /** A part of the template was changed on the server, without the editor's save. */
  readonly stored = output();

  private readonly state = inject(StateService);
  /**
   * Gateways are connected on the website, so the stored user may not know of one yet. Until it has been read anew, the
   * template stays on sale; a refused read leaves the stored one.
   */
  private readonly isUserRead = signal(false);
  protected readonly notAllowPurchase = computed(
    () => this.isUserRead() && !canSellOnline(this.type(), this.service().isFreeItem, this.state.globalState.user),
  );

  constructor() {
    if (!this.state.globalState.user.has_clientpay_no_paypal)
      void inject(UserService)
        .refreshUserLogined()
        .then((user) => this.isUserRead.set(!!user));
    effect(() => {
      if (this.notAllowPurchase()) this.service().allow_purchase = false;
    });
  }
}
