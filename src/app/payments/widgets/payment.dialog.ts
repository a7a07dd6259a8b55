import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { injectPickClients, isMainAccount } from '#clients/widgets/pick-clients';
import { ClientAreaService } from '#core/data/client-area.service';
import { ClientService } from '#core/data/client.service';
import { isSameId } from '#core/base/records-by-id';
import { Question } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { html, Text } from '#core/format/markup';
import { Client } from '#core/models/clients/client';
import { Payment } from '#core/models/payments/payment';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { PaymentType } from '#core/models/payments/payment-type';
import { Transaction } from '#core/models/payments/transaction';
import { injectDraft } from '#core/feedback/draft';
import { NamePipe, PlainPipe } from '#core/ui/display/name.pipe';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectCurrency } from '../data/currency';
import { FinanceResult, FinancesService, PaymentLink } from '../data/finances.service';
import { PaymentCategoryService } from '../data/payment-category.service';
import { injectRemovals } from '../data/payment-steps';
import { storedMethodName } from '../data/payment-type-rules';
import { PaymentTypeService } from '../data/payment-type.service';
import { isTyped, formOf, paymentOf, paymentRules } from './payment-form';
import { injectTypeChoice } from './type-choice';

/** Records, changes or removes one payment. A new one can be taken from the client's stored card or bank account. */
@Component({
  selector: 'app-payment-modal',
  imports: [
    Card,
    Choice,
    DateControlComponent,
    Field,
    Frame,
    IonButton,
    IonIcon,
    NamePipe,
    NgTemplateOutlet,
    NumberControlComponent,
    PlainPipe,
    Switch,
    TapRow,
    TextDirective,
  ],
  templateUrl: './payment.dialog.html',
})
export class PaymentModalComponent implements OnInit {
  /** Never changed. For a new one, see `Payment.startFor`. */
  readonly payment = input.required<Payment>();
  /** The statement row that it was opened from. */
  readonly transaction = input<Transaction>();
  /** By default only without a statement row. */
  readonly allowSelectClient = input<boolean>();
  readonly warning = input<Text>();
  /** Only the fields, inside a dialog that calls `onSave`. */
  readonly noHeader = input(false, { transform: booleanAttribute });
  readonly disableAmount = input(false);
  readonly options = input<{ readonly maxAmount?: number }>({});
  readonly extraParams = input<PaymentLink>({});

  readonly dialog = inject<DialogRef<FinanceResult>>(DialogRef);
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly clientService = inject(ClientService);
  private readonly finances = inject(FinancesService);
  private readonly paymentCategory = inject(PaymentCategoryService);
  private readonly paymentType = inject(PaymentTypeService);
  private readonly pick = injectPickClients();
  private readonly remove = injectRemovals();
  protected readonly currency = injectCurrency();

  readonly draft = injectDraft({
    first: () => {
      // Until all types are known, the choice shows the payment's own.
      const { type } = this.payment();
      return formOf(this.payment(), type ? [type] : []);
    },
    load: async () => {
      const { id } = this.payment();
      return formOf(id ? await this.finances.readPayment(id) : this.payment(), await this.paymentType.getAll());
    },
    // The client's stored method decides on the type and the date by itself.
    isTyped,
  });
  protected readonly typeChoice = injectTypeChoice(this.draft.record);
  protected readonly categories = signal(optionsOf([PaymentCategory.DEFAULT_CATEGORY]));
  protected readonly isRequiredNotes = signal(false);
  /** Amount and type can't change once a gateway has taken the money, or it was refunded. */
  protected readonly isFixed = computed(() => {
    const { stored } = this.draft.record();
    return stored.isNotAllowChangePaymentType || stored.refunded;
  });
  protected readonly isDateFixed = computed(
    () => this.isFixed() || PaymentType.isNotAllowEditAmount(this.draft.record().type_id),
  );
  protected readonly typeOptions = computed(() =>
    this.draft.record().types.map(({ value, title }) => ({ id: value, name: title })),
  );
  protected readonly storedQuestion = computed(() => {
    const { client, types, storedType, stripeSource } = this.draft.record();
    const type = types.find(({ value }) => value === storedType) ?? { value: storedType, title: '' };
    return html`Make payment using ${client?.first}'s stored<br />${storedMethodName(type, stripeSource)}?`;
  });
  protected readonly marks = injectMarks(() =>
    paymentRules({ ...this.options(), isRequiredNotes: this.isRequiredNotes(), isAmountFixed: this.isFixed() }),
  );

  ngOnInit(): void {
    void this.clientAreaService.areNotesMandatory().then((isOn) => this.isRequiredNotes.set(isOn));
    void this.paymentCategory.getAllWithDefault().then((categories) => this.categories.set(optionsOf(categories)));
    void this.start();
  }

  async setClient(client: Client | undefined): Promise<void> {
    const form = this.draft.record();
    if (!client?.id || isSameId(client.id, form.client?.id)) return;
    form.client = client;
    if (!client.email) form.email_receipt = false;
    if (this.payment().id) return;
    // Dropped before the types load: if that fails, the previous client's stored method must not stay selected.
    if (form.isStoredOffered) this.typeChoice.choose('');
    await this.typeChoice.offerFor(client);
  }

  onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    const { id } = this.payment();
    const { client, type_id } = this.draft.record();
    void this.draft.save({
      once: !id && ['payment', client?.id],
      ask: !id && type_id === PaymentType.STRIPE ? this.stripeQuestion() : undefined,
      send: (form) => this.finances.savePayment(paymentOf(form), this.extraParams()),
      expect: 'success',
      done: id ? 'Payment has been updated!' : 'New payment created',
      refused: (error) => error || `Unable to ${id ? 'edit' : 'add'} payment`,
      changes: ['money'],
      next: ({ success }) => this.dialog.close(id ? { role: 'updated', id } : { role: 'added', id: String(success) }),
    });
  }

  protected async onDelete(id: string): Promise<void> {
    const payment = this.payment();
    if (await this.remove.payment(payment, payment.isStripePayment)) this.dialog.close({ role: 'delete', id });
  }

  protected async openSelectClient(): Promise<void> {
    await this.setClient((await this.pick.one(this.draft.record().client?.id, { only: isMainAccount }))?.client);
  }

  /** A client record without an id means "not chosen yet": then no client is preselected. */
  private async start(): Promise<void> {
    const { id, client_id, client } = this.payment();
    if (client?.id) return id ? undefined : this.typeChoice.offerFor(client);
    if (client || (id && !client_id)) return;
    const found = client_id
      ? await this.clientService.getByIdAsync(client_id)
      : (await this.clientService.getMasterClients())[0];
    if (!this.draft.record().client) await this.setClient(found);
  }

  private stripeQuestion(): Question {
    const { amount, client, stripeSource } = this.draft.record();
    const isBank = stripeSource === 'ach';
    const kind = isBank ? 'bank account' : 'card';
    return {
      header: `${isBank ? 'Bank account' : 'card'} payment confirmation`,
      message: html`This will take a payment of <strong>${this.currency.price(amount)}</strong> using
        <strong>${client?.full_name}'s</strong> stored ${kind}. Proceed?`,
    };
  }
}
