import { DestroyRef, inject } from '@angular/core';
import { purchaseDeed } from '#bookings/data/paypal-order';
import { injectBackToBooking, StoreTrip } from '#bookings/data/store-trip';
import { PaypalService } from '#bookings/widgets/paypal.service';
import { EventService } from '#calendar/data/event.service';
import { AlertService } from '#core/feedback/alert.service';
import { LoaderService } from '#core/feedback/loader.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isSet } from '#core/format/checks';
import { withoutTags } from '#core/format/plain-text';
import { injectPrice } from '#core/ui/display/price.pipe';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { StoreMembership } from '#core/models/services/store-item';
import { NavParamsService } from '#core/page/nav-params.service';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { BuyItem } from '#payment-methods/data/capture';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { buyBody } from '../data/buy-body';
import { BuyStep, buySteps } from '../data/buy-steps';
import { getBuyConfirmationMessage } from '../data/item-texts';
import { Purchase } from '../data/purchase';
import { STORE_KINDS } from '../data/store-kinds';
import { StoreService } from '../data/store.service';

/** The purchase, from "Buy" until the client leaves the store. Create it in the injection context of its page. */
export class BuyFlow {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly eventService = inject(EventService);
  private readonly forms = inject(PaymentFormsService);
  private readonly gateways = inject(PaymentGatewayService);
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  private readonly page = inject(DestroyRef);
  private readonly paypalService = inject(PaypalService);
  private readonly state = inject(StateService);
  private readonly storeService = inject(StoreService);
  private readonly toast = inject(ToastService);
  private readonly backToBooking = injectBackToBooking();
  private readonly price = injectPrice();
  private readonly run = injectRun();
  /** A tap can still land while the page leaves. */
  private isBought = false;
  /** The total that the client has seen, or said yes to. */
  private agreed = 0;
  /** The purchase goes on while they resolve with something. */
  private readonly steps: Readonly<Record<BuyStep, (purchase: Purchase) => Promise<unknown>>> = {
    confirmPrice: () => this.openBuyConfirmation(),
    checkPrice: () => this.checkPrice(),
    checkPaypalOrder: (purchase) => this.passesPaypalCheck(purchase),
    addMethod: (purchase) => this.openAddCard(purchase),
    checkDuplicate: (purchase) => this.passesDuplicateCheck(purchase),
    payByPaypal: (purchase) => this.onPaypalBuyHandle(purchase),
    payByPaysmart: (purchase) => this.onPaysmartBuyHandle(purchase),
    buy: (purchase) => this.onBuyHandle(purchase),
  };

  /** `current` is read after the store has reloaded, so that the question names the price of that moment. */
  constructor(
    private readonly current: () => Purchase,
    private readonly renewPrice: () => Promise<boolean>,
    private readonly trip: StoreTrip | undefined,
  ) {}

  async onBuy(isPaypalChosen: boolean): Promise<void> {
    this.agreed = this.current().total;
    if (this.isBought || !(await this.storeService.refreshSettings()) || this.page.destroyed) return;
    const isDebitsuccess = this.business.isIncludeDebitSuccess();
    const { storeSettings: setting } = this.storeService;
    for (const step of buySteps(this.current(), { setting, isDebitsuccess, isPaypalChosen })) {
      if (!(await this.steps[step](this.current()))) return;
    }
  }

  /**
   * DebitSuccess's form buys a membership together with the new method, but takes neither a discount nor "Pay now".
   * With one of those the form only adds the method, and the buy request follows.
   */
  private async openAddCard(purchase: Purchase): Promise<boolean> {
    const buyItem = this.buyItemOf(purchase);
    const isPlainMembership = purchase.type === 'membership' && !purchase.code && !purchase.isPayNow;
    if (isPlainMembership && this.business.isIncludeDebitSuccess()) {
      const answer = await this.run.load(() => this.gateways.getClientPaymethods());
      if (!answer) return false;
      const record = answer.paymethod_data ?? {};
      if (record.gateway_name === PaymentGateway.DEBITSUCCESS && this.gateways.isNoClientCard(record)) {
        if (await this.forms.openClientPaymentGateway(this.state.globalState.user, record, buyItem))
          this.complete(purchase);
        return false;
      }
    }
    // Filling in the form takes a while.
    return (await this.forms.openClientPay({ ...buyItem, startDate: undefined })) && this.renewPrice();
  }

