import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { injectPickClients, isActiveMainAccount } from '#clients/widgets/pick-clients';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN, formatDate } from '#core/format/dates';
import { Client } from '#core/models/clients/client';
import { Invoice } from '#core/models/payments/invoice';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import { injectDraft } from '#core/feedback/draft';
import { ListState } from '#core/state/list-state';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { appendLines, toSavedLine } from '../data/invoice-lines';
import { EMAIL_FAILED, injectRemoveInvoice, isMailed } from '../data/invoice-steps';
import { caculateTax } from '../data/invoice-tax';
import { InvoiceService } from '../data/invoice.service';
import { SelectInvoiceItemsModalComponent } from '../items/select-invoice-items.dialog';
import { cleanPreview, formOf, InvoiceForm, isMailedNow, previewBody, saveBody, withExactTotal } from './editor-bodies';
import { InvoiceLines } from './invoice-lines.widget';
import { PreviewInvoiceModalComponent } from './preview-invoice.dialog';

const UPDATED = 'Invoice has been updated';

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
  /** Nothing for a new one. */
  readonly _invoice = input<Invoice>();
  /** The list that it stands in. */
  readonly invoices = input.required<ListState<Invoice>>();
  readonly client = input<Client>();
  readonly allowSelectClient = input(false);

  readonly dialog = inject<DialogRef<'removed'>>(DialogRef);
  private readonly dialogs = inject(DialogService);
  private readonly invoiceService = inject(InvoiceService);
  private readonly pick = injectPickClients();
  private readonly removeInvoice = injectRemoveInvoice();
  private readonly run = injectRun();

  protected readonly Invoice = Invoice;
  protected readonly draft = injectDraft({
    first: () => formOf(this._invoice()),
    load: async () => formOf(await this.invoices().renew(this._invoice())),
  });
  protected readonly billed = linkedSignal(() => this.client());
  protected readonly enableBusinessName = signal(false);
  private readonly settings = signal<InvoiceSettings | undefined>(undefined);
  protected readonly rate = computed(() => this.settings()?.tax_rate || 0);

  protected readonly isEdit = computed(() => !!this._invoice());
  protected readonly disableSelectTax = computed(() => !this.isEdit() && this.settings()?.include_tax === false);
  protected readonly edited = computed(() => this.withTotals(this.draft.record()));
  protected readonly isComplete = computed(() => !!this.billed() && this.draft.record().items.length > 0);
  protected readonly businessNameLabel = computed(() => {
    const name = !this.isEdit() && this.billed()?.client_business_name;
    return name && html`Invoice the business name "${name}" instead?`;
  });

  ngOnInit(): void {
    void this.run({
      send: this.invoiceService.getSettings,
      busy: null,
      done: null,
      then: (record) => this.settings.set(new InvoiceSettings(record)),
    });
  }

  protected async openSelectClient(): Promise<void> {
    const client = (await this.pick.one(this.billed()?.id, { only: isActiveMainAccount }))?.client;
    if (!client || client.id === this.billed()?.id) return;
    this.billed.set(client);
    this.draft.record().items = [];
    this.enableBusinessName.set(false);
  }

  protected onChooseEmailOption(email_option: string): void {
    const isLater = email_option === Invoice.SEND_EMAIL_SCHEDULE;
    const { mail } = this.draft.record();
    Object.assign(mail, { email_option }, isLater && { scheduletime: formatDate(businessNow(), DATE_TIME_PATTERN) });
  }

  protected async onAddItems(): Promise<void> {
    const picked = await this.dialogs.open(SelectInvoiceItemsModalComponent, {
      client: this.billed(),
      selectedInvoiceItems: this.draft.record().items,
    });
    const form = this.draft.record();
    form.items = appendLines(form.items, picked ?? []);
  }

  protected async onPreview(): Promise<void> {
    const edited = this.edited();
    const answer = await this.run.load(() => this.invoiceService.getInvoicePreview(previewBody(edited)));
    if (!answer) return;
    const data = withExactTotal(cleanPreview(answer), edited);
    await this.dialogs.open(PreviewInvoiceModalComponent, { data, client: this.billed() });
  }

  protected onDelete(invoice: Invoice): void {
    void this.removeInvoice(invoice, this.invoices(), () => this.dialog.close('removed'));
  }

  protected async onSave(): Promise<void> {
    const invoice = this._invoice();
    if (invoice) return this.update(invoice);
    await this.draft.save({
      once: ['invoice', this.billed()?.id],
      send: (form) => this.invoiceService.saveInvoice(saveBody(this.withTotals(form))),
      expect: 'success',
      done: 'Create a new invoice success',
      changes: ['money'],
      next: () => this.dialog.close(),
    });
  }

  private async update({ id }: Invoice): Promise<void> {
    const { record } = this.draft;
    const once = ['invoice email', id] as const;
    // Asked before the save, so that "Cancel" leaves nothing half done.
    if (isMailedNow(record()) && !(await this.run.mayRepeat(once))) return;
    const saved = await this.draft.save({
      send: (form) => this.invoiceService.saveInvoice(saveBody(this.withTotals(form))),
      done: () => {
        if (isMailedNow(record())) return '';
        return record().mail.email_to_client ? `${UPDATED}. Email scheduled` : UPDATED;
      },
      changes: ['money'],
    });
    if (!saved) return;
    if (isMailedNow(record()))
      await this.run({
        once,
        send: () => this.invoiceService.sendEmail(id),
        expect: isMailed,
        done: `${UPDATED}. Email sent`,
        refused: `${UPDATED}. ${EMAIL_FAILED}`,
        changes: ['money'],
      });
    this.dialog.close();
  }

  private withTotals({ stored, mail, items: lines, tax_deduct_type, ...fields }: InvoiceForm) {
    const taxType = this.isEdit() ? tax_deduct_type : this.newTaxType(tax_deduct_type);
    const { items, total } = caculateTax(lines, taxType, this.rate());
    const invoice = stored.with({
      ...fields,
      ...mail,
      tax_deduct_type: taxType,
      client_id: stored.client_id || this.billed()?.id,
      listitem: items.map(toSavedLine),
      total: total.toFixed(2),
    });
    return { invoice, items, enableBusinessName: this.enableBusinessName() };
  }

  /** Where the business charges no tax, a type that was chosen before that was known does not count. */
  private newTaxType(chosen: string): string {
    if (this.disableSelectTax()) return Invoice.TAX_DEDUCT_TYPE_NO_TAX;
    return chosen || this.settings()?.tax_deduct_type || Invoice.TAX_DEDUCT_TYPE_INCLUSIVE;
  }
}
