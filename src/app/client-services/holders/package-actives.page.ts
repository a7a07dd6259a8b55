import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { injectHandOver } from '#core/page/hand-over';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { PackageService } from '#services/data/package.service';
import { PackageClientItemComponent } from '../widgets/package-card.widget';
import { injectHolders, injectWithClients } from './holders';

/** The clients who hold a package template. */
@Component({
  selector: 'app-services-package-actives',
  imports: [Frame, List, PackageClientItemComponent, Row],
  template: `
    <app-frame title="Active clients for {{ package.name }}" home="/services-package-list">
      <app-list
        [load]="holders.load"
        [placeholders]="1"
        emptyText="No active packages found"
        emptyImage="assets/img/packages_empty.svg"
      >
        <app-package-client-item
          *appRow="let held of holders.activeClients"
          isActive
          isViewActiveClient
          [package]="held"
          [list]="holders.activeClients"
          [client]="held.client"
        />
      </app-list>
    </app-frame>
  `,
})
export class ServicesPackageActivesPage {
  private readonly packageService = inject(PackageService);
  private readonly withClients = injectWithClients();

  protected readonly package = injectHandOver('/services-package-actives').package;
  protected readonly holders = injectHolders('package', this.package.id, (records) =>
    this.withClients(this.packageService.getPackageClientsFormat(records, true, true, this.package.name)),
  );
}

export const ServicesPackageActivesClientPageModule: Routes = [{ path: '', component: ServicesPackageActivesPage }];
