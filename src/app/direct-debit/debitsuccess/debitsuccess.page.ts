/*
 * Shows a client's DebitSuccess record, with its sub-accounts, inside the gateway view that
 * payment methods share. The `page` object tells that view which tabs to show and how to load the
 * record, and the template takes the loaded record back from it. The sub-accounts live in a slice
 * of their own, so they can arrive later or fail alone, with their failure shown under the record.
 * A refresh asked for by the inner component marks the record as stale.
 */
import { Component, computed } from '@angular/core';
import { Routes } from '@angular/router';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { injectManagedClient } from '#core/data/managed-client';
import { dataOf } from '#core/state/loaded-state';
import { GatewayPage, overlaid } from '#payment-methods/data/gateway-page';
import { ClientGateway } from '#payment-methods/widgets/client-gateway.widget';
import { ClientsDebitsuccessIntegrationComponent } from '../widgets/debitsuccess-integration.widget';

@Component({
  selector: 'app-clients-debitsuccess',
  imports: [ClientGateway, ClientsDebitsuccessIntegrationComponent],
  template: `
    <app-client-gateway #gateway [page]="page">
      @if (gateway.record(); as settings) {
        <app-clients-debitsuccess-integration-component
          [client]="managed.client()"
          [settings]="settings"
          [subAccounts]="subAccounts().setting"
          (triggerRefresh)="gateway.slice().setting.markStale()"
        />
        @if (subAccounts().failure; as failure) {
          <p class="notify notify-danger">Sub-accounts: {{ failure }}</p>
        }
      }
    </app-client-gateway>
  `,
})
export class ClientDebitsuccessPage {
  protected readonly managed = injectManagedClient();
  protected readonly subAccounts = computed(() => this.managed.slices().paymentMethod.subAccounts);

  protected readonly page: GatewayPage = {
    gateway: PaymentGateway.DEBITSUCCESS,
    tabs: {
      settings: { key: 'client_debitsuccess_integration_tab', title: 'Settings' },
      payments: { key: 'client_debitsuccess_carpd_payments_tab', title: 'Card payments' },
    },
    load: async (service, id) => {
      // They load with the record, which does not wait for them.
      void this.subAccounts().load(async () => {
        const rows = dataOf(await service.getClientDebitsuccessSubAccounts(id));
        // A reply that is not a list counts as no sub-accounts.
        return rows instanceof Array ? rows : [];
      });
      // Spreading a missing `success` gives an empty object, so the template still has a record to
      // show.
      return { ...dataOf(await service.getClientDebitsuccess(id)).success };
    },
    transactionOf: (row) => overlaid(row, 'id', 'status', 'status_tooltip', 'notes', 'category_id'),
  };
}

export const ClientDebitsuccessPageModule: Routes = [{ path: '', component: ClientDebitsuccessPage }];
