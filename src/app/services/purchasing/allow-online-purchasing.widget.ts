/*
 * Shows the switch that puts a service on sale online and, for some memberships, a second one for
 * paying the full price upfront. The parent decides through `notAllowPurchase` whether the first
 * is locked. Unlocked switches write straight into the passed record, so there is no output that
 * reports a change.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { ServiceType } from '#core/data/service-cate.service';
import { StateService } from '#core/state/state.service';
import { Switch } from '#core/ui/form/switch';
import { Purchasable } from '../data/purchasing';

@Component({
  selector: 'app-services-allow-online-purchasing-control',
  imports: [Switch],
  template: `
    @let offer = service();
    @if (notAllowPurchase()) {
      <app-switch label="Allow online purchasing" disabled (click)="explain()" />
      @if (notAllowPurchaseMsg(); as message) {
        <p class="notify notify-danger" role="alert">{{ message }}</p>
      }
    } @else {
      <app-switch label="Allow online purchasing" [(checked)]="offer.allow_purchase" />
    }
    @if (mayPayUpfront()) {
      <app-switch
        label="Allow to pay upfront full membership price {{ offer.upFrontPrice }}?"
        [(checked)]="offer.allow_once_off_purchase"
      />
    }
  `,
})
export class ServicesAllowOnlinePurchasingControlComponent {
  readonly service = input.required<Purchasable>();
  readonly type = input.required<ServiceType>();
  readonly notAllowPurchase = input(false);

  private readonly state = inject(StateService);
  /**
   * Nothing clears it again, but the template shows it only while the switch is locked.
   */
  protected readonly notAllowPurchaseMsg = signal('');
  protected readonly mayPayUpfront = computed(() => {
    const { allow_purchase, showOnceOffPurchase, unlimited_membership } = this.service();
    return this.type() === 'membership' && allow_purchase && showOnceOffPurchase && !unlimited_membership;
  });

  protected explain(): void {
    const { has_clientpay_no_paypal, has_paypal_clientpay } = this.state.globalState.user;
    // With either flag set the lock has another cause: a membership with only
    // `has_paypal_clientpay` is locked too, and asking for an integration would mislead.
    if (has_clientpay_no_paypal || has_paypal_clientpay) return;
    this.notAllowPurchaseMsg.set('First you need to enable an online payment integration');
  }
}
