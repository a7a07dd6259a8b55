import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { injectHandOver } from '#core/page/hand-over';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { MembershipService } from '#services/data/membership.service';
import { MembershipClientItemComponent } from '../widgets/membership-card.widget';
import { injectHolders, injectWithClients } from './holders';

/** The clients who hold a membership template. */
@Component({
  selector: 'app-services-membership-actives',
  imports: [Frame, List, MembershipClientItemComponent, Row],
  template: `
    <app-frame title="Active clients for {{ membership.name }}" home="/services-membership-list">
      <app-list
        [load]="holders.load"
        [placeholders]="1"
        emptyText="No active memberships found"
        emptyImage="assets/img/memberships_empty.svg"
      >
        <app-membership-client-item
          *appRow="let held of holders.activeClients"
          isActive
          isViewActiveClient
          [membership]="held"
          [list]="holders.activeClients"
          [client]="held.client"
        />
      </app-list>
    </app-frame>
  `,
})
export class ServicesMembershipActivesPage {
  private readonly membershipService = inject(MembershipService);
  private readonly withClients = injectWithClients();

  protected readonly membership = injectHandOver('/services-membership-actives').membership;
  protected readonly holders = injectHolders('membership', this.membership.id, (records) =>
    this.withClients(this.membershipService.getMembershipClientsFormat(records, true, true)),
  );
}

export const ServicesMembershipActivesClientPageModule: Routes = [
  { path: '', component: ServicesMembershipActivesPage },
];
