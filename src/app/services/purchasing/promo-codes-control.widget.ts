import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { ServiceType } from '#core/data/service-cate.service';
import { DialogService } from '#core/feedback/dialog.service';
import { isTrue } from '#core/format/checks';
import { ServiceDiscount } from '#core/models/services/purchasing';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Purchasable } from '../data/purchasing';
import { ServicesPromoCodeMultiSelectionComponent } from './service-discounts.dialog';

const enabled = (discounts: readonly ServiceDiscount[]) => discounts.filter(({ is_enabled }) => isTrue(is_enabled));

/** The codes that apply to a service, and how often one client may use them. */
@Component({
  selector: 'app-services-promo-codes-control',
  imports: [Card, Field, NumberControlComponent, Switch, TapRow],
  template: `
    @let offer = service();
    @if (!notAllowPurchase()) {
      <app-card>
        <app-switch
          label="Discount/promo codes"
          [disabled]="offer.disableAllowDisccount"
          [(checked)]="offer.allowDiscount"
        />
        @if (offer.allowDiscount) {
          <app-tap-row label="Promo codes" value="{{ offer.discounts_ids.length }} codes selected" (open)="choose()" />
          @if (offer.discounts_ids.length) {
            <app-switch
              label="Limit number discount code uses per client"
              [(checked)]="offer.allowLimitDisccountPerClient"
            />
            @if (offer.allowLimitDisccountPerClient) {
              <app-field label="Number discount code per client">
                <app-number-control fullWidth [min]="0" [(model)]="offer.allow_limit_discount" />
              </app-field>
            }
          }
        }
      </app-card>
    }
  `,
})
export class ServicesPromoCodesControlComponent {
  readonly service = input.required<Purchasable>();
  readonly type = input.required<ServiceType>();
  readonly notAllowPurchase = input(false);

  private readonly dialogs = inject(DialogService);
  /** The codes added to a template that is not saved yet, those switched off included. */
  private readonly discountsForService = signal<readonly ServiceDiscount[]>([]);

  constructor() {
    effect(() => {
      const service = this.service();
      untracked(() => (service.discounts_ids = enabled(service.discounts_ids)));
    });
  }

  protected async choose(): Promise<void> {
    const service = this.service();
    const result = await this.dialogs.open(ServicesPromoCodeMultiSelectionComponent, {
      type: this.type(),
      service,
      discounts: service.id ? service.discounts_ids : this.discountsForService(),
    });
    if (!result) return;
    this.discountsForService.set(result.discounts);
    service.discounts_ids = enabled(result.discounts);
  }
}
