import { Component, computed, inject, input, OnInit } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Amount, roundMoney } from '#core/format/money';
import { Payment } from '#core/models/payments/payment';
import { PaymentType } from '#core/models/payments/payment-type';
import { Transaction } from '#core/models/payments/transaction';
import { live } from '#core/state/live';
import { NamePipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectCurrency } from '../data/currency';
import { FinancesService, Refund } from '../data/finances.service';
import { isRefundable, refundDeed, refundedText, refundQuestion } from '../data/payment-steps';
import { injectRun } from '#core/feedback/run';

interface RefundForm {
  amount: Amount;
  reason: string;
}

/** Refunds a payment, wholly or in part. GoCardless refunds only in full. */
@Component({
  selector: 'app-refund-modal',
  imports: [Card, Field, Frame, NamePipe, NumberControlComponent, TextDirective],
  template: `
    <app-frame title="Refund payment" action="Refund" isDanger (confirm)="onRefund()">
      @if (isGocardless()) {
        <app-card isPadded><p [innerHTML]="question() | name"></p></app-card>
      } @else {
        @if (REFUNDABLE.includes(payment().type_id ?? '')) {
          <p class="notify">Stripe refunds take 5-10 days to appear on a member's statement</p>
        }
        <app-card>
          <app-field label="Amount" isRequired [isWrong]="marks.wrong().has('amount')">
            <app-number-control decimal [prefix]="currency.sign()" [max]="maximum()" [(model)]="form.amount" />
          </app-field>
          <app-field label="Reason"><input [(text)]="form.reason" /></app-field>
        </app-card>
      }
    </app-frame>
  `,
})
export class RefundModalComponent implements OnInit {
  readonly payment = input.required<Payment>();
  /** The statement row that it was opened from. */
  readonly transaction = input<Transaction>();

  readonly dialog = inject<DialogRef<Refund>>(DialogRef);
  private readonly finances = inject(FinancesService);
  private readonly run = injectRun();
  protected readonly currency = injectCurrency();

  protected readonly REFUNDABLE = PaymentType.REFUNDABLE;
  protected readonly form = live<RefundForm>({ amount: null, reason: '' });
  protected readonly maximum = computed(() => roundMoney(this.payment().amount));
  protected readonly isGocardless = computed(() => this.payment().type_id === PaymentType.GOCARDLESS);
  protected readonly question = computed(() => refundQuestion(this.payment(), this.currency.sign()));
  protected readonly marks = injectMarks<RefundForm>(() => {
    const sign = this.currency.sign();
    const message = `Invalid amount value. The amount cannot be less than ${sign}1 or more than ${sign}${this.maximum()}`;
    return [{ field: 'amount', isBroken: ({ amount }) => !isRefundable(amount, this.payment()), message }];
  });

  ngOnInit(): void {
    this.form.amount = this.maximum();
  }

  protected onRefund(): void {
    if (!this.marks.check(this.form)) return;
    const id = this.transaction()?.id || this.payment().id!;
    const amount = roundMoney(this.form.amount);
    void this.run({
      // A statement row may have an id of its own.
      once: refundDeed(this.payment().id || id),
      send: () => this.finances.refundPaymentStripe({ id, amount, reason: this.form.reason || undefined }),
      expect: 'success',
      done: refundedText(this.payment(), amount),
      changes: ['money'],
      next: () => this.dialog.close({ id, amount }),
    });
  }
}
