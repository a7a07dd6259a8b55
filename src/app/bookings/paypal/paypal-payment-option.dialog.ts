/*
 * Takes one payment through PayPal's buttons and closes the dialog with `isSuccess` once the
 * capture has gone through. `showButtons` loads the script for the order's currency and draws the
 * buttons into the template; PayPal then calls back to create the order, approve, cancel or report
 * an error. `status` decides what the frame shows and whether the dialog is locked, while
 * `capturing` holds the promise that the loader waits for. Success, cancellation, error and a
 * repeated approval all pass through `stopWaiting`, which releases both.
 */
import { formatNumber } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { loadScript, OnApproveActions } from '@paypal/paypal-js';
import { DialogRef } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { ToastService } from '#core/feedback/toast.service';
import { User } from '#core/models/account/user';
import { Environment } from '#core/base/environment';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Placeholder } from '#core/ui/lists/placeholder';
import { UserService } from '#session/data/user.service';
import { isSandboxAccount, PaypalOrder, PaypalOrderData } from '../data/paypal-order';

/** PayPal's own buttons for one order. */
@Component({
  selector: 'app-paypal-payment-option',
  imports: [Face, Frame, IonButton, Placeholder],
  template: `
    <app-frame title="Choose payment option" [subTitle]="subTitle()">
      @if (status() === 'loading') {
        <app-placeholder [rows]="2" />
      } @else if (status() === 'failed') {
        <app-face image="assets/img/list_failed.svg" text="PayPal could not be loaded">
          <ion-button fill="outline" (click)="showButtons()">Try again</ion-button>
        </app-face>
      }
      <div #buttons class="padded"></div>
    </app-frame>
  `,
})
export class PaypalPaymentOptionComponent {
  readonly order = input.required<PaypalOrder>();
  readonly buyItem = input.required<PaypalOrderData>();
  readonly dialog = inject<DialogRef<{ readonly isSuccess: true }>>(DialogRef);

  private readonly destroyRef = inject(DestroyRef);
  private readonly loader = inject(LoaderService);
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly buttons = viewChild.required<ElementRef<HTMLElement>>('buttons');

  /**
   * Kept as a field so that the cancel and error callbacks can end the wait from outside
   * `onApprove`.
   */
  private readonly capturing = signal<PromiseWithResolvers<void> | undefined>(undefined);
  protected readonly status = signal<'loading' | 'shown' | 'failed' | 'capturing'>('loading');
  protected readonly subTitle = computed(() => {
    const { currency, amount } = this.order();
    // The format asks for at least two decimals: 1234.5 in EUR gives 'for EUR 1,234.50 payment'.
    return `for ${currency} ${formatNumber(Number(amount), 'en-US', '1.2')} payment`;
  });

  constructor() {
    // Leaving now would cancel an order whose money is being taken.
    this.dialog.lock(() => this.status() === 'capturing');
    // Neither the required inputs nor the container for the buttons can be read in the
    // constructor, so the start waits for the first render.
    afterNextRender(() => void this.showButtons());
  }

  protected async showButtons(): Promise<void> {
    // 'Try again' runs this method too, so an earlier failure is cleared from the screen first.
    this.status.set('loading');
    try {
      const { currency } = this.order();
      const paypal = await loadScript({
        clientId: await this.clientId(),
        currency,
        sdkBaseUrl: Environment.PAYPAL_SDK_URL,
      });
      // The dialog may have been closed while the script was loading; there is then no container
      // left to draw into.
      if (this.destroyRef.destroyed) return;
      // `loadScript` can give null and `Buttons` is optional in its type. If either is absent, the
      // error lands in the `catch` and shows the failed state.
      const buttons = paypal!.Buttons!({
        createOrder: (_, actions) => actions.order.create(this.orderToCreate()),
        onApprove: (_, actions) => this.onApprove(actions),
        onCancel: () => this.stopWaiting(),
        onError: () => this.onError(),
      });
      await buttons.render(this.buttons().nativeElement);
      this.status.set('shown');
    } catch {
      this.status.set('failed');
    }
  }

  private async clientId(): Promise<string> {
    const config = dataOf(await this.userService.getClientPaypalConfig());
    // One of the two conditions is enough: a sandbox account gets the sandbox id even if the
    // configuration names another environment.
    const isSandbox = config.payPalEnv === User.PAYPAL_SANBOX_ENV || isSandboxAccount(this.storage.getUser().email);
    return isSandbox ? config.payPalSandboxId : config.payPalProductionId;
  }

  private orderToCreate() {
    const { order_id, currency, amount, paypal_email } = this.order();
    const { name } = this.buyItem();
    // An empty `name` adds no `description` key at all. The amount is turned into a string, the
    // form in which PayPal's order takes it.
    return {
      intent: 'CAPTURE' as const,
      purchase_units: [
        {
          reference_id: order_id,
          ...(name && { description: name }),
          amount: { currency_code: currency, value: String(amount) },
          payee: { email_address: paypal_email },
        },
      ],
      application_context: { shipping_preference: 'NO_SHIPPING' as const },
    };
  }

  /**
   * An approval moves no money: the capture does. The promise of a declined capture never settles: PayPal opens its
   * checkout again, which ends in another approval, a cancellation or an error.
   */
  private async onApprove(actions: OnApproveActions): Promise<void> {
    // A declined capture may have left its promise open. Its wait is ended before a new one
    // replaces it, or nothing could resolve the old promise and its loader would stay.
    this.stopWaiting();
    const capturing = Promise.withResolvers<void>();
    this.capturing.set(capturing);
    this.status.set('capturing');
    void this.loader.hold(() => capturing.promise);
    try {
      await actions.order!.capture();
    } catch {
      return this.onError();
    }
    // The status has to leave 'capturing' before the dialog closes, because the lock set in the
    // constructor depends on it.
    this.stopWaiting();
    this.dialog.close({ isSuccess: true });
    this.toast.info(
      'Your payment has been successfully initiated. Thank you!\nIt may take some time to complete the transaction.',
    );
  }

  private stopWaiting(): void {
    // Without a running capture this changes nothing: there is no promise yet, or it is already
    // resolved, and the status is touched only if it is 'capturing'.
    this.capturing()?.resolve();
    if (this.status() === 'capturing') this.status.set('shown');
  }

  private onError(): void {
    this.stopWaiting();
    this.toast.danger('Processing failed, please try again!');
  }
}
