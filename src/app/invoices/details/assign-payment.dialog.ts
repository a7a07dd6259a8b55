/*
 * Lists a client's payments in a dialog and assigns the chosen one to an invoice. `getData` renews
 * the invoice before the first page, so that `current` can give the amounts now due. A tap on a
 * row sets `selectedId`, and `onSave` sends that payment. A newly added payment takes the same
 * path: the list is loaded again, the new id is selected and `onSave` runs without a further tap.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { withoutTags } from '#core/format/plain-text';
import { PricePipe } from '#core/ui/display/price.pipe';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { Invoice } from '#core/models/payments/invoice';
import { InvoiceAssignPayment } from '#core/models/payments/invoice-assign-payment';
import { Payment } from '#core/models/payments/payment';
import { BusinessService } from '#core/rules/business.service';
import { ListState, listState, LoadPage } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { PaymentCategoryService } from '#payments/data/payment-category.service';
import { PaymentModalComponent } from '#payments/widgets/payment.dialog';
import { InvoiceService } from '../data/invoice.service';

/** Settles an invoice with a recorded payment, or with a new one. */
@Component({
  selector: 'app-invoice-assign-payment-modal',
  imports: [Frame, IonButton, IonIcon, List, ListRow, PlainPipe, PricePipe, Row],
  template: `
    <app-frame
      title="Assign payment"
      [slice]="list"
      [addLabel]="mayAdd && client() && !current().isPaid ? 'New payment' : ''"
      (add)="openAddPaymentModal()"
    >
      <ion-button end aria-label="Assign" [disabled]="!selectedItem()" (click)="onSave()">
        <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
      </ion-button>
      @if (!list.isNoItem) {
        <p class="notify">
          Invoice #{{ invoice().id }} ({{ client()?.full_name | plain }})<br />
          The invoice total is {{ current().total | price }} and the amount outstanding is
          {{ current().remainTotal | price }}
        </p>
      }
      <app-list emptyText="No records found!" moreText="Loading more..." [load]="getData">
        <app-list-row
          *appRow="let row of list"
          isButton
          [title]="row.date"
          [lines]="linesOf(row)"
          [amount]="withoutTags(row.amount)"
          [isChosen]="row === selectedItem()"
          (open)="selectedId.set(row.id)"
        />
      </app-list>
    </app-frame>
  `,
})
export class InvoiceAssignPaymentModalComponent {
  /**
   * The invoice as it was when the dialog opened. Its id is used for requests; amounts are read
   * from `current`.
   */
  readonly invoice = input.required<Invoice>();
  /** The list that it stands in. */
  readonly invoices = input.required<ListState<Invoice>>();
  /**
   * Without a client the list stays empty and no payment can be added.
   */
  readonly client = input<Client>();

  readonly dialog = inject(DialogRef);
  private readonly dialogs = inject(DialogService);
  private readonly invoiceService = inject(InvoiceService);
  private readonly loader = inject(LoaderService);
  private readonly paymentCateService = inject(PaymentCategoryService);
  private readonly run = injectRun();

  /**
   * Asked once, when the dialog is created.
   */
  protected readonly mayAdd = inject(BusinessService).trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION);
  protected readonly withoutTags = withoutTags;
  /**
   * Prefers the copy in the shared list, which `getData` renews, and falls back to the opened
   * invoice when the list does not hold it.
   */
  protected readonly current = computed(() => findById(this.invoices().items, this.invoice().id) ?? this.invoice());
  protected readonly list = listState<InvoiceAssignPayment>({ endsOnEmptyPage: true });
  /**
   * Keeps the id and not the row, so the choice survives a reload that brings new row objects.
   */
  protected readonly selectedId = signal('');
  /**
   * Compares as text, so an id matches whether it is a number or a string. It finds only loaded
   * rows; without a match the Assign button is disabled.
   */
  protected readonly selectedItem = () => this.list.items.find(({ id }) => String(id) === String(this.selectedId()));

  /**
   * Serves the list's own loading and the reload after a payment is added. Only offset 0 renews
   * the invoice, and that is awaited before the payments are requested; later pages go straight to
   * the payments.
   */
  protected readonly getData: LoadPage<InvoiceAssignPayment> = async ({ offset, page }) => {
    // What others have taken for it meanwhile is not due any more.
    if (!offset) await this.invoices().renew(this.invoice());
    const client_id = this.client()?.id;
    // Without a client, gives an empty page instead of asking for payments with no client id.
    return client_id ? this.paymentCateService.getClientAssignPayments({ client_id, offset, page }) : [];
  };

  protected linesOf({ category, category_id, type, clients }: InvoiceAssignPayment) {
    // The id stands in when the category has no name. Parts without a value stay in the returned
    // array as they are.
    const categoryName = category?.name ?? category_id;
    return [categoryName && `Category: ${categoryName}`, type && `Type: ${type}`, clients];
  }

  protected async onSave(): Promise<void> {
    const payment = this.selectedItem();
    // Also reached after adding a payment: if the reloaded rows do not include it, nothing is sent
    // and the dialog stays open.
    if (!payment) return;
    // Uses `outcome` because the code below has to tell a lost answer from a refused one. After a
    // refusal the dialog stays open for another choice.
    const { is } = await this.run.outcome({
      send: () => this.invoiceService.assignPayment(payment.id, this.invoice().id),
      done: 'Payment successfully assigned to invoice!',
      refused: 'Overpayments are not supported.',
      lost: MAY_BE_DONE,
      changes: ['money'],
      next: () => this.dialog.close(),
    });
    // A further payment would start from an amount that may be paid by now.
    if (is === 'lost') this.dialog.close();
  }

  protected async openAddPaymentModal(): Promise<void> {
    // Read once, before the dialog opens, and used both as the starting amount and as the maximum.
    // With 33.37 paid of 100.10, both are 66.73.
    const amount = this.current().remainTotal;
    const result = await this.dialogs.open(PaymentModalComponent, {
      payment: Payment.startFor(this.client(), { amount }),
      allowSelectClient: false,
      options: { maxAmount: amount },
    });
    // Anything but an added payment, such as closing the dialog, leaves the list and the choice
    // alone.
    if (result?.role !== 'added') return;
    // The reload has to finish first, because `selectedItem` can find the new payment only among
    // loaded rows.
    await this.loader.hold(() => this.list.load(this.getData));
    this.selectedId.set(result.id);
    await this.onSave();
  }
}
