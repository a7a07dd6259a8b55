import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { EventService } from '#calendar/data/event.service';
import { MembershipClientItemComponent } from '#client-services/widgets/membership-card.widget';
import { PackageClientItemComponent } from '#client-services/widgets/package-card.widget';
import { ProductClientItemComponent } from '#client-services/widgets/product-card.widget';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Client } from '#core/models/clients/client';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { itemState } from '#core/state/item-state';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Loaded } from '#core/ui/lists/loaded';
import { MembershipService } from '#services/data/membership.service';
import { injectBackToMenu } from '../data/back-to-menu';
import { Held, Purchases, purchasesOf } from './purchases';

const KINDS = [
  { key: 'packages', title: 'Packages' },
  { key: 'memberships', title: 'Memberships' },
  { key: 'products', title: 'Products' },
];
const STATES = [
  { key: 'active', title: 'Active' },
  { key: 'history', title: 'History' },
];

/** What the signed-in client holds. Nothing can be changed here. */
@Component({
  selector: 'app-my-purchases',
  imports: [
    Face,
    Frame,
    Loaded,
    MembershipClientItemComponent,
    PackageClientItemComponent,
    ProductClientItemComponent,
    TabStrip,
  ],
  templateUrl: './my-purchases.page.html',
})
export class MyPurchasesPage extends RouteEnterPage {
  private readonly eventService = inject(EventService);
  private readonly membershipService = inject(MembershipService);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);
  private readonly price = injectPrice();
  protected readonly onBack = injectBackToMenu();

  protected readonly KINDS = KINDS;
  protected readonly STATES = STATES;
  protected readonly tabs = live({ kind: 'packages', packages: 'active', memberships: 'active' });
  protected readonly purchases = itemState<Purchases>({ timeRefresh: 0 });
  protected readonly client = computed(() => new Client(this.state.globalState.user));
  protected readonly isSubClient = computed(() => !!this.state.globalState.user.parent_family_account_id);

  protected readonly load = async () =>
    purchasesOf(dataOf(await this.eventService.getDashboardStore()), {
      price: this.price,
      memberships: (records) => this.membershipService.getMembershipClientsFormat(records),
    });

  ngOnEnter(): void {
    const { type } = this.navParams.read('/client-finances-my-purchases');
    if (!KINDS.some(({ key }) => key === `${type}s`)) return;
    this.navParams.clear();
    this.tabs.kind = `${type}s`;
  }

  protected shown<T>(held: Held<T>, tab: string): readonly T[] {
    return tab === 'active' ? held.active : held.history;
  }
}

export const MyPurchasesModule: Routes = [{ path: '', component: MyPurchasesPage }];
