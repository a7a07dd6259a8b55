/*
 * Adds a bank account for a client in one of two ways. The Plaid way fetches a link token, opens
 * Plaid's own window and sends the chosen account. The manual way checks the three fields, has
 * Stripe turn them into a token and sends that token. Both end in the same attach step, which
 * closes the dialog with a result telling whether the account can pay yet. The Stripe object and
 * the Plaid handler are kept in signals, the first for reuse and the second for its clean-up.
 */
import { afterNextRender, Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun, Step } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Environment } from '#core/base/environment';
import { live } from '#core/state/live';
import { StorageService } from '#core/storage/storage.service';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { Added } from '../data/capture';
import { Stripe, STRIPE_UNREACHABLE, StripeService } from '../stripe/stripe.service';
import { PlaidHandler, PlaidLinkService, PlaidMetadata } from './plaid-link.service';

/**
 * One list drives both the required-field rules and the check for unsaved input, so a field added
 * here takes part in both. The const assertion keeps the keys as literal types, which lets them
 * index the form.
 */
const FIELDS = [
  { key: 'name', label: 'Account name', keypad: 'text' },
  { key: 'accountNumber', label: 'Account number', keypad: 'numeric' },
  { key: 'routingNumber', label: 'Routing number', keypad: 'numeric' },
] as const;
const NO_KEY = 'An error occurred. Please try again';
const NO_LINK_TOKEN = 'Unable to get link token.';

/** Adds a US bank account: verified at once through Plaid, or typed in and verified later by micro-deposits. */
@Component({
  selector: 'app-payment-gateway-ach-form-component',
  imports: [Card, Field, Frame, IonButton, TextDirective],
  templateUrl: './ach-form.dialog.html',
})
export class PaymentGatewayAchFormComponent {
  readonly clientId = input.required<string>();
  /**
   * Read in the client app alone; otherwise the key is requested from the server.
   */
  readonly publicKey = input<string>();
  readonly dialog = inject<DialogRef<Added>>(DialogRef);

  protected readonly FIELDS = FIELDS;
  protected readonly PLAID_URL = Environment.PLAID_URL;
  protected readonly form = live({ name: '', accountNumber: '', routingNumber: '' });
  protected readonly marks = injectMarks<typeof this.form>(
    FIELDS.map(({ key }) => ({
      field: key,
      isBroken: (form) => !form[key],
      message: 'Please fill all required fields',
    })),
  );

  private readonly stripe = signal<Stripe | undefined>(undefined);
  private readonly plaid = signal<PlaidHandler | undefined>(undefined);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly plaidLinkService = inject(PlaidLinkService);
  private readonly stripeService = inject(StripeService);
  private readonly storage = inject(StorageService);
  private readonly life = inject(DestroyRef);
  private readonly loader = inject(LoaderService);
  private readonly toast = inject(ToastService);
  private readonly run = injectRun();

  /**
   * Both ways of adding share this key, made of a fixed word and the client's id. The repeat check
   * and the sending must use the same one, or an earlier unclear attempt would not be recognised.
   */
  private readonly deed = computed(() => ['bank account', this.clientId()] as const);

  constructor() {
    injectMayLeave(() => FIELDS.some(({ key }) => this.form[key]));
    // Stripe is prepared early so that the manual add usually finds it ready.
    afterNextRender(() => void this.readyStripe());
    this.life.onDestroy(() => this.plaid()?.destroy());
  }

  protected onAddBankAccountPlaid(): Promise<void> {
    return this.loader.hold(async () => {
      const answer = await this.run({
        send: () => this.paymentGatewayService.getPlaidLinkToken(this.clientId()),
        done: null,
        refused: NO_LINK_TOKEN,
      });
      // A reply that lacks a token gets its own message here. With no answer at all nothing more
      // is shown, since the wording for a refusal was already handed to run.
      if (answer?.data.link_token) await this.openPlaid(answer.data.link_token);
      else if (answer) this.toast.danger(NO_LINK_TOKEN);
    });
  }

  protected async onAddBankAccount(): Promise<void> {
    // The fields are checked first, so an incomplete form never gets as far as the question of
    // repeating.
    if (!this.marks.check(this.form) || !(await this.run.mayRepeat(this.deed()))) return;
    await this.loader.hold(async () => {
      const stripe = await this.readyStripe();
      if (!stripe) return;
      const details = {
        country: 'US',
        currency: 'usd',
        routing_number: this.form.routingNumber.trim(),
        account_number: this.form.accountNumber.trim(),
        account_holder_name: this.form.name.trim(),
        account_holder_type: 'individual',
      };
      // A rejected call becomes undefined and so falls through to the general unreachable message,
      // while an answer carrying an error shows Stripe's own text.
      const answer = await stripe.createToken('bank_account', details).catch(() => undefined);
      if (!answer?.token?.id) return this.toast.danger(answer?.error?.message || STRIPE_UNREACHABLE);
      const record = {
        client_id: this.clientId(),
        account: answer.token.bank_account,
        stripe_source_token: answer.token.id,
      };
      await this.attach(() => this.paymentGatewayService.onAddACHBankAccountStripe(record), 'unverified');
    });
  }

  private async openPlaid(token: string): Promise<void> {
    const onSuccess = (public_token: string, { accounts, institution }: PlaidMetadata) => {
      // The record has room for one account, so a result with none or with several is not sent.
      if (accounts?.length !== 1) return;
      const record = { client_id: this.clientId(), public_token, account: accounts[0], institution };
      void this.attach(() => this.paymentGatewayService.onAddPlaid(record), 'usable');
    };
    try {
      const handler = await this.plaidLinkService.createPlaid({ token, onSuccess });
      // The dialog may have been closed while the script was loading. Its destroy hook has then
      // already run without seeing this handler, so the handler must be destroyed here.
      if (this.life.destroyed) return handler.destroy();
      // A second attempt replaces the handler of the first, which would otherwise be lost to the
      // destroy hook.
      this.plaid()?.destroy();
      this.plaid.set(handler);
      handler.open();
    } catch {
      this.toast.danger('Unable to load Plaid. Please try again');
    }
  }

  private attach(send: Step<unknown>['send'], added: Added) {
    return this.run({
      once: this.deed(),
      send,
      expect: 'success',
      done: 'Bank Account has been added successfully',
      refused: (error) => error || 'Unable to add bank account.',
      changes: ['method'],
      next: () => this.dialog.close(added),
    });
  }

  /** Tells when it fails, and is tried again by the manual add. */
  private async readyStripe(): Promise<Stripe | undefined> {
    if (this.stripe()) return this.stripe();
    const key = this.storage.isClientApp() ? (this.publicKey() ?? '') : await this.businessKey();
    // Undefined means that businessKey got no key and the user has been told, so no second message
    // is shown.
    if (key === undefined) return undefined;
    try {
      this.stripe.set(await this.stripeService.setPublishableKey(key));
    } catch {
      this.toast.danger(STRIPE_UNREACHABLE);
    }
    // After a caught failure the signal is still unset, so the caller gets undefined and a later
    // call starts again.
    return this.stripe();
  }

  private async businessKey(): Promise<string | undefined> {
    const send = () => this.paymentGatewayService.getStripePublicKey();
    const answer = await this.run({ send, done: null, refused: NO_KEY });
    if (answer && !answer.data.stripe_publishable_key) this.toast.danger(NO_KEY);
    return answer?.data.stripe_publishable_key || undefined;
  }
}
