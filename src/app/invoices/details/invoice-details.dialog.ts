/*
 * Shows the server's document of one invoice with its payments, and runs the actions on it. `load`
 * fetches the document and, for a trainer, starts reading the payments beside it. `shown` joins
 * the invoice from the list with the document's status, and feeds both the badges and the menu. A
 * menu choice comes back as the name of a method here, which `openActions` calls. Mailing and
 * removing close the dialog afterwards, while editing and assigning a payment open another one on
 * top.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { SharedDocument } from '#core/models/clients/shared-document';
import { Invoice, InvoiceHistoryView } from '#core/models/payments/invoice';
import { Transaction } from '#core/models/payments/transaction';
import { newTab } from '#core/native/open-outside';
import { itemState } from '#core/state/item-state';
import { ListState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { Loaded } from '#core/ui/lists/loaded';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { SharedDocumentService } from '#documents/data/shared-document.service';
import { TransactionItemComponent } from '#payments/widgets/transaction-item.widget';
import { documentId, invoiceMenu } from '../data/invoice-rules';
import { EMAIL_FAILED, injectRemoveInvoice, isMailed } from '../data/invoice-steps';
import { InvoiceService } from '../data/invoice.service';
import { AddInvoiceModalComponent } from '../editor/add-invoice.dialog';
import { InvoiceAssignPaymentModalComponent } from './assign-payment.dialog';
import { PreviewInvoiceComponent } from './preview-invoice.widget';

/** A saved invoice with its payments, and what can be done with it. A client can only read and download it. */
@Component({
  selector: 'app-invoice-details-component',
  imports: [Card, Frame, IonButton, IonIcon, Loaded, PreviewInvoiceComponent, ReloadFailed, TransactionItemComponent],
  template: `
    <app-frame
      title="Invoice preview"
      [action]="isClientApp() ? undefined : 'Send'"
      [slice]="invoiceHistory"
      (confirm)="onSendEmail()"
    >
      <ion-button end aria-label="Actions" (click)="openActions()">
        <ion-icon slot="icon-only" name="ellipsis-vertical-outline" aria-hidden="true" />
      </ion-button>
      <app-loaded [slice]="invoiceHistory" [load]="load">
        <ng-template>
          <app-preview-invoice [data]="invoiceHistory.setting" [invoice]="shown()" [isClientApp]="isClientApp()" />
          @if (payments.isFailed) {
            <app-reload-failed [text]="'Payments: ' + payments.failure" (again)="readPayments()" />
          } @else if (payments.isInit && payments.setting.length) {
            <app-card heading="Payments">
              @for (payment of payments.setting; track $index) {
                <app-transaction-item-component [transaction]="payment" />
              }
            </app-card>
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class InvoiceDetailsComponent {
  /**
   * The invoice as it was opened. Its id identifies it in requests; `current` has the newer
   * values.
   */
  readonly invoice = input.required<Invoice>();
  /** The list that it stands in. */
  readonly invoices = input.required<ListState<Invoice>>();
  readonly client = input<Client>();
  /**
   * When set, there is no Send button, the menu offers only the download, payments are not read,
   * and the document is requested by its number.
   */
  readonly isClientApp = input(false);

  readonly dialog = inject(DialogRef);
  private readonly dialogs = inject(DialogService);
  private readonly invoiceService = inject(InvoiceService);
  private readonly sharedDocumentService = inject(SharedDocumentService);
  private readonly openMenu = injectMenu();
  private readonly removeInvoice = injectRemoveInvoice();
  private readonly run = injectRun();

  /**
   * Follows 'money', the same name that `onSendEmail` and the dialog for assigning payments give
   * in their `changes`.
   */
  protected readonly invoiceHistory = itemState<InvoiceHistoryView>({ follows: ['money'] });
  /**
   * Kept apart from the document, so that a failure here shows its own message with a retry while
   * the document stays readable.
   */
  protected readonly payments = itemState<readonly Transaction[]>();
  /**
   * Takes the copy from the shared list, where edits and renewals arrive, and the opened invoice
   * when the list does not hold it.
   */
  private readonly current = computed(() => findById(this.invoices().items, this.invoice().id) ?? this.invoice());
  /** The document's status is the newer one: an edit can make a paid invoice part paid. */
  protected readonly shown = computed(() =>
    this.current().with({
      status: Invoice.EMAIL_STATES[this.invoiceHistory.setting.status ?? ''] ?? this.current().status,
    }),
  );

  /**
   * The payments are started but not awaited, so a slow or failed read does not hold up the
   * document. Loading the document again also reads them again.
   */
  protected readonly load = async () => {
    if (!this.isClientApp()) this.readPayments();
    return dataOf(await this.invoiceService.getPreview(documentId(this.invoice(), this.isClientApp())));
  };

  /**
   * The menu is built from `shown` at the moment of opening, so an invoice that has been paid
   * meanwhile no longer offers to assign a payment.
   */
  protected async openActions(): Promise<void> {
    const chosen = await this.openMenu(`Invoice #${this.invoice().id}`, invoiceMenu(this.shown(), this.isClientApp()));
    // The keys of `invoiceMenu` are method names of this class. `onEdit`, `onDelete`, `onDownload`
    // and `onAssignPayment` are called only through this line, so a search for their callers finds
    // nothing else.
    if (chosen) await this[chosen]();
  }

  /**
   * Reached from the Send button and from the menu. Both ask for confirmation first.
   */
  protected async onSendEmail(): Promise<void> {
    await this.run({
      ask: { header: 'Email confirmation', message: 'Are you sure you want to email this invoice to the client?' },
      once: ['invoice email', this.invoice().id],
      send: () => this.invoiceService.sendEmail(this.invoice().id),
      expect: isMailed,
      done: 'Invoice email sent',
      refused: EMAIL_FAILED,
      changes: ['money'],
      next: () => this.dialog.close(),
    });
  }

  /**
   * The question, the request and the messages come from `injectRemoveInvoice`; this adds only the
   * closing of the dialog.
   */
  protected async onDelete(): Promise<void> {
    await this.removeInvoice(this.invoice(), this.invoices(), () => this.dialog.close());
  }

  protected async onDownload(): Promise<void> {
    // Opened before the request, because browsers may block a tab that is opened only after
    // waiting. There may be no tab, hence `tab?.` below.
    const tab = newTab();
    // The empty object stands in when the load gives no result, so that case ends at the check for
    // `original_file`.
    const { original_file, filesize, web_path, file_name, extension } =
      (await this.run.load(() => this.invoiceService.getInvoicePdf(this.invoice().id))) ?? {};
    // Without a file, the tab opened above would be left behind.
    if (!original_file) return tab?.close();
    const file = new SharedDocument({ original_file, filesize, web_path, extension, public_filename: file_name });
    await this.sharedDocumentService.download(file, true, tab);
  }

  protected async onEdit(): Promise<void> {
    // Starts from the list's copy, so a second edit builds on the first and not on the invoice as
    // it was opened.
    const result = await this.dialogs.open(AddInvoiceModalComponent, {
      _invoice: this.current(),
      invoices: this.invoices(),
      client: this.client(),
    });
    // After a removal in the editor there is no invoice left to show here.
    if (result === 'removed') this.dialog.close();
  }

  protected async onAssignPayment(): Promise<void> {
    // Passing the opened invoice is enough, since that dialog looks up the newer copy in
    // `invoices` itself.
    const inputs = { invoice: this.invoice(), invoices: this.invoices(), client: this.client() };
    await this.dialogs.open(InvoiceAssignPaymentModalComponent, inputs);
  }

  /**
   * Also called by the retry under a failed read. The rows are turned into payment transactions,
   * with the type as description, so that the transaction widget can draw them.
   */
  protected readPayments(): void {
    void this.payments.load(async () => {
      const rows = await this.invoiceService.getInvoicePayments({ iid: this.invoice().id });
      return rows.map(({ date, amount, type }) => new Transaction({ date, amount, is_payment: 1, description: type }));
    });
  }
}
