import { Component, computed, inject, linkedSignal } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/data/managed-client';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { MembershipService } from '#services/data/membership.service';
import { ClientGatewayStatus, injectReadGatewayStatus } from '../data/client-gateway-status';
import { MembershipClientItemComponent } from '../widgets/membership-card.widget';
import { injectHoldingsTab, LIST_TABS } from './holdings-tab';

@Component({
  selector: 'app-clients-memberships',
  imports: [Frame, List, MembershipClientItemComponent, Pane, Row, Tabbed],
  template: `
    <app-frame title="Memberships" [hasHead]="false" [isScrolled]="false" [addLabel]="tab.addLabel()" (add)="tab.add()">
      <app-tabbed
        isSecondLevel
        [tabs]="TABS"
        [active]="lists().activeTab ?? 'active'"
        (activeChange)="lists().activeTab = $event"
      >
        @for (list of TABS; track list.key) {
          <ng-template [appPane]="list.key">
            <app-list
              [load]="load[list.key]"
              [placeholders]="1"
              [emptyText]="'No ' + list.key + ' memberships found'"
              emptyImage="assets/img/memberships_empty.svg"
            >
              <app-membership-client-item
                *appRow="let held of lists()[list.key]"
                isClientManagement
                [membership]="held"
                [list]="lists()[list.key]"
                [client]="managed.client()"
                [isActive]="list.key === 'active'"
                [gatewayStatus]="gatewayStatus()"
                (refresh)="checkGatewayAgain()"
              />
            </app-list>
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
})
export class ClientsMembershipsPage extends RouteEnterPage {
  private readonly membershipService = inject(MembershipService);
  private readonly readGatewayStatus = injectReadGatewayStatus();

  protected readonly TABS = LIST_TABS;
  protected readonly managed = injectManagedClient();
  protected readonly tab = injectHoldingsTab('membership');
  protected readonly lists = computed(() => this.managed.slices().memberships);
  protected readonly gatewayStatus = linkedSignal<string, ClientGatewayStatus>({
    source: this.managed.id,
    computation: () => ({}),
  });

  protected readonly load = { active: () => this.read(true), history: () => this.read(false) };

  private async read(isActive: boolean) {
    const records = rowsOf(await this.membershipService.getClientMemberships(this.managed.id(), isActive));
    return this.membershipService.getMembershipClientsFormat(records, isActive);
  }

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
