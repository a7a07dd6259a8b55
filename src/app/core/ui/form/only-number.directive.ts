import { booleanAttribute, Directive, ElementRef, inject, input, signal } from '@angular/core';
import { digitsAndPoints, isTypable, withPoint } from './number-rules';

/** Keeps a text field to digits, and to the decimal point where it is allowed: `<input appOnlyNumber />`. */
@Directive({
  selector: 'input[appOnlyNumber]',
  host: { '(beforeinput)': 'filter($event)', '(paste)': 'paste($event)', '(blur)': 'clean()' },
})
export class OnlyNumberDirective {
  readonly allowInputDecimal = input(false, { transform: booleanAttribute });
  /** For a field that reads a comma as a decimal point: many phone keypads offer only the comma. */
  readonly allowComma = input(false, { transform: booleanAttribute });
  readonly allowMinus = input(false, { transform: booleanAttribute });

  /** What was typed last, if it was refused. */
  private readonly refused = signal('');
  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  /** Checks the inserted text, not the key: phones do not report keys, and control keys are harmless. */
  protected filter(event: Event): void {
    const marks =
      (this.allowInputDecimal() ? '.' : '') + (this.allowComma() ? ',' : '') + (this.allowMinus() ? '-' : '');
    const text = (event as InputEvent).data ?? '';
    // The point of "Fr. 12" goes with its letters, but not one that follows a digit and a slip of the finger.
    const isWordEnd = text === '.' && !this.field.selectionStart && /\p{L}/u.test(this.refused());
    const isRefused = !isTypable(text, marks) || isWordEnd;
    this.refused.set(isRefused ? text : '');
    if (isRefused) event.preventDefault();
  }

  protected paste(event: ClipboardEvent): void {
    event.preventDefault();
    this.set(event.clipboardData?.getData('text') ?? '');
  }

  /** Cleans text that was not typed, such as a paste. An accepted comma stays: 2,5 is not 25. */
  protected clean(): void {
    const { value } = this.field;
    if (!isTypable(value, (this.allowComma() ? '.,' : '.') + (this.allowMinus() ? '-' : ''))) this.set(value);
  }

  /** Notifies the field's bindings, as typing would. */
  protected set(text: string): void {
    const number = digitsAndPoints(this.allowComma() ? withPoint(text) : text, this.allowMinus());
    if (number === this.field.value) return;
    this.field.value = number;
    for (const name of ['input', 'change']) this.field.dispatchEvent(new Event(name, { bubbles: true }));
  }
}
