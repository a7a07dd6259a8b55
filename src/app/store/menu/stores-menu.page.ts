import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';
import { HeaderComponent } from '#session/widgets/header.widget';
import { StoresMenuComponent } from './stores-menu.widget';

@Component({
  selector: 'app-stores-menu',
  imports: [Frame, HeaderComponent, StoresMenuComponent],
  template: `
    <app-frame title="Stores" [hasBack]="false">
      <app-header-component end />
      <app-stores-menu-component />
    </app-frame>
  `,
})
export class StoresMenuPage {}

export const StoresMenuPageModule: Routes = [{ path: '', component: StoresMenuPage }];
