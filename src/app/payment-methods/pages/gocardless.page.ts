/*
 * Routes to the shared client gateway widget with the GoCardless page description, which supplies
 * the tabs, the loading and the reading of transaction rows.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientGateway } from '../widgets/client-gateway.widget';
import { GOCARDLESS_PAGE } from './gateway-pages';

@Component({
  selector: 'app-clients-gocardless',
  imports: [ClientGateway],
  template: `<app-client-gateway [page]="page" />`,
})
export class ClientGocardlessPage {
  protected readonly page = GOCARDLESS_PAGE;
}

export const ClientGocardlessPageModule: Routes = [{ path: '', component: ClientGocardlessPage }];
