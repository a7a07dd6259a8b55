import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { injectManagedClient } from '#core/data/managed-client';
import { Refused } from '#core/models/api-reply';
import { dataOf } from '#core/state/loaded-state';
import { GatewayPage, overlaid } from '#payment-methods/data/gateway-page';
import { ClientGateway } from '#payment-methods/widgets/client-gateway.widget';
import { ClientsPaysmartIntegrationComponent } from './paysmart-integration.widget';

const PAYSMART_PAGE: GatewayPage = {
  gateway: PaymentGateway.PAYSMART,
  tabs: {
    settings: { key: 'client_paysmart_integration_tab', title: 'Integration' },
    payments: { key: 'client_paysmart_carpd_payments_tab', title: 'Card payments' },
  },
  load: async (service, id) => {
    const { success } = dataOf(await service.getClientPaysmart(id));
    // No record is not "no stored method": what was shown stays.
    if (!success) throw new Refused();
    return { ...success };
  },
  transactionOf: (row) => overlaid(row, 'id', 'category_id', 'status_tooltip'),
};

@Component({
  selector: 'app-clients-paysmart',
  imports: [ClientGateway, ClientsPaysmartIntegrationComponent],
  template: `
    <app-client-gateway #gateway [page]="page">
      @if (gateway.record(); as settings) {
        <app-clients-paysmart-integration-component [client]="managed.client()" [settings]="settings" />
      }
    </app-client-gateway>
  `,
})
export class ClientPaysmartPage {
  protected readonly managed = injectManagedClient();
  protected readonly page = PAYSMART_PAGE;
}

export const ClientPaysmartPageModule: Routes = [{ path: '', component: ClientPaysmartPage }];
