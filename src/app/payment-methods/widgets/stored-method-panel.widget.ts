import {
  booleanAttribute,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { fullName } from '#core/format/words';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { GatewayRecord, MethodKind } from '#core/models/payments/gateway-records';
import { Payment } from '#core/models/payments/payment';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { openOutside } from '#core/native/open-outside';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Badge } from '#core/ui/display/badge';
import { Facts } from '#core/ui/display/facts';
import { FallbackImageDirective } from '#core/ui/display/fallback-image.directive';
import { ListRow } from '#core/ui/display/list-row';
import { NamePipe } from '#core/ui/display/name.pipe';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { PaymentModalComponent } from '#payments/widgets/payment.dialog';
import { PaymentGatewayAchVerifyFormComponent } from '../ach/ach-verify.dialog';
import { PaymentGatewayGocardlessControlsComponent } from '../gocardless/gocardless-controls.widget';
import { GocardlessNotes } from '../gocardless/gocardless-notes.widget';
import { GATEWAY_PANELS } from '../panel/gateway-panels';
import { injectMayEdit } from '../panel/may-edit';
import { MethodCard } from '../panel/method-card.widget';
import { NO_METHOD_IMAGE, PanelButton, StoredMethod, textOf } from '../panel/panel-view';
import { injectNotePayType } from '../panel/pay-type';
import { PaymentFormsService } from './payment-forms.service';

const NO_MANDATE = 'Some errors occurred, please try again';

/**
 * A client's stored card or bank account, at any gateway. The host loads the record, and again when the method changes.
 * Content marked `empty` stands in the empty state.
 */
@Component({
  selector: 'app-stored-method-panel',
  imports: [
    Badge,
    Card,
    Face,
    Facts,
    FallbackImageDirective,
    GocardlessNotes,
    IonButton,
    IonIcon,
    ListRow,
    MethodCard,
    NamePipe,
    PaymentGatewayGocardlessControlsComponent,
    ReloadFailed,
    RichHtml,
  ],
  templateUrl: './stored-method-panel.widget.html',
  styles: `
    .actions {
      display: grid;
      gap: var(--space-1);
      margin: var(--space-3) var(--gutter);
    }
  `,
})
export class StoredMethodPanel {
  /** One of the ids of `PaymentGateway`. */
  readonly gateway = input.required<string>();
  readonly client = input.required<Client>();
  /** The loaded record: out of its `success`, and prepared for GoCardless. */
  readonly settings = input.required<GatewayRecord>();
  /** It stands on the client's own page of recurring payments. */
  readonly isClientRecurring = input(false, { transform: booleanAttribute });
  readonly triggerAddPayment = output();
  readonly triggerAddRecurring = output();

  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly dialogs = inject(DialogService);
  private readonly forms = inject(PaymentFormsService);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly run = injectRun();

  protected readonly Gateway = PaymentGateway;
  protected readonly NO_METHOD_IMAGE = NO_METHOD_IMAGE;
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly rights = injectMayEdit(this.isClientApp);
  protected readonly mayEdit = this.rights.mayEdit;
  protected readonly isShowBilling = signal(false);
  private readonly panel = computed(() => GATEWAY_PANELS[this.gateway()]);
  protected readonly view = computed(() =>
    this.panel()?.view(this.settings(), {
      clientName: fullName(this.client()),
      isClientApp: this.isClientApp,
      mayEdit: this.mayEdit(),
      mayPay: !this.isClientApp && this.business.trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION),
      isAchAllowed: this.business.isAllowAchPayment(),
      isClientRecurring: this.isClientRecurring(),
      dialCode: textOf(this.state.globalState.user.dial_code),
    }),
  );
  /** Outlasts a removal, so that the form opens on the kind that was there. */
  private readonly cardType = linkedSignal<StoredMethod['kind'] | undefined, MethodKind | undefined>({
    source: () => this.view()?.method?.kind,
    computation: (kind, before) => (kind && kind !== PaymentGateway.ACH_BANK ? kind : before?.value),
  });

  constructor() {
    const notePayType = injectNotePayType();
    effect(() => {
      const record = this.settings();
      this.cardType();
      if (!this.isClientApp) untracked(() => notePayType(this.client(), this.gateway(), record, this.view()?.method));
    });
  }

  async onAddPayment(): Promise<void> {
    const inputs = { payment: Payment.startFor(this.client()), allowSelectClient: false };
    if (await this.dialogs.open(PaymentModalComponent, inputs)) this.triggerAddPayment.emit();
  }

  protected press({ action }: PanelButton): void {
    const actions = {
      add: () => this.onAdd(),
      addAch: () => this.onAddACH(),
      mandate: () => this.onViewMandate(),
      payment: () => this.onAddPayment(),
      recurring: () => this.triggerAddRecurring.emit(),
      remove: () => this.onDelete(this.view()!.method!),
    };
    void actions[action]();
  }

  protected async onAdd(): Promise<void> {
    const panel = this.panel();
    const client = this.client();
    const isAdd = !this.view()?.method;
    if (!isAdd && panel?.askReplace && !(await this.alert.confirm(panel.askReplace(client)))) return;
    await panel?.add?.(this.forms, { client, record: this.settings(), isAdd, type: this.cardType() });
  }

  private onAddACH() {
    return this.forms.openAchForm(this.client().id, this.settings().stripe_publishable_key);
  }

  protected async onDelete(method: StoredMethod): Promise<void> {
    const step = this.panel()?.remove?.(this.paymentGatewayService, this.client(), method);
    if (!step) return;
    const isStripe = this.gateway() === PaymentGateway.STRIPE;
    const { is } = await this.run.outcome({
      ...step,
      removes: true,
      expect: isStripe ? undefined : 'success',
      // Recurring payments, and the memberships that they pay for, end with the method.
      changes: ['method', 'holdings'],
    });
    if (is === 'refused' && isStripe) this.state.changed('method');
  }

  protected onSetDefault({ id = '' }: StoredMethod): void {
    void this.run({
      send: () => this.paymentGatewayService.setDefaultStripe(this.client().id, id),
      done: null,
      changes: ['method'],
    });
  }

  protected openVerifyACH({ id = '', failedAttempts }: StoredMethod): void {
    void this.dialogs.open(PaymentGatewayAchVerifyFormComponent, {
      source_id: id,
      failedAttemps: failedAttempts,
    });
  }

  private onViewMandate() {
    return openOutside(this.findMandate());
  }

  private async findMandate(): Promise<string | undefined> {
    const found = await this.run({
      send: () => this.paymentGatewayService.getGoCardlessMandate(this.client().id),
      expect: 'success',
      done: null,
      refused: NO_MANDATE,
    });
    const address = found?.data.success ?? '';
    if (/^https?:\/\//i.test(address)) return address;
    if (found) this.toast.danger(NO_MANDATE);
    return undefined;
  }
}
