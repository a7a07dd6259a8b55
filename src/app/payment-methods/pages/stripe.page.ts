/*
 * Routes to the shared client gateway widget with the Stripe page description, which supplies the
 * tabs, the loading and the reading of transaction rows.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientGateway } from '../widgets/client-gateway.widget';
import { STRIPE_PAGE } from './gateway-pages';

@Component({
  selector: 'app-clients-stripe',
  imports: [ClientGateway],
  template: `<app-client-gateway [page]="page" />`,
})
export class ClientStripePage {
  protected readonly page = STRIPE_PAGE;
}

export const ClientStripePageModule: Routes = [{ path: '', component: ClientStripePage }];
