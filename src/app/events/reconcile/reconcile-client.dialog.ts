import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClockService } from '#core/data/clock.service';
import { AlertService } from '#core/feedback/alert.service';
import { AppConstants } from '#core/base/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { joinMarkup } from '#core/format/markup';
import { plainText } from '#core/format/plain-text';
import { PricePipe } from '#core/ui/display/price.pipe';
import { serverHtml } from '#core/format/server-html';
import { capitalized } from '#core/format/words';
import { injectDraft } from '#core/feedback/draft';
import { Refused } from '#core/models/api-reply';
import { StateService } from '#core/state/state.service';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { Hint } from '#core/ui/display/hint.directive';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { Switch } from '#core/ui/form/switch';
import { injectAddStripeMethod } from '#payments/data/add-stripe-method';
import {
  ATTENDED,
  changeForm,
  HOLDINGS,
  isByStored,
  isPaying,
  isShortOfCredit,
  openForm,
  otherType,
  paymentTypes,
  ReconcileForm,
  ReconcileParams,
  reconcileParams,
} from './reconcile-form';
import { Holding, ReconcileRow, ReconcileView } from './reconcile-shape';

/** Whether one client came, and how it pays for that. Closes when the service has taken it. */
@Component({
  selector: 'app-event-reconcile-client-component',
  imports: [
    Card,
    Choice,
    DateControlComponent,
    Field,
    Frame,
    Hint,
    IonButton,
    IonIcon,
    NumberControlComponent,
    PricePipe,
    ServerPipe,
    Switch,
  ],
  templateUrl: './reconcile-client.dialog.html',
})
export class EventReconcileClientComponent {
  readonly client = input.required<ReconcileRow>();
  readonly reconcile = input.required<ReconcileView>();
  readonly isClass = input(false);
  readonly isCancelled = input(false);
  readonly hideBookingPrices = input(false);
  /** Sends what was entered. It stays on the screen until this resolves with true. */
  readonly save = input.required<(params: ReconcileParams) => Promise<boolean>>();
  /** Loads the client's entry anew. */
  readonly reload = input.required<() => Promise<ReconcileRow | undefined>>();
  readonly dialog = inject<DialogRef>(DialogRef);

  private readonly alert = inject(AlertService);
  private readonly clock = inject(ClockService);
  private readonly price = new PricePipe();
  protected readonly stripeMethod = injectAddStripeMethod();
  protected readonly state = inject(StateService);
  protected readonly ATTENDED = ATTENDED;
  protected readonly isByStored = isByStored;
  protected readonly optionsOf = optionsOf;
  protected readonly otherType = otherType;
  protected readonly KINDS = Object.values(HOLDINGS);

  /** What the user sees is what is charged, so it is not read once more before that. */
  protected readonly draft = injectDraft({
    first: () => this.formOf(this.client()),
    load: async () => {
      const row = await this.reload()();
      if (!row) throw new Refused(AppConstants.CLIENT_ERROR_MESSAGE);
      return this.formOf(row);
    },
  });
  protected readonly entries = this.draft.record;
  protected readonly current = computed(() => this.entries().row);
  protected readonly name = computed(() => plainText(this.current().firstlast));
  protected readonly attendances = computed(() =>
    this.reconcile().attendance.map((id) => ({ id, name: capitalized(id) })),
  );
  protected readonly types = computed(() => [
    ...(this.entries().payment_type ? [] : [{ id: '', name: 'Choose Payment Type' }]),
    ...sorted(paymentTypes(this.current())).map(({ id, name }) => ({ id, name: serverHtml(name) })),
  ]);
  protected readonly categories = computed(() =>
    sorted(this.reconcile().payment_categories).map(({ id, name }) => ({ id, name: name || 'No Payment Category' })),
  );
  protected readonly whyOff = computed(() => {
    const { deduct, newPayment, charged } = this.entries();
    const isStaff = !!this.state.globalState.user.trainer_id;
    return isStaff && !deduct && !newPayment && isShortOfCredit(this.current(), charged)
      ? "This client doesn't have enough credit, record a payment or assign packages/memberships with credits."
      : '';
  });

  protected change(change: Partial<ReconcileForm>): void {
    Object.assign(this.entries(), changeForm(this.entries(), change, this.current(), this.clock.today()));
  }

  protected pick(field: 'client_package_id' | 'membership_owing_id', id: string): void {
    this.change({ [field]: id });
  }

  protected async onAddPaymentGateway(): Promise<void> {
    const { client_id: id, first, last } = this.current();
    if (!(await this.stripeMethod.add({ id, first, last }))) return;
    await this.draft.slice.load(this.draft.load);
    // It was added to be charged, whatever was chosen before.
    const { clientpay_type } = this.current();
    if (clientpay_type) this.change({ payment_type: clientpay_type });
  }

  protected async onReconcileClient(): Promise<void> {
    const form = this.entries();
    if (isPaying(form) && isByStored(form, this.current()) && !(await this.mayCharge(form))) return;
    const params = reconcileParams(form, this.current(), this.reconcile().cost);
    if (await this.save()(params)) this.dialog.close();
  }

  protected creditsOf(holdings: readonly Holding[], id: string): string {
    return holdings.find((holding) => holding.id === id)?.credits ?? '';
  }

  private mayCharge({ payment_amount }: ReconcileForm): Promise<boolean | undefined> {
    const method = this.current().clientpay_text_type;
    return this.alert.confirm({
      header: `${method} charge confirmation`,
      message: joinMarkup([
        `This will make a payment using ${this.name()}'s ${method}`,
        `stored on file for the total amount of ${this.price.transform(payment_amount)},`,
        'are you sure you want to do this?',
      ]),
    });
  }

  /** A payment is one of today, also when the form was opened yesterday. */
  private formOf(row: ReconcileRow) {
    return { row, ...openForm(row, this.reconcile(), this.isCancelled(), this.clock.today()) };
  }
}

const sorted = (names: Readonly<Record<string, string>>) =>
  Object.entries(names)
    .map(([id, name]) => ({ id, name }))
    .sort((a, b) => (a.id < b.id ? -1 : 1));
