/*
 * Lists the discount codes, lets them be dragged into another order and leads to the pages for
 * adding and editing one. The list component drives the data: it calls load for the sorted rows
 * and doReorder with the new sequence. The template passes a discount through titleOf, amountOf
 * and isActive to get its texts and badge, and its buttons lead to the navigation handlers.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { injectRun } from '#core/feedback/run';
import { isNonZero } from '#core/format/checks';
import { DiscountType } from '#core/models/services/promo-code';
import { NavParamsService } from '#core/page/nav-params.service';
import { listState, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Discount, DiscountService } from '../data/discount.service';

/** The business's discount codes, in the trainer's order. */
@Component({
  selector: 'app-discount-list',
  imports: [Badge, Frame, IonButton, IonIcon, IonReorder, List, ListRow, Row],
  template: `
    <app-frame title="Discounts" [back]="onBack" addLabel="New discount" (add)="onAddDiscount()">
      <app-list
        [load]="load"
        [saveOrder]="doReorder"
        emptyText="No discounts"
        emptyImage="assets/img/upcoming_events_empty.svg"
      >
        <app-list-row
          *appRow="let discount of discounts"
          [title]="titleOf(discount)"
          [lines]="[amountOf(discount)]"
          isButton
          (open)="goToDetails(discount)"
        >
          @if (isActive(discount)) {
            <app-badge tone="success"><ion-icon name="checkmark-outline" aria-hidden="true" /> Active</app-badge>
          }
          <ion-reorder end />
          <small below class="text-soft">Redeemed {{ discount.redeemed ?? 0 }}</small>
        </app-list-row>
        <ion-button empty="add" (click)="onAddDiscount()">New discount</ion-button>
      </app-list>
    </app-frame>
  `,
  styles: `
    small {
      display: block;
      margin-top: calc(-1 * var(--space-2));
      font-size: var(--text-s);
    }
  `,
})
export class DiscountListPage {
  private readonly discountService = inject(DiscountService);
  private readonly navParams = inject(NavParamsService);
  private readonly run = injectRun();
  private readonly state = inject(StateService);

  protected readonly discounts = listState<Discount>({ pageSize: 0, timeRefresh: 0 });
  /**
   * Orders are compared as numbers, so '2' comes before '10'. An absent or unreadable order counts
   * as 0, and rows with equal orders keep the sequence they arrived in because the sort is stable.
   */
  protected readonly load = async () =>
    rowsOf(await this.discountService.getServicesDiscounts()).toSorted(
      (a, b) => (Number(a.order) || 0) - (Number(b.order) || 0),
    );

  /**
   * A discount named Spring with the code SAVE10 reads "Spring · SAVE10"; without a name the code
   * stands alone.
   */
  protected readonly titleOf = ({ name, promocode = '' }: Discount) => (name ? `${name} · ${promocode}` : promocode);
  protected readonly isActive = ({ is_active }: Discount) => isNonZero(is_active);
  /**
   * The unit follows the number: 10 gives "Discount 10%", or "Discount 10$" for an amount when the
   * currency sign is $. Without a known sign an amount shows the bare number.
   */
  protected readonly amountOf = ({ discount = 0, type }: Discount) =>
    `Discount ${discount}${type === DiscountType.AMOUNT ? (this.state.globalState.currencySign ?? '') : '%'}`;

  protected readonly onBack = () => this.navParams.backTo('/tabs/services');
  protected readonly onAddDiscount = () => this.navParams.open('/services-discount-list/new');
  /**
   * Encoding keeps an id with a slash or question mark inside one segment of the route.
   */
  protected readonly goToDetails = ({ id }: Discount) =>
    this.navParams.open(`/services-discount-list/details/${encodeURIComponent(id)}`);
  /**
   * An arrow property, because the template hands the function itself to the list, which then
   * calls it without this page as the receiver.
   */
  protected readonly doReorder = (discounts: readonly Discount[]) =>
    this.run({
      send: () => this.discountService.setDiscountOrder(discounts),
      expect: 'success',
      done: 'New sort order saved',
    });
}

export const DiscountListModule: Routes = [{ path: '', component: DiscountListPage }];
