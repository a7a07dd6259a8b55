/*
 * Runs a PayPal payment from order to outcome. Each kind of purchase is turned into order data and
 * goes through one guarded entry, which first asks about an earlier payment in doubt, then
 * requests the order and opens either the buttons or the web checkout. What the checkout reports
 * is only a hint: the server is asked whether the money came before the outcome is named. An order
 * is noted as a doubt as soon as it can be paid and settled once its fate is known, so an
 * unconfirmed payment is brought up again at the next attempt.
 */
import { inject, Service } from '@angular/core';
import { SessionBooking } from '#calendar/data/event-bodies';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { DoubtsService } from '#core/feedback/doubts.service';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { injectRun } from '#core/feedback/run';
import { appVersion } from '#core/native/installed-app';
import { SignOnWindow } from '#core/native/sign-on-window';
import { content } from '#core/models/api-reply';
import { wait } from '#core/base/wait';
import {
  checkoutAddress,
  CheckoutTrail,
  deedOf,
  isPaypalV2Available,
  isSandboxAccount,
  PaypalCheckoutOutcome,
  PaypalDiscount,
  PaypalOrder,
  PaypalOrderData,
} from '../data/paypal-order';
import { PaypalRequests } from '../data/paypal-requests';

const OPEN_WINDOW = {
  header: 'PayPal',
  message: 'PayPal opens in a new window.',
  yes: 'Open',
  no: 'Cancel',
  isInTap: true,
};
/**
 * With the 2000 ms below, 60 waits give the server about two minutes, plus the time of the
 * requests themselves.
 */
const MAX_WAITS = 60;
const WAIT = 2000;

/**
 * A missing order or an amount that is no number becomes NaN, which is not above 0, so neither is
 * payable. An amount that comes as text, such as "20", is.
 */
const isPayable = (order: PaypalOrder | undefined): order is PaypalOrder => Number(order?.amount) > 0;

/**
 * A missing or empty discount is sent as an explicit false.
 */
const discountOf = ({ discount_id, discount_code }: PaypalDiscount): PaypalDiscount => ({
  discount_id: discount_id || false,
  discount_code: discount_code || false,
});

/**
 * Takes a payment through PayPal's buttons or its web checkout. Every operation resolves with the outcome, "success"
 * only once the server has the money; with nothing when no order was made, which the client has been told.
 * They wait for the client: never call one inside `loader.hold`.
 */
@Service()
export class PaypalService extends PaypalRequests {
  private readonly alert = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly window = inject(SignOnWindow);
  private readonly run = injectRun();
  private readonly doubts = inject(DoubtsService);

  classPayment = ({ bookClassId }: { readonly bookClassId: string }) =>
    this.setupOrder({ type: 'class', book_class_id: bookClassId });
  sessionPayment = ({ bookSessionData }: { readonly bookSessionData: SessionBooking }) =>
    this.setupOrder({ type: 'session', book_session_data: bookSessionData });
  mutilclassPayment = ({ bookClassIds }: { readonly bookClassIds: readonly string[] }) =>
    this.setupOrder({ type: 'mutilclass', booked_classes_ids: bookClassIds.join(',') });
  paynowPayment = ({ name, amount }: { readonly name?: string; readonly amount: number | string }) =>
    this.setupOrder({ type: 'paynow', name: name || 'Payment Online', amount });
  /**
   * The spread order matters: the cleaned discount replaces the raw one, and the type comes last
   * so that nothing in the purchase can override it.
   */
  productPayment = (purchase: { readonly product_id: string; readonly name?: string } & PaypalDiscount) =>
    this.setupOrder({ ...purchase, ...discountOf(purchase), type: 'product' });
  packagePayment = (purchase: { readonly package_id: string; readonly name?: string } & PaypalDiscount) =>
    this.setupOrder({ ...purchase, ...discountOf(purchase), type: 'package' });

  /**
   * All the payments above share this one guard, so they exclude one another and not just repeats
   * of the same kind. They read the field when called, which is why it can be declared after them.
   */
  readonly setupOrder = oneAtATime(async (data: PaypalOrderData): Promise<PaypalCheckoutOutcome | undefined> => {
    const result = await this.pay(data);
    return result && { ...result, type: data.type };
  });

  /**
   * Before any way of paying for `data`: false when an earlier payment for it may have gone through, and the client does
   * not want to pay once more.
   */
  async mayPay(data: PaypalOrderData): Promise<boolean> {
    const deed = deedOf(data);
    const order = this.doubts.find(deed)?.order;
    // With no order in doubt there is nothing to ask the server, and the decision is left to the
    // general rule for repeats.
    if (!order) return this.run.mayRepeat(deed);
    const isPaid = await this.loader.hold(() => this.paypalCheckPay(order));
    const isWanted = await this.alert.confirm({
      header: 'Pay again?',
      message: isPaid
        ? 'Your last PayPal payment for this has gone through. Go on only if you want to pay once more.'
        : 'Your last PayPal payment for this is not confirmed yet. If it goes through, you will have paid twice.',
      yes: 'Pay again',
      no: 'Cancel',
      isDanger: true,
    });
    // A paid order is no longer in doubt, even if the client declines to pay again. An unpaid one
    // that the client declines to repeat stays noted, and the question comes back next time.
    if (isPaid || isWanted) this.doubts.settle(deed);
    return !!isWanted;
  }

