/*
 * Routes to the shared client gateway widget with the Ezidebit page description, which supplies
 * the tabs, the loading and the reading of transaction rows.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientGateway } from '../widgets/client-gateway.widget';
import { EZIDEBIT_PAGE } from './gateway-pages';

@Component({
  selector: 'app-clients-ezidebit',
  imports: [ClientGateway],
  template: `<app-client-gateway [page]="page" />`,
})
export class ClientEzidebitPage {
  protected readonly page = EZIDEBIT_PAGE;
}

export const ClientEzidebitPageModule: Routes = [{ path: '', component: ClientEzidebitPage }];
