import { Component, inject, linkedSignal } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/page/managed-client';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { MembershipService } from '#services/data/membership.service';
import { ClientGatewayStatus, injectReadGatewayStatus } from '../data/client-gateway-status';
import { MembershipClientItemComponent } from '../widgets/membership-card.widget';
import { chosenList, injectHoldingsTab, LIST_TABS } from './holdings-tab';

@Component({
  selector: 'app-clients-memberships',
  imports: [Frame, List, MembershipClientItemComponent, Row, TabStrip],
  template: `
    <app-frame title="Memberships" [hasHead]="false" [addLabel]="tab.addLabel()" (add)="tab.add()">
      <app-tab-strip isSecondLevel [tabs]="TABS" [active]="chosen.mode()" (activeChange)="chosen.choose($event)" />
      <app-list
        [load]="load"
        [placeholders]="1"
        [emptyText]="chosen.isActive() ? 'No active memberships found' : 'No history memberships found'"
        emptyImage="assets/img/memberships_empty.svg"
      >
        <app-membership-client-item
          *appRow="let held of chosen.list()"
          isClientManagement
          [membership]="held"
          [list]="chosen.list()"
          [client]="managed.client()"
          [isActive]="chosen.isActive()"
          [gatewayStatus]="gatewayStatus()"
          (refresh)="checkGatewayAgain()"
        />
      </app-list>
    </app-frame>
  `,
})
export class ClientsMembershipsPage extends RouteEnterPage {
  private readonly membershipService = inject(MembershipService);
  private readonly readGatewayStatus = injectReadGatewayStatus();

  protected readonly TABS = LIST_TABS;
  protected readonly managed = injectManagedClient();
  protected readonly tab = injectHoldingsTab('membership');
  protected readonly chosen = chosenList(() => this.managed.slices().memberships);
  protected readonly gatewayStatus = linkedSignal<string, ClientGatewayStatus>({
    source: this.managed.id,
    computation: () => ({}),
  });

  protected readonly load = async () => {
    const isActive = this.chosen.isActive();
    const records = rowsOf(await this.membershipService.getClientMemberships(this.managed.id(), isActive));
    return this.membershipService.getMembershipClientsFormat(records, isActive);
  };

  ngOnEnter(): void {
    void this.checkGateway();
  }

  /** Linking at DebitSuccess can open the client's account there, and adds a schedule to it. */
  protected checkGatewayAgain(): void {
    if (this.gatewayStatus().paymentGatewaySettings) void this.checkGateway();
  }

  private async checkGateway(): Promise<void> {
    const id = this.managed.id();
    const status = await this.readGatewayStatus(id);
    if (status && id === this.managed.id()) this.gatewayStatus.set(status);
  }
}

export const ClientsMembershipsPageModule: Routes = [{ path: '', component: ClientsMembershipsPage }];
