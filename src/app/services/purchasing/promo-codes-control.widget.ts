/*
 * Lets a service take discount codes and opens the dialog in which they are chosen. The switches
 * and the limit edit the passed record directly, while the codes go through `choose()`. For a
 * service with an id the dialog sends the changes itself and `stored` passes the news on. Without
 * an id, the dialog's result is written into the record and kept for the next opening.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { ServiceType } from '#core/data/service-cate.service';
import { DialogService } from '#core/feedback/dialog.service';
import { ServiceDiscount } from '#core/models/services/purchasing';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { enabledCodes, Purchasable } from '../data/purchasing';
import { ServicesPromoCodeMultiSelectionComponent } from './service-discounts.dialog';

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
          <app-tap-row label="Promo codes" value="{{ codes().length }} codes selected" (open)="choose()" />
          @if (codes().length) {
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

  /** The codes of a saved template were changed, which is stored at once. */
  readonly stored = output();

  private readonly dialogs = inject(DialogService);
  /**
   * Feeds the number on the row: with one code switched on and one switched off it says 1.
   */
  protected readonly codes = computed(() => enabledCodes(this.service()));
  /** The codes added to a template that is not saved yet, those switched off included. */
  private readonly discountsForService = signal<readonly ServiceDiscount[]>([]);

  protected async choose(): Promise<void> {
    const service = this.service();
    // A new service starts from the list kept here, because `codes()` leaves out the codes that
    // are switched off and they would be gone on reopening.
    const result = await this.dialogs.open(ServicesPromoCodeMultiSelectionComponent, {
      type: this.type(),
      service,
      discounts: service.id ? this.codes() : this.discountsForService(),
    });
    // Emits even without a result: the dialog has already sent its changes, and closing it does
    // not undo them.
    if (service.id) return this.stored.emit();
    // A dialog that closes without a result leaves the earlier choice as it was.
    if (!result) return;
    this.discountsForService.set(result.discounts);
    this.service().discounts_ids = result.discounts;
  }
}
