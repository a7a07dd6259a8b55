import { Component, computed, ElementRef, input, model, viewChildren } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { toAmount } from '#core/format/money';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Invoice, InvoiceCharge } from '#core/models/payments/invoice';
import { Facts } from '#core/ui/display/facts';
import { NamePipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { readNumber } from '#core/ui/form/number-rules';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { caculateTax, costAfterChange } from '../data/invoice-tax';

/** The lines of the editor, with their tax and total. */
@Component({
  selector: 'app-invoice-lines',
  imports: [Card, Facts, Field, IonIcon, NamePipe, OnlyNumberDirective, TextDirective],
  host: { '(document:pointerdown)': 'commitAmount($event)' },
  template: `
    <app-card>
      @for (item of totals().items; track $index) {
        <div class="line">
          @if (item.editing) {
            <div class="what">
              <app-field label="Description">
                <input [text]="item.description" (textChange)="change($index, { description: $event })" />
              </app-field>
              <app-field label="Amount">
                <!-- A discount needs a minus, which the number control and a phone's keypad for decimals lack. -->
                <input
                  #amount
                  autocomplete="off"
                  appOnlyNumber
                  allowInputDecimal
                  allowComma
                  allowMinus
                  [value]="toAmount(item.charge)"
                  (change)="onChangeCharge($index, readNumber(amount.value))"
                />
              </app-field>
            </div>
          } @else {
            <span class="what text" [innerHTML]="item.description | name"></span>
            <strong>{{ price(item.charge) }}</strong>
          }
          <button
            type="button"
            class="icon-button"
            [attr.aria-label]="item.editing ? 'Done' : 'Edit line'"
            (click)="change($index, { editing: !item.editing || undefined })"
          >
            <ion-icon [name]="item.editing ? 'checkmark-outline' : 'create-outline'" aria-hidden="true" />
          </button>
          <button type="button" class="icon-button" aria-label="Remove line" (click)="remove($index)">
            <ion-icon name="trash-outline" color="danger" aria-hidden="true" />
          </button>
        </div>
      }
      <app-facts [facts]="facts()" />
    </app-card>
  `,
  styles: `
    .line {
      display: flex;
      align-items: center;
    }

    .what {
      flex: 1;
      min-width: 0;
    }

    .text {
      padding: var(--space-3) var(--space-4);
      overflow-wrap: anywhere;
    }
  `,
})
export class InvoiceLines {
  readonly items = model.required<readonly InvoiceCharge[]>();
  readonly taxType = input.required<string>();
  readonly rate = input.required<number>();

  private readonly amountFields = viewChildren<ElementRef<HTMLInputElement>>('amount');
  protected readonly price = injectPrice();
  protected readonly readNumber = readNumber;
  protected readonly toAmount = toAmount;
  protected readonly totals = computed(() => caculateTax(this.items(), this.taxType(), this.rate()));
  protected readonly facts = computed(() => {
    const { tax, taxText, total } = this.totals();
    return [
      { label: taxText, value: this.taxType() !== Invoice.TAX_DEDUCT_TYPE_NO_TAX && this.price(tax) },
      { label: 'Total', value: this.price(total), isTotal: true },
    ];
  });

  protected change(index: number, changes: Partial<InvoiceCharge>): void {
    this.items.update((items) => items.map((item, at) => (at === index ? { ...item, ...changes } : item)));
  }

  /** On a phone, tapping a button may not blur the field: Save and the preview would take the old amount. */
  protected commitAmount({ target }: Event): void {
    for (const { nativeElement: field } of this.amountFields()) if (field !== target) field.blur();
  }

  protected onChangeCharge(index: number, amount: number | null): void {
    this.change(index, { original_cost: costAfterChange(this.totals().items[index]!, amount) });
  }

  protected remove(index: number): void {
    this.items.update((items) => items.filter((_, at) => at !== index));
  }
}
