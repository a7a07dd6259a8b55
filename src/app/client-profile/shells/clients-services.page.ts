/*
 * Frames the client's packages, memberships and products as three fixed tabs routed under
 * '/clients-services'. It holds no state of its own: the managed client supplies the subtitle and
 * the place that the back button leads to.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/data/managed-client';
import { NavParamsService } from '#core/page/nav-params.service';
import { Frame } from '#core/ui/layout/frame';
import { RoutedTabs } from '#core/ui/layout/routed-tabs';

/**
 * A key doubles as the path segment after the base. The summary page links to
 * '/clients-services/packages', so renaming that key means changing the link too.
 */
const CLIENT_SERVICES_TABS = [
  { key: 'packages', title: 'Packages' },
  { key: 'memberships', title: 'Memberships' },
  { key: 'products', title: 'Products' },
];

/** Hosts the pages of what the managed client holds. */
@Component({
  selector: 'app-clients-services',
  imports: [Frame, RoutedTabs],
  template: `
    <app-frame title="Services" [subTitle]="managed.name()" [back]="onBack" [isScrolled]="false">
      <app-routed-tabs base="/clients-services" [tabs]="tabs" />
    </app-frame>
  `,
})
export class ClientsServicesPage {
  private readonly navParams = inject(NavParamsService);
  protected readonly managed = injectManagedClient();
  protected readonly tabs = CLIENT_SERVICES_TABS;
  protected readonly onBack = () => this.navParams.backTo(this.managed.home);
}

export const ClientsServicesPageModule: Routes = [{ path: '', component: ClientsServicesPage }];
