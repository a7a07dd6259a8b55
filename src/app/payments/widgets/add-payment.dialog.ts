/*
 * Puts the payment editor and the charge editor behind two tabs, in one frame with a single Save
 * button. The active tab decides which editor is the current one, and Save is passed on to it. On
 * a tab change the chosen client is carried from one editor to the other. Without the permission
 * to take payments the payment editor isn't created, and the dialog is for charges alone.
 */
import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Trainer } from '#core/models/account/trainer';
import { Payment } from '#core/models/payments/payment';
import { Transaction } from '#core/models/payments/transaction';
import { BusinessService } from '#core/rules/business.service';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { FinanceResult, PaymentLink } from '../data/finances.service';
import { CustomChargeModalComponent } from './custom-charge.dialog';
import { PaymentModalComponent } from './payment.dialog';

const [PAYMENT, CHARGE] = ['payment', 'customchagre'];

/** A new payment or a new charge. Both editors stay alive, so switching tabs keeps what was typed. */
@Component({
  selector: 'app-add-payment-modal',
  imports: [CustomChargeModalComponent, Frame, PaymentModalComponent, TabStrip],
  template: `
    <app-frame [title]="title()" action="Save" (confirm)="onSave()">
      @if (mayPay && !onlyPayment()) {
        <app-tab-strip below [tabs]="TABS" [active]="activeTab()" (activeChange)="onTabChange($event)" />
      }
      @if (mayPay) {
        <app-payment-modal
          noHeader
          [hidden]="!isPaymentTab()"
          [payment]="payment()"
          [allowSelectClient]="allowSelectClient()"
          [extraParams]="extraParams()"
          [disableAmount]="disableAmount()"
        />
      }
      @if (!mayPay || !onlyPayment()) {
        <app-custom-charge-modal
          noHeader
          [hidden]="isPaymentTab()"
          [transaction]="charge()"
          [allowSelectClient]="allowSelectClient()"
        />
      }
    </app-frame>
  `,
})
export class AddPaymentModalComponent {
  readonly payment = input(Payment.startFor());
  /** By default a charge of today for the payment's client. */
  readonly transaction = input<Transaction>();
  readonly allowSelectClient = input(false);
  /**
   * Leaves out the tabs and the charge editor, but only with the permission to take payments.
   * Without it the charge form shows all the same.
   */
  readonly onlyPayment = input(false);
  readonly extraParams = input<PaymentLink>({});
  readonly disableAmount = input(false);

  /** Closed by the editor that saves. */
  readonly dialog = inject<DialogRef<FinanceResult>>(DialogRef);
  /**
   * Undefined while the template leaves the editor out, hence the `?.` wherever `editor` is used.
   */
  private readonly paymentEditor = viewChild(PaymentModalComponent);
  private readonly chargeEditor = viewChild(CustomChargeModalComponent);

  protected readonly TABS = [
    { key: PAYMENT, title: 'New payment' },
    { key: CHARGE, title: 'New charge' },
  ];
  protected readonly mayPay = inject(BusinessService).trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION);
  /**
   * Without the permission there is no tab strip, so the charge tab that is set here stays active.
   */
  protected readonly activeTab = signal(this.mayPay ? PAYMENT : CHARGE);
  protected readonly isPaymentTab = computed(() => this.activeTab() === PAYMENT);
  protected readonly charge = computed(() => this.transaction() ?? new Transaction({ client: this.payment().client }));
  protected readonly title = computed(() => {
    if (!this.mayPay) return 'New charge';
    return this.onlyPayment() ? 'New payment' : 'New transaction';
  });
  /**
   * Looks at the tab first, so a hidden editor is never the one that saves, although it is alive.
   */
  private readonly editor = computed(() => (this.isPaymentTab() ? this.paymentEditor() : this.chargeEditor()));

  protected onTabChange(tab: string): void {
    // Read before the tab changes: `editor` follows `activeTab`, so after the `set` it yields the
    // other editor, and the client would be read from the very form that is to receive it.
    const client = this.editor()?.draft.record().client;
    this.activeTab.set(tab);
    void this.editor()?.setClient(client);
  }

  protected onSave(): void {
    this.editor()?.onSave();
  }
}
