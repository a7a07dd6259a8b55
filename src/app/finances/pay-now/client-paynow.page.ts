import { Component, computed, DestroyRef, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { deedOf } from '#bookings/data/paypal-order';
import { PaypalService } from '#bookings/widgets/paypal.service';
import { ClientAreaService } from '#core/data/client-area.service';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { ToastService } from '#core/feedback/toast.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { ClientPaymentMethod } from '#core/models/payments/client-payment-method';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { itemState } from '#core/state/item-state';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Tiles } from '#core/ui/display/tiles';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { ClientPaymentsService, PaymentOnline } from '#payments/data/client-payments.service';
import { injectRun } from '#core/feedback/run';
import { UserService } from '#session/data/user.service';
import { injectBackToMenu } from '../data/back-to-menu';
import { injectChoosePayMethod } from '../widgets/pay-method.dialog';
import { Keypad } from './keypad.widget';
import { entryProblem, wayToPay } from './pay-now-rules';

const ONLY_WITH_PURCHASE =
  'You can only make a payment when you are purchasing an item. You can do this through the Store or when booking into a Class.';

/** A client pays an amount of their own choice. */
@Component({
  selector: 'app-client-paynow-page',
  imports: [Card, Field, Frame, Keypad, Loaded, PlainPipe, RichHtml, TextDirective, Tiles],
  template: `
    <app-frame title="Make Payment" [back]="onBack" [action]="action()" [slice]="slice" (confirm)="onPay()">
      <app-loaded [slice]="slice" [load]="load">
        <ng-template>
          @let online = slice.setting.online;
          @if (plan().way === 'none') {
            <div class="notify" [appRichHtml]="online.allow_clientpay_payments_text || ONLY_WITH_PURCHASE"></div>
          } @else {
            <app-tiles [figures]="figures()" />
            <app-card>
              <div class="amount">
                <span class="label">Payment amount</span>
                <output aria-label="Payment amount">{{ online.currsign | plain }}{{ paymentData.amount }}</output>
                <span class="text-small text-soft">{{ online.currency }}</span>
              </div>
              <app-field label="Payment notes" [isRequired]="slice.setting.isRequiredNotes">
                <textarea rows="3" maxlength="500" [(text)]="paymentData.notes"></textarea>
              </app-field>
            </app-card>
            <app-keypad [(amount)]="paymentData.amount" />
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
  styles: `
    .amount {
      display: grid;
      padding: var(--space-3) var(--gutter) 0;
      text-align: center;
    }

    output {
      font-size: 2rem;
      font-weight: 700;
      overflow-wrap: anywhere;
    }
  `,
})
export class ClientPaynowPage extends RouteEnterPage {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly clientPayments = inject(ClientPaymentsService);
  private readonly forms = inject(PaymentFormsService);
  private readonly lifetime = inject(DestroyRef);
  private readonly paypalService = inject(PaypalService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly choosePayMethod = injectChoosePayMethod();
  private readonly price = injectPrice();
  private readonly run = injectRun();
  protected readonly onBack = injectBackToMenu();

  protected readonly ONLY_WITH_PURCHASE = ONLY_WITH_PURCHASE;
  protected readonly paymentData = live({ amount: '0', notes: '' });
  protected readonly slice = itemState({
    follows: ['money', 'method'],
    timeRefresh: 0,
    setting: { online: new PaymentOnline(), methods: new ClientPaymentMethod(), isRequiredNotes: false },
  });
  protected readonly plan = computed(() =>
    wayToPay(this.slice.setting.online, this.slice.setting.methods, {
      isPaysmart: this.business.isIncludePaysmart(),
      isOnceOffByPaypal: !!this.state.globalState.clientSettings.clientpay_onceoff_allowed,
      isAchAllowed: this.business.isAllowAchPayment(),
      anyMethod: this.business.getMethodTypeByUser(),
    }),
  );
  protected readonly action = computed(
    () => ({ none: undefined, paypal: 'Pay with Paypal', choice: 'Pay', gateway: 'Pay' })[this.plan().way],
  );
  protected readonly figures = computed(() => [
    { label: 'Amount due', value: this.price(this.slice.setting.online.amountdue) },
    { label: 'In credit', value: this.price(this.slice.setting.online.amountcredit) },
  ]);

  protected readonly load = async () => {
    const [onlineReply, methods, isRequiredNotes] = await Promise.all([
      this.clientPayments.getPaymentOnline(),
      this.clientPayments.getPaymentMethods(),
      this.clientAreaService.areNotesMandatory(),
      this.userService.refreshClientSettings(),
    ]);
    const online = dataOf(onlineReply, new PaymentOnline());
    const none = new ClientPaymentMethod();
    // A business without a gateway may refuse to name stored methods, and PayPal needs none.
    return { online, methods: online.allow_clientpay_payments ? dataOf(methods, none) : none, isRequiredNotes };
  };

  ngOnEnter(): void {
    this.paymentData.amount = '0';
  }

  protected readonly onPay = oneAtATime(async () => {
    const { amount, notes } = this.paymentData;
    const problem = entryProblem(amount, notes, this.slice.setting.isRequiredNotes);
    if (problem) return void this.toast.danger(problem);
    await this.pay(amount, notes);
  });

  private async pay(amount: string, notes: string): Promise<void> {
    const { way, method, payWithCreditCard } = this.plan();
    const choice = way === 'choice' ? await this.choosePayMethod(method) : { isPaypal: way === 'paypal' };
    if (!choice) return;
    if (choice.isPaypal) return this.onPayWithPaypal(amount);
    if (!(await this.paypalService.mayPay({ type: 'paynow', amount }))) return;
    if (payWithCreditCard || (await this.onSetupPaymentMethod())) await this.saveClientPayment(amount, notes);
  }

  private async onSetupPaymentMethod(): Promise<boolean> {
    const { payment_gateway, disallow_register_payment_info_without_purchases } = this.state.globalState.user;
    if (!payment_gateway || disallow_register_payment_info_without_purchases) {
      await this.alert.info('You can enter payment details only for purchases in online store.', 'Add payment method');
      return false;
    }
    return this.forms.openClientPay();
  }

  private async saveClientPayment(amount: string, notes: string): Promise<void> {
    const sum = html`You are about to process a payment of ${this.slice.setting.online.currsign}${amount}.`;
    const question = "This payment will be processed as soon as you click 'Yes'. Are you sure you want to proceed?";
    await this.run({
      once: deedOf({ type: 'paynow', amount }),
      ask: { header: 'Payment confirmation', message: html`${sum}<br />${question}` },
      send: () => this.clientPayments.saveClientPayment({ amount, notes: notes || undefined }),
      expect: 'success',
      done: null,
      refused: (error) => error || 'Payment failed',
      changes: ['money'],
      then: () => this.complete(),
    });
  }

  private async onPayWithPaypal(amount: string): Promise<void> {
    const outcome = await this.paypalService.paynowPayment({ amount });
    this.state.changed('money');
    if (outcome?.status === 'success') return this.complete();
    if (outcome) this.toast.danger(`Payment ${outcome.status}`);
  }

  private complete(): void {
    this.paymentData.amount = '0';
    this.toast.info('Payment processed successfully');
    if (!this.lifetime.destroyed) void this.onBack();
  }
}

export const ClientPaynowPageModule: Routes = [{ path: '', component: ClientPaynowPage }];
