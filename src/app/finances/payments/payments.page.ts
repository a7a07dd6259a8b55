import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Trainer } from '#core/models/account/trainer';
import { Payment } from '#core/models/payments/payment';
import { orEmpty } from '#core/models/api-reply';
import { BusinessService } from '#core/rules/business.service';
import { listState, LoadPage } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { injectCurrency } from '#payments/data/currency';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { paymentListChanges } from '#payments/data/payment-menu-rules';
import { PaymentService } from '#payments/data/payment.service';
import { AddPaymentModalComponent } from '#payments/widgets/add-payment.dialog';
import { injectPaymentMenu } from '#payments/widgets/payment-menu';
import { NO_TRANSACTIONS_IMAGE } from '#payments/widgets/transaction-list.widget';
import { injectOwnClients } from '../data/own-clients';
import { PaymentCard } from './payment-card.widget';
import { filterFields, NO_FILTER } from './payment-filter';
import { PaymentFilterModalComponent } from './payment-filter.dialog';

@Component({
  selector: 'app-payments',
  imports: [Frame, IonButton, IonIcon, List, PaymentCard, Row],
  template: `
    <app-frame title="Payments" home="/tabs/finances" [addLabel]="mayAdd ? 'New payment' : ''" (add)="onAdd()">
      <ion-button end aria-label="Filter" (click)="onFilter()">
        <ion-icon slot="icon-only" name="funnel-outline" aria-hidden="true" />
        @if (filterCount(); as count) {
          <span class="count">{{ count }}</span>
        }
      </ion-button>
      <app-list
        [load]="load"
        [query]="params()"
        emptyText="No payments to display"
        [emptyImage]="EMPTY_IMAGE"
        moreText="Loading more..."
      >
        <app-payment-card *appRow="let payment of payments" [payment]="payment" (open)="openOptions(payment)" />
      </app-list>
    </app-frame>
  `,
})
export class PaymentsPage {
  private readonly dialogs = inject(DialogService);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly paymentService = inject(PaymentService);
  private readonly currency = injectCurrency();
  private readonly openPaymentMenu = injectPaymentMenu();
  private readonly ownClients = injectOwnClients();
  private readonly run = injectRun();

  protected readonly EMPTY_IMAGE = NO_TRANSACTIONS_IMAGE;
  protected readonly mayAdd = inject(BusinessService).trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION);
  protected readonly payments = listState<Payment>({ endsOnEmptyPage: true, follows: ['money'] });
  /** What the filter dialog last held, applied or not. */
  private readonly dataFilter = signal(NO_FILTER);
  protected readonly params = signal(filterFields(undefined));
  protected readonly filterCount = computed(() => Object.values(this.params()).filter(Boolean).length);

  protected readonly load: LoadPage<Payment> = async ({ offset, size }) => {
    const params = this.params();
    const ids = await this.ownClients.among(params.filter_client_ids);
    // The server reads an empty list as "all clients".
    if (ids?.length === 0) return [];
    const filter_client_ids = params.filter_client_ids ? ids : ids?.map(Number);
    return this.paymentService.getPayments({ offset, limit: size, ...params, filter_client_ids });
  };

  protected async onFilter(): Promise<void> {
    const result = await this.dialogs.open(PaymentFilterModalComponent, { dataFilter: this.dataFilter() });
    if (!result) return;
    this.dataFilter.set(result.filter);
    if (result.role) this.params.set(filterFields(result.role === 'save' ? result.filter : undefined));
  }

  protected async onAdd(): Promise<void> {
    await this.dialogs.open(AddPaymentModalComponent, {
      payment: Payment.startFor(),
      onlyPayment: true,
      allowSelectClient: true,
    });
  }

  protected async openOptions(payment: Payment): Promise<void> {
    // Staff who may not read the gateway settings still get their menu.
    const gateways = await this.run.load(async () => orEmpty(await this.paymentGatewayService.getSetting()));
    if (!gateways) return;
    const title = `${payment.client?.full_name ?? 'Payment'} | ${this.currency.price(payment.amount)}`;
    await this.openPaymentMenu({ title, payment, changes: paymentListChanges(payment, gateways) });
  }
}

export const PaymentsModule: Routes = [{ path: '', component: PaymentsPage }];
