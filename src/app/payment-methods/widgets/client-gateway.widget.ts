import { Component, computed, inject, input, viewChild } from '@angular/core';
import { Trainer } from '#core/models/account/trainer';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Transaction } from '#core/models/payments/transaction';
import { injectManagedClient } from '#core/data/managed-client';
import { BusinessService } from '#core/rules/business.service';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { Loaded } from '#core/ui/lists/loaded';
import { ClientPaymentsService } from '#payments/data/client-payments.service';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { ClientsPastCardPaymentsComponent } from '#payments/widgets/past-card-payments.widget';
import { GatewayPage } from '../data/gateway-page';
import { injectOpenSchedule } from '../schedule/open-schedule';
import { mayStartSchedule } from '../schedule/schedule-rules';
import { ClientsRecurringCardPaymentsComponent } from './recurring-payments.widget';
import { StoredMethodPanel } from './stored-method-panel.widget';

/**
 * The managed client's page at one gateway: stored method, past payments, recurring payments. Its content stands under
 * the panel, once `record()` is loaded; what is marked `empty` stands in the panel's empty state.
 */
@Component({
  selector: 'app-client-gateway',
  imports: [
    ClientsPastCardPaymentsComponent,
    ClientsRecurringCardPaymentsComponent,
    Frame,
    Loaded,
    Pane,
    StoredMethodPanel,
    Tabbed,
  ],
  template: `
    @let client = managed.client();
    <app-frame
      title="Payment method"
      [hasHead]="false"
      [isScrolled]="false"
      [addLabel]="addLabel()"
      (add)="onFabClick()"
    >
      <app-tabbed isSecondLevel [tabs]="tabs()" [active]="active()" (activeChange)="slice().activeTab = $event">
        <ng-template [appPane]="page().tabs.settings.key">
          <app-loaded [slice]="slice().setting" [load]="load" [placeholders]="3">
            <ng-template>
              @if (record(); as settings) {
                <app-stored-method-panel
                  [gateway]="page().gateway"
                  [client]="client"
                  [settings]="settings"
                  (triggerAddPayment)="slice().activeTab = page().tabs.payments.key"
                  (triggerAddRecurring)="onAddRecurring()"
                >
                  <ng-content select="[empty]" ngProjectAs="[empty]" />
                </app-stored-method-panel>
                <ng-content />
              }
            </ng-template>
          </app-loaded>
        </ng-template>
        <ng-template [appPane]="page().tabs.payments.key">
          <app-clients-past-card-payments-component
            [client]="client"
            [localState]="slice().payments"
            [load]="getCardPayments"
            moreText="Loading more events..."
            [title]="page().paymentsTitle ?? ''"
          />
        </ng-template>
        <ng-template [appPane]="page().tabs.recurring?.key ?? ''">
          <app-clients-recurring-card-payments-component />
        </ng-template>
      </app-tabbed>
    </app-frame>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ClientGateway {
  readonly page = input.required<GatewayPage>();

  private readonly business = inject(BusinessService);
  private readonly clientPayments = inject(ClientPaymentsService);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly openSchedule = injectOpenSchedule();
  private readonly pastCardPayments = viewChild(ClientsPastCardPaymentsComponent);
  protected readonly managed = injectManagedClient();
  readonly slice = computed(() => this.managed.slices().paymentMethod);

  readonly record = computed(() => this.slice().setting.setting);

  /** Without a stored method there are only the settings. */
  protected readonly tabs = computed(() => {
    const { settings, payments, recurring } = this.page().tabs;
    return this.managed.client().force_clientpay_type
      ? [settings, payments, ...(recurring ? [recurring] : [])]
      : [settings];
  });
  protected readonly active = computed(
    () => this.tabs().find(({ key }) => key === this.slice().activeTab)?.key ?? this.page().tabs.settings.key,
  );
  protected readonly addLabel = computed(() => {
    const { gateway, tabs } = this.page();
    const mayPay = this.business.trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION);
    const mayAdd =
      gateway === PaymentGateway.STRIPE ? mayStartSchedule(this.record(), this.managed.client(), mayPay) : mayPay;
    if (!mayAdd || this.active() === tabs.settings.key) return '';
    if (this.active() === tabs.payments.key) return 'New payment';
    // The empty list has a button of its own.
    return this.slice().recurringPayments.isNoItem ? '' : 'New recurring payment';
  });

  protected readonly load = () => this.page().load(this.paymentGatewayService, this.managed.id());
  protected readonly getCardPayments: LoadPage<Transaction> = async ({ offset }) => {
    const client = this.managed.client();
    const rows = rowsOf(await this.clientPayments.getPastPayments(client.id, offset));
    return rows.map((row) => new Transaction({ ...this.page().transactionOf(row), client }));
  };

  protected onFabClick(): void {
    void (this.active() === this.page().tabs.payments.key
      ? this.pastCardPayments()?.onAddPayment()
      : this.onAddRecurring());
  }

  protected async onAddRecurring(): Promise<void> {
    const slice = this.slice();
    if (await this.openSchedule(this.managed.client())) slice.activeTab = this.page().tabs.recurring?.key ?? null;
  }
}
