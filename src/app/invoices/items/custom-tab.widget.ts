import { Component, inject, output } from '@angular/core';
import { ToastService } from '#core/feedback/toast.service';
import { roundMoney } from '#core/format/money';
import { InvoiceCharge } from '#core/models/payments/invoice';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { injectCurrency } from '#payments/data/currency';
import { customLine } from '../data/invoice-lines';

/** Makes a line from a description and a price. */
@Component({
  selector: 'app-custom-tab',
  imports: [Card, Field, NumberControlComponent, TextDirective],
  template: `
    <app-card>
      <app-field label="Description">
        <input placeholder="Product/Item description" maxlength="500" [(text)]="form.description" />
      </app-field>
      <app-field label="Price"
        ><app-number-control decimal fullWidth [prefix]="currency.sign()" [(model)]="form.price"
      /></app-field>
    </app-card>
  `,
})
export class CustomTab {
  readonly created = output<InvoiceCharge>();

  private readonly toast = inject(ToastService);
  protected readonly currency = injectCurrency();
  protected readonly form = live({ description: '', price: null as number | null });
  /** A line that is not yet made. */
  readonly isTyped = () => !!(this.form.description || this.form.price);

  onSave(): void {
    const description = this.form.description;
    const price = roundMoney(this.form.price);
    if (!price) return void this.toast.danger('Enter a price');
    if (!description) return void this.toast.danger('Enter a description');
    this.created.emit(customLine(description, price));
    Object.assign(this.form, { description: '', price: null });
    this.toast.info('Custom item created');
  }
}
