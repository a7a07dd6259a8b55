/*
 * Shows the managed client's finances as routed tabs, or an empty state when no tab is permitted.
 * The title and the permitted tabs come from financeTabs, but the tabs on display are read from
 * the client's finances slice, which outlives a single visit. The constructor fills that slice,
 * and each entry records the active tab from the URL and restores the offered tabs when needed.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { ClientService } from '#core/data/client.service';
import { injectManagedClient } from '#core/data/managed-client';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { StateService } from '#core/state/state.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { RoutedTabs } from '#core/ui/layout/routed-tabs';
import { financeTabs } from './finance-tabs';

const BOTH_PROVIDERS = 'stripe-gocardless';

/** Hosts the managed client's transactions, invoices and payment method. */
@Component({
  selector: 'app-clients-payments',
  imports: [Face, Frame, RoutedTabs],
  template: `
    <app-frame [title]="offered().title" [subTitle]="managed.name()" [back]="onBack" [isScrolled]="false">
      @if (offered().tabs.length) {
        <app-routed-tabs base="/clients-payments" [tabs]="tabs()" [isSwiped]="false" />
      } @else {
        <app-face image="assets/img/list_empty.svg" text="You have no access to this client's finances" />
      }
    </app-frame>
  `,
})
export class ClientsPaymentsPage extends RouteEnterPage {
  private readonly clientService = inject(ClientService);
  private readonly navParams = inject(NavParamsService);
  private readonly router = inject(Router);
  private readonly state = inject(StateService);
  protected readonly managed = injectManagedClient();

  /**
   * financeTabs takes the provider's route and name from the client that setClientPaymentInfo
   * returns, so the two calls have to stay nested in this order.
   */
  protected readonly offered = computed(() =>
    financeTabs(this.state.globalState.user, this.clientService.setClientPaymentInfo(this.managed.client())),
  );
  /** Kept in the slice, where the payment provider's pages replace the last tab. */
  protected readonly tabs = computed(() => this.managed.slices().finances.tabs);
  protected readonly onBack = () => this.navParams.backTo(this.managed.home);

  /**
   * The template takes its tabs from the slice, so the slice is filled before the first render.
   */
  constructor() {
    super();
    this.managed.slices().finances.tabs = this.offered().tabs;
  }

  ngOnEnter(): void {
    // In the cases not reset below, the slice's tabs are left alone, so an exchanged last tab
    // survives coming back to the page.
    const { finances } = this.managed.slices();
    // '/clients-payments/invoices' splits into '', 'clients-payments' and 'invoices', so index 2
    // is the tab. A bare '/clients-payments' gives null.
    finances.activeTab = this.router.url.split(/[/?#]/)[2] ?? null;
    // After the last stored method is removed, the exchanged tab stands for both providers again.
    if (!finances.tabs.length || finances.activeTab === BOTH_PROVIDERS) finances.tabs = this.offered().tabs;
  }
}

export const ClientsPaymentsPageModule: Routes = [{ path: '', component: ClientsPaymentsPage }];
