import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { injectManagedClient } from '#core/data/managed-client';
import { rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { PackageService } from '#services/data/package.service';
import { PackageClientItemComponent } from '../widgets/package-card.widget';
import { injectHoldingsTab, LIST_TABS } from './holdings-tab';

@Component({
  selector: 'app-clients-packages',
  imports: [Frame, List, PackageClientItemComponent, Pane, Row, Tabbed],
  template: `
    <app-frame title="Packages" [hasHead]="false" [isScrolled]="false" [addLabel]="tab.addLabel()" (add)="tab.add()">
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
              [emptyText]="'No ' + list.key + ' packages found'"
              emptyImage="assets/img/packages_empty.svg"
            >
              <app-package-client-item
                *appRow="let held of lists()[list.key]"
                [package]="held"
                [list]="lists()[list.key]"
                [client]="managed.client()"
                [isActive]="list.key === 'active'"
              />
            </app-list>
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
})
export class ClientsPackagesPage {
  private readonly packageService = inject(PackageService);

  protected readonly TABS = LIST_TABS;
  protected readonly managed = injectManagedClient();
  protected readonly tab = injectHoldingsTab('package');
  protected readonly lists = computed(() => this.managed.slices().packages);

  protected readonly load = { active: () => this.read(true), history: () => this.read(false) };

  private async read(isActive: boolean) {
    const records = rowsOf(await this.packageService.getClientPackages(this.managed.id(), isActive));
    return this.packageService.getPackageClientsFormat(records, isActive);
  }
}

export const ClientsPackagesPageModule: Routes = [{ path: '', component: ClientsPackagesPage }];
