/*
 * The client's finance menu, which also serves as an entry point for addresses that name a page in
 * their `tab` parameter. On entering, it starts loading the online payment settings, and the menu
 * is computed from them, so the payment link can appear once they arrive. If a `tab` is given, the
 * page moves straight on to it.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { NavParamsService } from '#core/page/nav-params.service';
import { PlainPath } from '#core/page/pages';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { Frame } from '#core/ui/layout/frame';
import { Link, LinkMenu } from '#core/ui/layout/link-menu';
import { ClientPaymentsService, PaymentOnline } from '#payments/data/client-payments.service';
import { UserService } from '#session/data/user.service';
import { HeaderComponent } from '#session/widgets/header.widget';

@Component({
  selector: 'app-client-payments',
  imports: [Frame, HeaderComponent, LinkMenu],
  template: `
    <app-frame title="Finances" [hasBack]="false">
      <app-header-component end />
      @if (online.isFailed) {
        <p class="notify notify-danger" role="status">{{ online.failure }}</p>
      }
      <app-link-menu [links]="links()" />
    </app-frame>
  `,
})
export class ClientPaymentsPage extends RouteEnterPage {
  private readonly clientPayments = inject(ClientPaymentsService);
  private readonly navParams = inject(NavParamsService);
  private readonly router = inject(Router);
  private readonly userService = inject(UserService);
  /**
   * Begins with a default record, so `links` has flags to read before the request is answered.
   */
  protected readonly online = itemState({ setting: new PaymentOnline() });

  /**
   * "Make Payment" depends on either of the two payment flags; the other links are there
   * regardless of the settings.
   */
  protected readonly links = computed((): readonly Link[] => {
    const { allow_clientpay_payments, allow_paypal_payments } = this.online.setting;
    return [
      // Without the empty record, the kind last opened in the store would choose the tab.
      {
        label: 'My Purchases',
        picture: 'purchases',
        // Opened through the service rather than by `path`, since it has to pass a record, even
        // though that is empty.
        open: () => this.navParams.open('/client-finances-my-purchases', {}),
      },
      { label: 'Transactions', picture: 'transactions', path: '/client-finances-transactions' },
      { label: 'Recurring Payments', picture: 'recurring', path: '/client-finances-recurring-payments' },
      { label: 'Invoices', picture: 'invoice', path: '/client-finances-invoices' },
      {
        label: 'Make Payment',
        picture: 'pay',
        path: '/client-finances-paynow',
        when: allow_clientpay_payments || allow_paypal_payments,
      },
    ];
  });

  /**
   * None of these calls is awaited: a slow user or settings request holds up neither the other nor
   * the move to the tab.
   */
  ngOnEnter(): void {
    void this.userService.getUserLogined();
    void this.online.load(async () => dataOf(await this.clientPayments.getPaymentOnline(), this.online.setting));
    // The parameter is read from the router's current address. With
    // `?tab=client-finances-invoices` the page opened is `/client-finances-invoices`; leading
    // slashes are stripped first, so a value that already has one gives the same path.
    const tab = this.router.parseUrl(this.router.url).queryParamMap.get('tab');
    // Replaces this address, or going back would open the tab again.
    if (tab) void this.navParams.open(`/${tab.replace(/^\/+/, '')}` as PlainPath, undefined, { replaceUrl: true });
  }
}

export const ClientPaymentsPageModule: Routes = [{ path: '', component: ClientPaymentsPage }];