  private async passesPaypalCheck({ type, item: { id } }: Purchase): Promise<boolean> {
    if (type === 'membership') return true;
    return this.paypalService.mayPay(type === 'product' ? { type, product_id: id } : { type, package_id: id });
  }

  private async passesDuplicateCheck({ type, item }: Purchase): Promise<boolean> {
    const answer = await this.run.lookUp(() => this.storeService.checkDuplicateItem(type, item.id));
    if (!isSet(answer?.has_duplicate)) return !!answer;
    const held = html`It looks like you already have this ${type} assigned: "${item.name}"`;
    return !!(await this.alert.confirm({ message: html`${held}<br />Are you sure you wish to purchase another one?` }));
  }

  private async openBuyConfirmation(): Promise<boolean> {
    const purchase = this.current();
    const message = getBuyConfirmationMessage(purchase, this.price);
    if (!(await this.alert.confirm({ header: 'Payment confirmation', message }))) return false;
    this.agreed = purchase.total;
    // The phone may have been away meanwhile, and the store has loaded again behind the question.
    return this.checkPrice();
  }

  private async checkPrice(): Promise<boolean> {
    return this.current().total === this.agreed || this.openBuyConfirmation();
  }

  private buyItemOf({ type, item, total, startDate, code }: Purchase): BuyItem {
    return {
      id: item.id,
      deed: purchaseDeed(type, item.id),
      name: item.name,
      ...(item instanceof StoreMembership && {
        term_count: item.term_count,
        unlimited_membership: item.unlimited_membership,
        payment_period: item.payment_period,
      }),
      total,
      startDate,
      discountId: code?.discount_id,
      renew: async () =>
        (await this.renewPrice()) && (await this.checkPrice()) ? this.buyItemOf(this.current()) : undefined,
    };
  }

  private async onBuyHandle(purchase: Purchase): Promise<void> {
    await this.run({
      once: purchaseDeed(purchase.type, purchase.item.id),
      send: () => this.storeService.buyItem(buyBody(purchase)),
      expect: 'success',
      done: null,
      refused: (error, answer) => withoutTags(answer?.error_message) || error || `Unable to buy ${purchase.type}`,
      then: () => this.complete(purchase),
    });
  }

  private async onPaysmartBuyHandle(purchase: Purchase): Promise<void> {
    if (await this.forms.openClientPay(this.buyItemOf(purchase), true)) this.complete(purchase);
  }

  private async onPaypalBuyHandle(purchase: Purchase): Promise<void> {
    const { type, item, code, promoCode } = purchase;
    const discount = { discount_id: code?.discount_id, discount_code: promoCode };
    const outcome = await (type === 'product'
      ? this.paypalService.productPayment({ product_id: item.id, ...discount })
      : this.paypalService.packagePayment({ package_id: item.id, ...discount }));
    // A payment that was not confirmed in time may still deliver.
    if (outcome?.status !== 'canceled') this.state.changed('holdings', 'money');
    if (outcome?.status === 'failed') this.toast.danger(`Unable to buy ${type}`);
    if (outcome?.status === 'canceled') this.toast.danger('Payment is canceled');
    if (outcome?.status !== 'success') return;
    // The purchase stands, whatever becomes of this read.
    await this.loader.hold(() => this.eventService.getDashboardStore().catch(() => undefined));
    this.complete(purchase);
  }

  private complete({ type }: Purchase): void {
    this.isBought = true;
    this.toast.info(`${STORE_KINDS[type].title} has been bought successfully`);
    this.state.changed('holdings', 'money');
    this.state.storeState.markStale();
    if (this.page.destroyed) return;
    if (this.trip) void this.backToBooking(this.trip.bookingType);
    else void this.navParams.open('/client-finances-my-purchases', { type }, { replaceUrl: true });
  }
}
