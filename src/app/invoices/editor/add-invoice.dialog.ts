import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { injectPickClients, isActiveMainAccount } from '#clients/widgets/pick-clients';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/feedback/markup';
import { injectRun } from '#core/feedback/run';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN, formatDate } from '#core/format/dates';
import { Client } from '#core/models/clients/client';
import { Invoice, InvoiceCharge } from '#core/models/payments/invoice';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import { live } from '#core/state/live';
import { mayHaveChanged } from '#core/state/topics';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { appendLines, fromSavedLine, toSavedLine } from '../data/invoice-lines';
import { asEmailed, EMAIL_FAILED, injectRemoveInvoice, isMailed } from '../data/invoice-steps';
import { caculateTax } from '../data/invoice-tax';
import { InvoiceService } from '../data/invoice.service';
import { SelectInvoiceItemsModalComponent } from '../items/select-invoice-items.dialog';
import { cleanPreview, previewBody, saveBody, withExactTotal } from './editor-bodies';
import { InvoiceLines } from './invoice-lines.widget';
import { PreviewInvoiceModalComponent } from './preview-invoice.dialog';

type EditorResult =
  | { readonly role: 'added'; readonly id: string }
  | { readonly role: 'updated'; readonly invoice: Invoice }
  | { readonly role: 'removed' };

const UPDATED = 'Invoice has been updated';
/** A field must exist for `live` to follow it. */
const EMPTY_FIELDS = { reference: '', note: '', date: '', due_date: '', tax_deduct_type: '' };

@Component({
  selector: 'app-add-invoice-modal',
  imports: [
    Card,
    Choice,
    DateControlComponent,
    Field,
    Frame,
    InvoiceLines,
    IonButton,
    IonIcon,
    Switch,
    TapRow,
    TextDirective,
  ],
  templateUrl: './add-invoice.dialog.html',
})
export class AddInvoiceModalComponent implements OnInit {
  /** Never changed: the saved copy is handed back. */
  readonly _invoice = input.required<Invoice>();
  readonly client = input<Client>();
  readonly allowSelectClient = input(false);

  readonly dialog = inject<DialogRef<EditorResult>>(DialogRef);
  private readonly dialogs = inject(DialogService);
  private readonly invoiceService = inject(InvoiceService);
  private readonly pick = injectPickClients();
  private readonly removeInvoice = injectRemoveInvoice();
  private readonly run = injectRun();

  protected readonly Invoice = Invoice;
  protected readonly invoice = computed(() => live(new Invoice(EMPTY_FIELDS).with(this._invoice())));
  protected readonly billed = linkedSignal(() => this.client());
  protected readonly items = linkedSignal((): readonly InvoiceCharge[] =>
    (this._invoice().listitem ?? []).map(fromSavedLine),
  );
  protected readonly rate = signal(0);
  protected readonly disableSelectTax = signal(false);
  protected readonly enableBusinessName = signal(false);
  private readonly isTaxChosen = signal(false);

  protected readonly isEdit = computed(() => !!this._invoice().id);
  protected readonly isComplete = computed(() => !!this.billed() && this.items().length > 0);
  protected readonly businessNameLabel = computed(() => {
    const name = !this.isEdit() && this.billed()?.client_business_name;
    return name && html`Invoice the business name "${name}" instead?`;
  });

  ngOnInit(): void {
    void this.run({
      send: this.invoiceService.getSettings,
      busy: null,
      done: null,
      then: (record) => this.applySettings(new InvoiceSettings(record)),
    });
  }

  protected async openSelectClient(): Promise<void> {
    const client = (await this.pick.one(this.billed()?.id, { only: isActiveMainAccount }))?.client;
    if (!client || client.id === this.billed()?.id) return;
    this.billed.set(client);
    this.items.set([]);
    this.enableBusinessName.set(false);
  }

  protected onChooseTax(type: string): void {
    this.invoice().tax_deduct_type = type;
    this.isTaxChosen.set(true);
  }

  protected onChooseEmailOption(option: string): void {
    this.invoice().email_option = option;
    if (option === Invoice.SEND_EMAIL_SCHEDULE)
      this.invoice().scheduletime = formatDate(businessNow(), DATE_TIME_PATTERN);
  }

  protected async onAddItems(): Promise<void> {
    const picked = await this.dialogs.open(SelectInvoiceItemsModalComponent, {
      client: this.billed(),
      selectedInvoiceItems: this.items(),
    });
    this.items.update((held) => appendLines(held, picked ?? []));
  }

  protected async onPreview(): Promise<void> {
    const edited = this.edited();
    const answer = await this.run.load(() => this.invoiceService.getInvoicePreview(previewBody(edited)));
    if (!answer) return;
    const data = withExactTotal(cleanPreview(answer), edited);
    await this.dialogs.open(PreviewInvoiceModalComponent, { data, client: this.billed() });
  }

  protected async onDelete(): Promise<void> {
    const removal = this.removeInvoice(this._invoice());
    if (await mayHaveChanged(removal)) this.dialog.close((await removal) ? { role: 'removed' } : undefined);
  }

  protected async onSave(): Promise<void> {
    if (this.isEdit()) return this.update();
    await this.run({
      once: ['invoice', this.billed()?.id],
      send: () => this.invoiceService.saveInvoice(saveBody(this.edited())),
      expect: 'success',
      done: 'Create a new invoice success',
      next: ({ success }) => this.dialog.close({ role: 'added', id: String(success) }),
    });
  }

  private async update(): Promise<void> {
    const edited = this.edited();
    const { invoice } = edited;
    const isMailedNow = invoice.email_to_client && invoice.email_option !== Invoice.SEND_EMAIL_SCHEDULE;
    const done = invoice.email_to_client ? `${UPDATED}. Email scheduled` : UPDATED;
    const mail = ['invoice email', invoice.id] as const;
    // Asked before the save, so that "Cancel" leaves nothing half done.
    if (isMailedNow && !(await this.run.mayRepeat(mail))) return;
    const send = () => this.invoiceService.saveInvoice(saveBody(edited));
    if (!(await this.run({ send, done: isMailedNow ? null : done }))) return;
    this.dialog.kept = { role: 'updated', invoice };
    if (!isMailedNow) return this.dialog.close();

    const { is } = await this.run.outcome({
      once: mail,
      send: () => this.invoiceService.sendEmail(invoice.id),
      expect: isMailed,
      done: `${UPDATED}. Email sent`,
      refused: `${UPDATED}. ${EMAIL_FAILED}`,
      then: (answer) => void (this.dialog.kept = { role: 'updated', invoice: asEmailed(invoice, answer) }),
    });
    if (is !== 'lost') this.dialog.close();
  }

  private edited() {
    const form = this.invoice();
    const { items, total } = caculateTax(this.items(), form.tax_deduct_type, this.rate());
    const invoice = form.with({
      client_id: form.client_id || this.billed()?.id,
      listitem: items.map(toSavedLine),
      total: total.toFixed(2),
    });
    return { invoice, items, enableBusinessName: this.enableBusinessName() };
  }

  private applySettings({ include_tax, tax_deduct_type, tax_rate }: InvoiceSettings): void {
    this.rate.set(tax_rate || 0);
    if (this.isEdit() || this.isTaxChosen()) return;
    const form = this.invoice();
    form.tax_deduct_type = include_tax ? tax_deduct_type || form.tax_deduct_type : Invoice.TAX_DEDUCT_TYPE_NO_TAX;
    this.disableSelectTax.set(!include_tax);
  }
}
