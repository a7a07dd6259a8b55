/*
 * Takes a card or bank account through three steps in order: get the client's Ezidebit reference,
 * hand the method to Ezidebit under it, then record it on the server. Each step needs the one
 * before, and a failure ends the chain with the dialog still open. The method is copied before the
 * first step, so all of them work on the same values. The type of method chosen decides the fields
 * checked, the fees shown and the request that records it.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun, Step } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { fullName } from '#core/format/words';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { orEmpty } from '#core/models/api-reply';
import { Environment } from '#core/base/environment';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Payer } from '#payments/data/add-payment-method';
import { EzidebitSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { Agreement } from '../fields/agreement.widget';
import {
  bankBody,
  bankLayoutOf,
  cardBody,
  expiredCard,
  KIND_TABS,
  MethodDetails,
  missingDetails,
} from '../fields/method-details';
import { MethodFields } from '../fields/method-fields.widget';
import { firstFailing, injectProblems, missing } from '../fields/problems';
import { feeFacts } from './fees';
import { handOver } from './hand-over';

/** A card or bank account goes to Ezidebit first, and is recorded only when Ezidebit has accepted it. */
@Component({
  selector: 'app-payment-gateway-ezidebit-form-component',
  imports: [Agreement, Card, Facts, Frame, MethodFields, PlainPipe, TabStrip],
  templateUrl: './ezidebit-form.dialog.html',
})
export class PaymentGatewayEzidebitFormComponent {
  readonly client = input.required<Payer>();
  readonly settings = input.required<EzidebitSettings>();
  readonly type = input<string>();
  /**
   * Decides between adding and replacing in the requests that record the method, and whether a
   * repeat is guarded against.
   */
  readonly isAdd = input(true);
  /**
   * Closes with true after a recorded method; no other value is passed here.
   */
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly storage = inject(StorageService);
  private readonly loader = inject(LoaderService);
  private readonly toast = inject(ToastService);
  private readonly run = injectRun();
  /**
   * Read once, when the form is created, from the signed-in user's country.
   */
  private readonly layout = bankLayoutOf(inject(StateService).globalState.user.country_id);
  private readonly card = live(new MethodDetails());

  protected readonly KIND_TABS = KIND_TABS;
  protected readonly AGREEMENT_URL = Environment.EZIDEBIT_AGREEMENT_URL;
  protected readonly clientName = computed(() => fullName(this.client()));
  /**
   * The tabs may overwrite it, until a new `type` input sets it again.
   */
  protected readonly cardType = linkedSignal(() => this.type() || PaymentGateway.CREDIT_CARD);
  protected readonly isAccepted = signal(false);
  protected readonly method = computed(() => ({
    isCard: this.cardType() === PaymentGateway.CREDIT_CARD,
    layout: this.layout,
    card: this.card,
  }));
  /**
   * Switching between card and bank account switches the list of fees too.
   */
  protected readonly fees = computed(() => feeFacts(this.settings(), this.method().isCard));
  /**
   * An agreement already dated in the settings counts as accepted, so the tick is required only
   * without that date. Expiry comes after the missing fields.
   */
  protected readonly marks = injectProblems(() =>
    firstFailing(
      [
        ...missingDetails(this.method()),
        ...missing({ isAccepted: !!this.settings().agreementDate || this.isAccepted() }),
      ],
      expiredCard(this.method()),
    ),
  );

  constructor() {
    // Only the method counts as a draft; a ticked agreement alone doesn't hold the user back.
    injectMayLeave(() => isEdited(this.card, new MethodDetails()));
  }

  protected async onSave(): Promise<void> {
    // Names the deed by kind and client, such as `['card', '7']`, so a card and a bank account for
    // one client are separate deeds. It is false when a method is edited, which may be repeated
    // freely.
    const once = this.isAdd() && ([this.method().isCard ? 'card' : 'bank account', this.client().id] as const);
    // The repeat is settled here, before Ezidebit receives anything; inside `save` the guarded
    // request comes only after the handover. The loader is then held over all the steps, so it
    // doesn't lapse between them.
    if (this.marks.check() && (await this.run.mayRepeat(once))) await this.loader.hold(() => this.save(once));
  }

  private async save(once: Step<unknown>['once']): Promise<void> {
    const { paymentGatewayService: service } = this;
    // A copy: what is recorded must be what Ezidebit accepted, whatever is typed meanwhile.
    const method = { ...this.method(), card: Object.assign(new MethodDetails(), this.card) };
    // Taken once, so the reference and the record concern the same client even if the input
    // changes during the waits.
    const client_id = this.client().id;
    const answer = await this.run.load(() =>
      service.getEzidebitRef(this.storage.isClientApp(), client_id).then(orEmpty),
    );
    // No answer ends the save without a further message from here.
    if (!answer) return;
    // A reply without a reference is a failure of its own: Ezidebit would have no client to file
    // the method under.
    if (!answer.ezi_ref) return this.toast.danger('Unable to get Ezidebit reference, please contact support');
    // Resolves with a text only on failure, so undefined means that the method was accepted.
    const failure = await handOver(method, answer.ezi_ref, this.settings());
    if (failure) return this.toast.danger(failure);
    // The same `once` as was asked about in `onSave` now goes with the request that records the
    // method.
    await this.run({
      once,
      // Uses the copy, not the live inputs. Card and bank account have different bodies and
      // different requests.
      send: () =>
        method.isCard
          ? service.saveEziDebitCard({ client_id, ...cardBody(method) }, this.isAdd())
          : service.saveEziDebitBankAccount({ client_id, ...bankBody(method) }, this.isAdd()),
      expect: 'success',
      done: 'Ezidebit payment details have been saved',
      changes: ['method'],
      // Runs after success only; otherwise the form stays open with what was typed.
      next: () => this.dialog.close(true),
    });
  }
}
