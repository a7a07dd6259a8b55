import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { Client } from '#core/models/clients/client';
import { GatewayRecord } from '#core/models/payments/gateway-records';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { BusinessService } from '#core/rules/business.service';
import { itemState } from '#core/state/item-state';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { ClientsDebitsuccessIntegrationComponent } from '#direct-debit/widgets/debitsuccess-integration.widget';
import { RecurringPaymentsService } from '#payment-methods/data/recurring-payments.service';
import { StoredMethodPanel } from '#payment-methods/widgets/stored-method-panel.widget';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { isPresent } from '#payments/data/stored-method';
import { injectBackToMenu } from '../data/back-to-menu';
import { RecurringPaymentListComponent } from './recurring-payment-list.widget';

/** The signed-in client's schedules. DebitSuccess keeps its own, so its account takes the place of the list. */
@Component({
  selector: 'app-recurring-payments-page',
  imports: [ClientsDebitsuccessIntegrationComponent, Frame, Loaded, RecurringPaymentListComponent, StoredMethodPanel],
  template: `
    <app-frame title="Recurring Payments" [back]="onBack">
      @if (isDebitsuccess || isPaysmart) {
        <app-loaded [slice]="account" [load]="loadAccount" [placeholders]="3">
          <ng-template>
            @if (hasPanel()) {
              <app-stored-method-panel
                isClientRecurring
                [gateway]="provider"
                [client]="client()"
                [settings]="account.setting"
              />
            }
            @if (isDebitsuccess) {
              <app-clients-debitsuccess-integration-component
                isClientRecurring
                [client]="client()"
                [settings]="account.setting"
                (triggerRefresh)="account.markStale()"
              />
            }
          </ng-template>
        </app-loaded>
      }
      @if (!isDebitsuccess) {
        <app-recurring-payment-list [dataloader]="loadRows" [client]="client()" />
      }
    </app-frame>
  `,
})
export class RecurringPaymentsPage {
  private readonly business = inject(BusinessService);
  private readonly gateways = inject(PaymentGatewayService);
  private readonly recurringPayments = inject(RecurringPaymentsService);
  private readonly state = inject(StateService);
  protected readonly onBack = injectBackToMenu();

  protected readonly isDebitsuccess = this.business.isIncludeDebitSuccess();
  protected readonly isPaysmart = this.business.isIncludePaysmart();
  protected readonly provider = this.isDebitsuccess ? PaymentGateway.DEBITSUCCESS : PaymentGateway.PAYSMART;
  protected readonly account = itemState<GatewayRecord>({ follows: ['method'] });
  /** Paysmart's panel shows only with a stored method: the list below it has an empty state of its own. */
  protected readonly hasPanel = computed(() => this.isDebitsuccess || isPresent(this.account.setting.clientpay_data));
  protected readonly client = computed(() => {
    const { id, email, first, last } = this.state.globalState.user;
    return new Client({ id, email, first, last });
  });

  protected readonly loadRows: LoadPage<RecurringPaymentRow> = async ({ offset }) =>
    rowsOf(await this.recurringPayments.getRecurringPayments(undefined, offset));
  protected readonly loadAccount = async (): Promise<GatewayRecord> => {
    const { id } = this.client();
    // The record comes alone, or as the answer's `success`.
    const answer: GatewayRecord & { readonly success?: GatewayRecord } = this.isDebitsuccess
      ? dataOf(await this.gateways.getClientDebitsuccess(id))
      : dataOf(await this.gateways.getClientPaysmart(id));
    return { ...(answer.success ?? answer) };
  };
}

export const RecurringPaymentsPageModule: Routes = [{ path: '', component: RecurringPaymentsPage }];
