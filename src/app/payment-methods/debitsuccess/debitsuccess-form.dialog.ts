/*
 * Collects a card or bank account with its billing details, and optionally a first recurring
 * payment, and saves them in one request. The inputs live in separate models for method, payment
 * and billing, and `entry` gathers them into the single value that both the checks and the request
 * body use. Saving runs in a fixed order: check, renew what is being paid, send, close. Whether
 * the form adds or edits follows from the loaded settings and from the presence of a membership,
 * and decides its title, its request and the offer of a schedule.
 */
import { Component, computed, inject, input, linkedSignal, signal, viewChildren } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { DateTime, DateTimePipe } from '#core/ui/display/date-time.pipe';
import { toDay } from '#core/format/day';
import { PricePipe } from '#core/ui/display/price.pipe';
import { Trainer } from '#core/models/account/trainer';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { BusinessService } from '#core/rules/business.service';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { DebitsuccessSettings, preClientDebitsuccessSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { BuyItem, PaidMembership, recurringDeed } from '../data/capture';
import { BillingFields } from '../fields/billing-fields.widget';
import { FirstPayment, periodWord } from '../fields/first-payment';
import { injectBilling } from '../fields/inject-billing';
import { bankLayoutOf, KIND_TABS, MethodDetails } from '../fields/method-details';
import { MethodFields } from '../fields/method-fields.widget';
import { PaymentTerm } from '../fields/payment-term.widget';
import { injectProblems } from '../fields/problems';
import { ProviderTerms } from '../fields/provider-terms.directive';
import { debitsuccessBody, DebitsuccessEntry, debitsuccessProblems } from './debitsuccess-entry';

const { WEEKLY_NUM_TYPE, FORTNIGHT_NUM_TYPE, WEEK4_NUM_TYPE, MONTHLY_NUM_TYPE } = RecurringPeriod;

/** A card or bank account for DebitSuccess; a trainer may create the client's first recurring payment with it. */
@Component({
  selector: 'app-payment-gateway-debitsuccess-form-component',
  imports: [
    BillingFields,
    Card,
    DateControlComponent,
    DateTimePipe,
    Facts,
    Field,
    Frame,
    MethodFields,
    NumberControlComponent,
    PaymentTerm,
    PricePipe,
    ProviderTerms,
    Switch,
    TabStrip,
  ],
  templateUrl: './debitsuccess-form.dialog.html',
})
export class PaymentGatewayDebitsuccessFormComponent {
  readonly clientId = input.required<string>();
  readonly settings = input.required<DebitsuccessSettings>();
  readonly type = input<string>();
  readonly membership = input<PaidMembership>();
  readonly buyItem = input<BuyItem>();
  /**
   * Closes with `hasContract`, which tells the opener whether a trainer has just started a
   * schedule for this client.
   */
  readonly dialog = inject<DialogRef<{ readonly hasContract: boolean }>>(DialogRef);

  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  /**
   * Without this permission a trainer can still store a method, but isn't offered the recurring
   * payment.
   */
  private readonly mayPay = inject(BusinessService).trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION);
  private readonly card = live(new MethodDetails());
  /**
   * Their acceptance is read from the rendered directives; `entry` requires each of them to be
   * accepted, and a view that renders none has nothing to accept.
   */
  private readonly terms = viewChildren(ProviderTerms);

  protected readonly KIND_TABS = KIND_TABS;
  protected readonly PERIODS = [WEEKLY_NUM_TYPE, FORTNIGHT_NUM_TYPE, WEEK4_NUM_TYPE, MONTHLY_NUM_TYPE];
  protected readonly TRAINER_FORMAT = DateTime.TRAINER_FORMAT;
  protected readonly globalState = inject(StateService).globalState;
  /**
   * Starts from the `type` input and can be changed by the tabs; a new `type` sets it again. An
   * empty `type` counts as a card.
   */
  protected readonly cardType = linkedSignal(() => this.type() || PaymentGateway.CREDIT_CARD);
  /**
   * The function fetches the client's details afresh and converts them to settings; a reply
   * without `success` yields no settings.
   */
  protected readonly billing = injectBilling(this.settings, async () => {
    const { success } = dataOf(await this.paymentGatewayService.getClientDebitsuccess(this.clientId()));
    return success && preClientDebitsuccessSettings(success);
  });
  /** The payment of a membership is always a new one. */
  protected readonly isAdd = computed(() => !!this.membership() || !this.billing.settings().hasMethod);
  /**
   * Exists from the start, even when no payment is offered; `entry` decides whether it counts.
   */
  protected readonly payment = live(new FirstPayment());
  protected readonly isPaymentOff = signal(false);
  /**
   * Follows the period chosen in `payment`, so the wording changes with it.
   */
  protected readonly period = computed(() => periodWord(this.payment));
  protected readonly membershipStart = computed(() => toDay(this.membership()?.start_date));
  /**
   * Four conditions: a method is being added, the user is not in the client app, the trainer may
   * take payments, and no membership is given, since a membership brings its own schedule.
   */
  protected readonly isShowRecurring = computed(
    () => this.isAdd() && !this.isClientApp && this.mayPay && !this.membership(),
  );
  /**
   * A membership is tested first because `isAdd` is also true for it.
   */
  protected readonly title = computed(() => {
    if (this.membership()) return 'Create recurring payment';
    return this.isAdd() ? 'Add payment method' : 'Edit payment method';
  });
  /**
   * The bank layout follows the country of the signed-in user, not that of the client.
   */
  protected readonly method = computed(() => ({
    isCard: this.cardType() === PaymentGateway.CREDIT_CARD,
    layout: bankLayoutOf(this.globalState.user.country_id),
    card: this.card,
  }));
  /**
   * Builds the entry anew at each evaluation, so the problems follow the current inputs.
   */
  protected readonly marks = injectProblems(() => debitsuccessProblems(this.entry()));

  constructor() {
    // Compares with fresh models, so leaving is questioned only after a method or a payment has
    // been edited.
    injectMayLeave(() => isEdited(this.card, new MethodDetails()) || isEdited(this.payment, new FirstPayment()));
  }

  protected async onSave(): Promise<void> {
    // Stops before anything is renewed or sent.
    if (!this.marks.check()) return;
    const entry = this.entry();
    // Without a start date the form only stores the method, in place of the former one.
    const purchase = entry.buyItem?.startDate ? entry.buyItem : undefined;
    // A membership goes before a purchase when both are given.
    const paid = entry.membership ?? purchase;
    // Must finish before the request, and a refusal ends the save with nothing stored.
    if (paid && !(await paid.renew())) return;
    // A given membership or a first payment makes a schedule; a purchase alone does not.
    const isSchedule = !!(entry.membership ?? entry.payment);
    // Worked out before sending, so that the dialog reports the state in which the form was saved.
    // A trainer who adds a card with a first payment gets true; the same card with the payment
    // switched off gives false.
    const hasContract = !this.isClientApp && this.isAdd() && isSchedule;
    // `once` names the deed that should not happen twice: the client's schedule if there is one,
    // else the purchase. Merely storing a method has none.
    await this.billing.save({
      once: isSchedule ? recurringDeed(entry.clientId) : purchase?.deed,
      // The body is built from the inputs as they stand at this moment, after `renew`, not from
      // the entry taken above.
      send: () => this.paymentGatewayService.saveDebitsuccessCard(debitsuccessBody(this.entry()), this.isAdd()),
      expect: 'success',
      done: 'Debitsuccess payment details have been saved',
      // It may start a schedule, and link it to a membership.
      changes: ['method', 'holdings', 'money'],
      // The dialog closes only after a successful save, so a failed one leaves the inputs in
      // place.
      next: () => this.dialog.close({ hasContract }),
    });
  }

  /**
   * The payment is left out when it isn't offered or has been switched off, so its empty fields
   * can neither block the save nor reach the body.
   */
  private entry(): DebitsuccessEntry {
    return {
      clientId: this.clientId(),
      method: this.method(),
      billing: this.billing.record(),
      areTermsAccepted: this.terms().every((terms) => terms.isAccepted()),
      payment: this.isShowRecurring() && !this.isPaymentOff() ? this.payment : undefined,
      membership: this.membership(),
      buyItem: this.buyItem(),
    };
  }
}
