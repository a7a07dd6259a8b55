import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById } from '#core/base/records-by-id';
import { html } from '#core/format/markup';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isSet } from '#core/format/checks';
import { isPast, parseDate } from '#core/format/dates';
import { withoutTags } from '#core/format/plain-text';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { ClockService } from '#core/data/clock.service';
import { StoreChoices, StoreMembership } from '#core/models/services/store-item';
import { toDecimal } from '#core/models/value-parsers';
import { injectHandOver } from '#core/page/hand-over';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { Badge } from '#core/ui/display/badge';
import { Facts } from '#core/ui/display/facts';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { NamePipe } from '#core/ui/display/name.pipe';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { TcControlComponent } from '#core/ui/form/tc-control';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { keepFresh } from '#core/page/keep-fresh';
import { injectChoosePayMethod } from '#finances/widgets/pay-method.dialog';
import { ClientPaymentsService } from '#payments/data/client-payments.service';
import { injectCurrency } from '#payments/data/currency';
import { UserService } from '#session/data/user.service';
import { creditsOf, durationOf, minimalTermOf, priceText } from '../data/item-texts';
import { DISCOUNT_TYPES, priceOf } from '../data/price';
import { firstChoices, purchaseOf } from '../data/purchase';
import { STORE_KINDS } from '../data/store-kinds';
import { StoreService } from '../data/store.service';
import { ItemPicture } from '../widgets/item-picture.widget';
import { BuyFlow } from './buy-flow';
import { StoreDescription } from './description.widget';

