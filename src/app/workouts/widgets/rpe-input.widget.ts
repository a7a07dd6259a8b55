import { Component, input, model, OnInit } from '@angular/core';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';

/** The bound that a rating lies beyond, if it does. */
function brokenBound(rating: string | number): 0 | 10 | undefined {
  const number = parseFloat(String(rating));
  return number > 10 ? 10 : number < 0 ? 0 : undefined;
}

/** A rating of perceived exertion, kept within 0 to 10: `<app-rpe-input [(control)]="cell.value" />`. */
@Component({
  selector: 'app-rpe-input',
  imports: [OnlyNumberDirective],
  template: `
    <input
      #field
      type="text"
      inputmode="decimal"
      placeholder="0"
      appOnlyNumber
      allowInputDecimal
      allowComma
      [class.underlined]="!recordForm()"
      [attr.id]="id() || null"
      [attr.aria-label]="label()"
      [value]="control()"
      (input)="type(field)"
    />
  `,
  styleUrl: './set-box.scss',
  host: { '[attr.id]': 'null' },
})
export class RpeInputComponent implements OnInit {
  readonly control = model.required<string | number>();
  readonly id = input('');
  readonly label = input('RPE');
  /** Boxed, as in the recorders; otherwise underlined. */
  readonly recordForm = input(false);

  ngOnInit(): void {
    // Deferred: the screen that owns the value is being rendered just now.
    if (brokenBound(this.control()) !== undefined) queueMicrotask(() => this.control.set(''));
  }

  protected type(field: HTMLInputElement): void {
    const typed = field.value.replace(',', '.');
    const rating = brokenBound(typed) ?? typed;
    // The binding sees no change when 10 becomes 105 and 10 again.
    if (field.value !== String(rating)) field.value = String(rating);
    this.control.set(rating);
  }
}
