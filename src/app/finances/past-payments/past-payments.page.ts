import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientService } from '#core/data/client.service';
import { injectRun } from '#core/feedback/run';
import { fullName } from '#core/format/words';
import { Client } from '#core/models/clients/client';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Transaction } from '#core/models/payments/transaction';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { listState, LoadPage, rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { ClientPaymentsService } from '#payments/data/client-payments.service';
import { transactionKey } from '#payments/data/transaction-display';
import { TransactionService } from '#payments/data/transaction.service';
import { ClientsPastCardPaymentsComponent } from '#payments/widgets/past-card-payments.widget';
import { TransactionListComponent } from '#payments/widgets/transaction-list.widget';
import { UserService } from '#session/data/user.service';
import { injectBackToMenu } from '../data/back-to-menu';
import { StatementSummary } from '../statement/statement-summary.widget';
import { AvatarComponent } from './avatar.widget';
import { gatewayTransaction } from './gateway-payment';

const OTHER_MODE = 'other_payments';
const GATEWAY_MODE = 'gateway_payments';

/** The signed-in client's statement, and what they paid through the gateway. */
@Component({
  selector: 'app-past-payments-page',
  imports: [
    AvatarComponent,
    ClientsPastCardPaymentsComponent,
    Frame,
    Pane,
    StatementSummary,
    Tabbed,
    TransactionListComponent,
  ],
  template: `
    <app-frame title="Transactions" [back]="onBack" [isScrolled]="false">
      <app-tabbed [tabs]="tabs()" [active]="activatedTab()" (activeChange)="onTabChange($event)">
        <ng-template appPane="other_payments">
          <app-statement-summary
            [summary]="summary.isInit ? summary.setting : undefined"
            [failure]="summary.failure"
            (again)="loadSummary()"
            [isOnlyTotal]="isOnlyTotal()"
          >
            <app-avatar-component [size]="44" />
          </app-statement-summary>
          <app-transaction-list viewOnly [rows]="transactions" [dataloader]="loadTransactions" />
        </ng-template>
        <ng-template appPane="gateway_payments">
          <app-clients-past-card-payments-component
            isViewOnly
            moreText="Loading more payments..."
            [localState]="gatewayState"
            [load]="getCardPayments"
            [title]="gateway()"
          />
        </ng-template>
      </app-tabbed>
    </app-frame>
  `,
})
export class PastPaymentsPage extends RouteEnterPage {
  private readonly clientPayments = inject(ClientPaymentsService);
  private readonly clientService = inject(ClientService);
  private readonly state = inject(StateService);
  private readonly transactionService = inject(TransactionService);
  private readonly userService = inject(UserService);
  private readonly run = injectRun();
  protected readonly onBack = injectBackToMenu();

  protected readonly summary = this.state.clientsState.management.summary;
  protected readonly transactions = listState<Transaction>({
    learnsPageSize: true,
    timeRefresh: 0,
    keyOf: transactionKey,
  });
  protected readonly gatewayState = listState<Transaction>({ timeRefresh: 0 });
  protected readonly activatedTab = signal(OTHER_MODE);
  /** Where the business has two gateways: the one that holds the client's method. */
  private readonly ownGateway = signal('');
  private readonly user = computed(() => this.state.globalState.user);
  protected readonly gateway = computed(
    () => this.ownGateway() || this.clientService.getClientPaymentGatway(this.user().payment_gateway ?? '').name,
  );
  protected readonly tabs = computed(() => [
    { key: OTHER_MODE, title: 'Transactions' },
    ...(this.user().payment_gateway ? [{ key: GATEWAY_MODE, title: this.gateway() }] : []),
  ]);
  /** Until the settings are there, nobody knows whether the business hides its totals. */
  protected readonly isOnlyTotal = computed(() => this.state.globalState.clientSettings.hide_charges_payments ?? true);

  protected readonly loadTransactions: LoadPage<Transaction> = async ({ page }) => {
    const { transactions } = await this.transactionService.getClientTransactions({ page });
    void this.loadSummary();
    return transactions;
  };
  protected readonly loadSummary = () =>
    this.summary.load(async () =>
      dataOf(await this.clientService.getSummary((await this.userService.getUserLogined()).id)),
    );
  protected readonly getCardPayments: LoadPage<Transaction> = async ({ offset }) => {
    const client = Object.assign(new Client(this.user()), { full_name: fullName(this.user()) });
    return rowsOf(await this.clientPayments.getPastPayments(client.id, offset)).map((row) =>
      gatewayTransaction(row, client),
    );
  };

  ngOnEnter(): void {
    this.activatedTab.set(OTHER_MODE);
    void this.userService.getClientSettings();
    if (this.user().payment_gateway === PaymentGateway.STRIPE_GOCARDLESS) void this.findOwnGateway();
  }

  protected onTabChange(key: string): void {
    this.activatedTab.set(key);
    const rows = key === GATEWAY_MODE ? this.gatewayState : this.transactions;
    if (!rows.isLoading) rows.expire();
  }

  private async findOwnGateway(): Promise<void> {
    const methods = await this.run.load(() => this.clientPayments.getPaymentMethods());
    if (methods) this.ownGateway.set(methods.card_data ? 'Stripe' : methods.bank_account_data ? 'Gocardless' : '');
  }
}

export const PastPaymentsPageModule: Routes = [{ path: '', component: PastPaymentsPage }];
