/*
 * Lets a trainer or client enter a card or bank account, the billing details and the recurring
 * payment for Paysmart, and saves them in one request. The inputs and widgets write into live
 * objects, and `entry` collects these into one snapshot. Both the problem marks and the request
 * body are made from that snapshot, so they judge and send the same values. Saving runs in a fixed
 * order: check, renew the bought item, update the amount, then send. On success the dialog closes
 * with true.
 */
import { afterNextRender, Component, computed, inject, input, signal, viewChildren } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { toAmount } from '#core/format/money';
import { withoutTags } from '#core/format/plain-text';
import { PricePipe } from '#core/ui/display/price.pipe';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { PaysmartSettings, preClientPaysmartSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { BuyItem, recurringDeed } from '../data/capture';
import { Agreement } from '../fields/agreement.widget';
import { BillingFields } from '../fields/billing-fields.widget';
import { periodWord } from '../fields/first-payment';
import { injectBilling } from '../fields/inject-billing';
import { Method, MethodDetails } from '../fields/method-details';
import { MethodFields } from '../fields/method-fields.widget';
import { PaymentTerm } from '../fields/payment-term.widget';
import { injectProblems } from '../fields/problems';
import { ProviderTerms } from '../fields/provider-terms.directive';
import { paysmartBody, PaysmartEntry, PaysmartPayment, paysmartProblems } from './paysmart-entry';

const { WEEKLY_NUM_TYPE, FORTNIGHT_NUM_TYPE, MONTHLY_NUM_TYPE } = RecurringPeriod;
/** The fee lines begin with those that apply to cards only. */
const CARD_FEE_LINES = 2;

/** At Paysmart a card or bank account is always stored together with the recurring payment that it pays. */
@Component({
  selector: 'app-payment-gateway-paysmart-form-component',
  imports: [
    Agreement,
    BillingFields,
    Card,
    DateControlComponent,
    Facts,
    Field,
    Frame,
    MethodFields,
    NumberControlComponent,
    PaymentTerm,
    PricePipe,
    ProviderTerms,
    Switch,
    TextDirective,
  ],
  templateUrl: './paysmart-form.dialog.html',
})
export class PaymentGatewayPaysmartFormComponent {
  readonly clientId = input.required<string>();
  readonly settings = input.required<PaysmartSettings>();
  readonly buyItem = input<BuyItem>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly run = injectRun();
  /**
   * Holds the card and bank details alike; `isCard` tells which of them apply.
   */
  private readonly card = live(new MethodDetails());
  /**
   * Stays empty until the lookup answers, so the fee list can grow after the form is shown.
   */
  private readonly adminFees = signal<readonly string[]>([]);
  /**
   * Follows the rendered widgets, so acceptance covers those on screen at that moment.
   */
  private readonly agreements = viewChildren(Agreement);

  protected readonly withoutTags = withoutTags;
  protected readonly PERIODS = [WEEKLY_NUM_TYPE, FORTNIGHT_NUM_TYPE, MONTHLY_NUM_TYPE];
  protected readonly globalState = inject(StateService).globalState;
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly isCard = signal(true);
  /**
   * The `card` object keeps its identity when the user switches kinds, so what was typed is still
   * there after switching back.
   */
  protected readonly method = computed((): Method => ({ isCard: this.isCard(), layout: 'bsb', card: this.card }));
  /**
   * A new item builds a new payment and drops any edits to the former one. While the item stays
   * the same, the same object is returned and keeps its edits.
   */
  protected readonly payment = computed(() => live(new PaysmartPayment(this.buyItem())));
  protected readonly period = computed(() => periodWord(this.payment()));
  /**
   * The callback fetches the client's Paysmart data again and converts it to settings; without a
   * `success` part it returns that falsy value instead.
   */
  protected readonly billing = injectBilling(this.settings, async () => {
    const { success } = dataOf(await this.paymentGatewayService.getClientPaysmart(this.clientId()));
    return success && preClientPaysmartSettings(success);
  });
  /**
   * For a bank account the first two lines of the settings are cut: of lines A, B and C only C
   * remains. The admin fees stay for both kinds.
   */
  protected readonly fees = computed(() => [
    ...this.adminFees(),
    ...this.billing.settings().fees.slice(this.isCard() ? 0 : CARD_FEE_LINES),
  ]);
  /**
   * Takes a function, so the problems are worked out from the entry as it stands at that time.
   */
  protected readonly marks = injectProblems(() => paysmartProblems(this.entry()));

  constructor() {
    // Compares with fresh copies made from the same item, so values filled in from the purchase do
    // not count as edits.
    injectMayLeave(
      () => isEdited(this.card, new MethodDetails()) || isEdited(this.payment(), new PaysmartPayment(this.buyItem())),
    );
    afterNextRender(() => void this.loadAdminFees());
  }

  protected async onSave(): Promise<void> {
    if (!this.marks.check()) return;
    // The item may have changed since the form was opened, so it is renewed before anything is
    // charged.
    const buyItem = await this.buyItem()?.renew();
    // An item was given but its renewal brought nothing, so saving stops. Without an item, as with
    // a trainer's own entry, it goes on.
    if (this.buyItem() && !buyItem) return;
    // Has to happen before the body is built, or the request would carry the amount from when the
    // form was opened.
    if (buyItem) this.payment().amount = toAmount(buyItem.total);
    await this.billing.save({
      once: buyItem?.deed ?? recurringDeed(this.clientId()),
      // `entry()` is read inside the callback, which is how the amount set above gets into the
      // body.
      send: () => this.paymentGatewayService.savePaysmartRecurringPayment(paysmartBody(this.entry())),
      expect: 'success',
      done: 'Paysmart payment details have been saved',
      changes: ['method'],
      next: () => this.dialog.close(true),
    });
  }

  private async loadAdminFees(): Promise<void> {
    const fees = await this.run.lookUp(() => this.paymentGatewayService.getPaysmartAdminFee());
    // Anything but a list, such as the result of a failed lookup, leaves the fees as they were.
    if (Array.isArray(fees)) this.adminFees.set(fees);
  }

  /**
   * Reads the current values on each call. An entry counts as an addition when the billing
   * settings report no stored method.
   */
  private entry(): PaysmartEntry {
    return {
      clientId: this.clientId(),
      isAdd: !this.billing.settings().hasMethod,
      isClientApp: this.isClientApp,
      method: this.method(),
      payment: this.payment(),
      billing: this.billing.record(),
      areTermsAccepted: this.agreements().every(({ checked }) => checked()),
      buyItem: this.buyItem(),
    };
  }
}