/** One package, membership or product, before it is bought. */
@Component({
  selector: 'app-store-detail',
  imports: [
    Badge,
    Card,
    DateControlComponent,
    Facts,
    Field,
    Frame,
    Hint,
    IonButton,
    IonIcon,
    ItemPicture,
    ListRow,
    NamePipe,
    StoreDescription,
    Switch,
    TcControlComponent,
    TextDirective,
  ],
  templateUrl: './store-detail.page.html',
  styles: `
    .head {
      display: flex;
      gap: var(--space-4);
      align-items: center;
      padding: var(--space-4);
    }

    .head > div {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    app-item-picture {
      width: 112px;
      height: 112px;
    }

    h2,
    p {
      margin: 0 0 2px;
    }

    h2 {
      font-size: var(--text-xl);
      font-weight: 700;
      line-height: 1.2;
    }

    strong {
      font-size: var(--text-l);
    }
  `,
})
export class StoreDetailPage extends RouteEnterPage {
  private readonly business = inject(BusinessService);
  private readonly clock = inject(ClockService);
  private readonly clientPayments = inject(ClientPaymentsService);
  private readonly state = inject(StateService);
  private readonly storeService = inject(StoreService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly choosePayMethod = injectChoosePayMethod();
  private readonly currency = injectCurrency();
  private readonly run = injectRun();
  private readonly handed = injectHandOver(
    '/stores-package-details',
    '/stores-membership-details',
    '/stores-product-details',
  );

  protected readonly isSet = isSet;
  protected readonly kind = STORE_KINDS[this.handed.type];
  protected readonly choices = this.keptChoices();
  protected readonly acceptTerm = signal(false);
  protected readonly errorField = signal<'promoCode' | 'startDate' | undefined>(undefined);

  protected readonly item = computed(() => {
    const { type, item } = this.handed;
    return findById(this.storeService.storeSettings.items?.[type] ?? [], item.id) ?? item;
  });
  protected readonly membership = computed(() => this.itemAs(StoreMembership));
  protected readonly purchase = computed(() =>
    purchaseOf(this.handed.type, this.item(), this.choices, {
      setting: this.storeService.storeSettings,
      isPaysmart: this.business.isIncludePaysmart(),
      isOnceOffByPaypal: !!this.state.globalState.clientSettings.clientpay_onceoff_allowed,
      now: this.clock.now(),
    }),
  );
  private readonly flow = new BuyFlow(this.purchase, () => this.renewPrice(), this.handed.trip);

  protected readonly lines = computed(() => [durationOf(this.item()), minimalTermOf(this.item())]);
  protected readonly cost = computed(() => priceText(this.item(), this.item().price, this.currency.price, '/'));
  protected readonly credits = computed(() => creditsOf(this.item()));
  protected readonly badge = computed(() => {
    const { type, discount } = this.choices.code ?? {};
    const value = toDecimal(discount);
    return `Discount ${type === DISCOUNT_TYPES.AMOUNT ? this.currency.sign() + value : `${value}%`}`;
  });
  protected readonly payNowLabel = computed(() => {
    const { item, code } = this.purchase();
    const total = this.currency.price(priceOf(item, { code, isPayNow: true }).total);
    const cost = code ? html`<b>${total}</b> (${code.success})` : total;
    return html`Pay now ${cost} full membership cost for ${withoutTags(this.membership()?.duration)}?`;
  });
  protected readonly sums = computed(() => {
    const { item, code, discountPrice, total, isPayNow } = this.purchase();
    const { price } = this.currency;
    return [
      { label: 'Discount', value: code && price(discountPrice) },
      { label: 'Price', value: priceText(item, total, price, isPayNow ? undefined : ' per '), isTotal: !!code },
    ];
  });
  protected readonly action = computed(() => {
    const { paypal, isFullDiscount } = this.purchase();
    return paypal === 'only' ? 'Buy with Paypal' : isFullDiscount ? 'Buy with 100% discount' : 'Buy';
  });

  constructor() {
    super();
    const { storeState } = this.state;
    keepFresh(
      () => storeState,
      () => storeState.load(() => this.storeService.getClientData()),
    );
  }

  ngOnEnter(): void {
    if (this.kind.hasPaypal) void this.userService.refreshClientSettings();
  }

  protected async onApplyDiscount(): Promise<void> {
    this.errorField.set(undefined);
    this.choices.promoCode = this.choices.promoCode.trim();
    if (this.choices.promoCode) await this.checkCode();
    else this.refuse('promoCode', 'Enter the discount code');
  }

  protected readonly onBuy = oneAtATime(async () => {
    if (!this.acceptTerm()) return void this.toast.danger('Please read and accept the Term & Condition!');
    this.errorField.set(undefined);
    if (!(await this.renewCode())) return;

    const { startDate, paypal } = this.purchase();
    if (startDate !== undefined && (!startDate || isPast(parseDate(startDate)))) {
      return this.refuse('startDate', 'Start date not be smaller than today');
    }
    const choice = paypal === 'choice' ? await this.openBuyMethod() : { isPaypal: paypal === 'only' };
    if (choice) await this.flow.onBuy(choice.isPaypal);
  });

  private async renewPrice(): Promise<boolean> {
    return (await this.storeService.refreshSettings()) && this.renewCode();
  }

  /** A code may have run out since it was applied, or give another discount. */
  private async renewCode(): Promise<boolean> {
    // By the price before the discount, which may make the item free.
    return !this.choices.promoCode || this.purchase().price === 0 || this.checkCode();
  }

  private async checkCode(): Promise<boolean> {
    const { promoCode } = this.choices;
    const answer = await this.run.load(() =>
      this.storeService.checkPromoCode(this.handed.type, this.item().id, promoCode),
    );
    if (!answer) return false;
    const isValid = !isSet(answer.fail) && !!answer.success;
    // A code that has expired since is dropped, or it would hide the field for another one and block every purchase.
    this.choices.code = isValid ? answer : undefined;
    if (!isValid) this.toast.danger('Invalid code, please try again or contact your trainer');
    return isValid;
  }

  private async openBuyMethod() {
    const methods = await this.run.load(() => this.clientPayments.getPaymentMethods());
    if (!methods) return undefined;
    const { creditcard, directdebit } = PaymentGateway.CARD_TYPES;
    const stored = methods.card_data ? creditcard : methods.bank_account_data && directdebit;
    return this.choosePayMethod(stored || this.business.getMethodTypeByUser());
  }

  private refuse(field: 'promoCode' | 'startDate', message: string): void {
    this.errorField.set(field);
    this.toast.danger(message);
  }

  private keptChoices(): StoreChoices {
    const [{ type, item }, { choices }] = [this.handed, this.state.storeState];
    const key = `${type} ${item.id}`;
    const kept = choices.get(key) ?? live(firstChoices(item));
    choices.set(key, kept);
    return kept;
  }

  private itemAs<T>(model: new (record: object) => T): T | undefined {
    const item = this.item();
    return item instanceof model ? item : undefined;
  }
}

const routes: Routes = [{ path: '', component: StoreDetailPage }];
export { routes as MembershipDetailModule, routes as PackageDetailModule, routes as ProductDetailModule };