  private async pay(data: PaypalOrderData): Promise<Omit<PaypalCheckoutOutcome, 'type'> | undefined> {
    if (!(await this.mayPay(data))) return undefined;
    // An unknown version must not stop the payment, so a failure to read it is passed on as
    // undefined.
    const hasButtons = isPaypalV2Available(await appVersion().catch(() => undefined));
    // The request is started but not awaited here, because the web checkout has to open its window
    // while the order is still under way.
    const ordered = this.run
      .load(() => this.requestOrder(data), content)
      .then((order) => {
        // Noted before either checkout can show the order, so a payment that is cut off halfway is
        // still found by the next attempt.
        if (isPayable(order)) this.doubts.note(deedOf(data), order.order_id);
        return order;
      });
    // True means only that the checkout came to its end, not that the money has arrived.
    const isCompleted = await (hasButtons
      ? this.openPaypalPaymentOption(ordered, data)
      : this.openWebCheckout(ordered, data));
    const order = await ordered;
    if (!order?.order_id) return undefined;
    const orderId = order.order_id;
    // An order with an id but an amount of 0 was never shown to the client, so there is nothing to
    // check or cancel.
    if (!isPayable(order)) return { status: 'failed', orderId };

    // The loader is held only now that the client is done with the checkout. A completed one is
    // polled for its payment; one left early is cancelled unless it turns out to be paid.
    const isPaid = await this.loader.hold(() =>
      isCompleted ? this.checkPayment(orderId) : this.cancelUnlessPaid(orderId, data),
    );
    if (isPaid) this.doubts.settle(deedOf(data));
    // Payment outranks the way the checkout ended: a window closed early still gives "success" if
    // the server has the money.
    if (isPaid || !isCompleted) return { status: isPaid ? 'success' : 'canceled', orderId };
    // The doubt is left in place on purpose here, so that paying again for the same thing leads to
    // the question in mayPay.
    await this.alert.info('PayPal has not confirmed your payment yet. It may still go through.', 'Not confirmed');
    return { status: 'failed', orderId };
  }

  private async openPaypalPaymentOption(ordered: Promise<PaypalOrder | undefined>, buyItem: PaypalOrderData) {
    const order = await ordered;
    if (!isPayable(order)) return false;
    // Loaded on demand, so the dialog's code is fetched only when there is an order to show in it.
    const { PaypalPaymentOptionComponent } = await import('../paypal/paypal-payment-option.dialog');
    return !!(await this.dialogs.open(PaypalPaymentOptionComponent, { order, buyItem }))?.isSuccess;
  }

  /** The window opens before the order is there: browsers allow one only shortly after a tap. */
  private async openWebCheckout(ordered: Promise<PaypalOrder | undefined>, { name }: PaypalOrderData) {
    const trail = new CheckoutTrail();
    const isSandbox = isSandboxAccount(this.storage.getUser().email);
    let order: PaypalOrder | undefined;
    const address = ordered.then((made) => {
      // Set before the address resolves, so the order is known by the time the window can show a
      // page of it.
      order = made;
      // Without a payable order the window gets no address to go to.
      return isPayable(made) ? checkoutAddress(made, name, isSandbox) : undefined;
    });
    await this.window.open(
      address,
      (page) => !!order && trail.visit(page, order),
      () => this.alert.confirm(OPEN_WINDOW),
    );
    return trail.isCompleted;
  }

  /** PayPal tells the server a little later than it tells the client. */
  private async checkPayment(orderId: string): Promise<boolean> {
    // Remembered so that polling ends when the session changes: the later checks would otherwise
    // run for somebody else or for nobody.
    const token = this.storage.getToken();
    for (let waits = 0; !(await this.paypalCheckPay(orderId)); waits++) {
      // Tested after a failed check and before the next wait, so the last wait is still followed
      // by a check: 60 waits, 61 checks.
      if (waits === MAX_WAITS || token !== this.storage.getToken()) return false;
      await wait(WAIT);
    }
    return true;
  }

  /** The client may have paid and then closed the checkout. Resolves with whether the order is paid. */
  private async cancelUnlessPaid(orderId: string, data: PaypalOrderData): Promise<boolean> {
    if (await this.paypalCheckPay(orderId)) return true;
    // If the cancellation fails, the payment may have slipped in between, so the server is asked
    // once more. The doubt is kept unless that answer is yes.
    if (!(await this.paypalCancelOrder(orderId, data))) return this.paypalCheckPay(orderId);
    this.doubts.settle(deedOf(data));
    return false;
  }
}
