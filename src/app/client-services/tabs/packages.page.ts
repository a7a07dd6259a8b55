import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/page/managed-client';
import { rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { PackageService } from '#services/data/package.service';
import { PackageClientItemComponent } from '../widgets/package-card.widget';
import { chosenList, injectHoldingsTab, LIST_TABS } from './holdings-tab';

@Component({
  selector: 'app-clients-packages',
  imports: [Frame, List, PackageClientItemComponent, Row, TabStrip],
  template: `
    <app-frame title="Packages" [hasHead]="false" [addLabel]="tab.addLabel()" (add)="tab.add()">
      <app-tab-strip
        isSecondLevel
        [tabs]="PACKAGE_TABS"
        [active]="chosen.mode()"
        (activeChange)="chosen.choose($event)"
      />
      <app-list
        [load]="load"
        [placeholders]="1"
        [emptyText]="chosen.isActive() ? 'No active packages found' : 'No history packages found'"
        emptyImage="assets/img/packages_empty.svg"
      >
        <app-package-client-item
          *appRow="let held of chosen.list()"
          [package]="held"
          [list]="chosen.list()"
          [client]="managed.client()"
          [isActive]="chosen.isActive()"
        />
      </app-list>
    </app-frame>
  `,
})
export class ClientsPackagesPage {
  private readonly packageService = inject(PackageService);

  protected readonly PACKAGE_TABS = LIST_TABS;
  protected readonly managed = injectManagedClient();
  protected readonly tab = injectHoldingsTab('package');
  protected readonly chosen = chosenList(() => this.managed.slices().packages);

  protected readonly load = async () => {
    const isActive = this.chosen.isActive();
    const records = rowsOf(await this.packageService.getClientPackages(this.managed.id(), isActive));
    return this.packageService.getPackageClientsFormat(records, isActive);
  };
}

export const ClientsPackagesPageModule: Routes = [{ path: '', component: ClientsPackagesPage }];
