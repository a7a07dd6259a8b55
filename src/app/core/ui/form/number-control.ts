import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Text } from '../../format/markup';
import { ServerPipe } from '../display/name.pipe';
import { clamp, Entry, NumberRange, numberText, readNumber } from './number-rules';
import { OnlyNumberDirective } from './only-number.directive';

/**
 * A field for a number: `<app-number-control decimal prefix="$" [(model)]="form.cost" />`. It is as wide as its number,
 * or as the row of a form. An emptied field gives null.
 */
@Component({
  selector: 'app-number-control',
  imports: [OnlyNumberDirective, ServerPipe],
  host: { class: 'control', '[class.full-width]': 'fullWidth()', '(click)': 'field().nativeElement.focus()' },
  template: `
    @if (prefix()) {
      <span [innerHTML]="prefix() | server"></span>
    }
    <input
      #field
      type="text"
      autocomplete="off"
      appOnlyNumber
      [allowInputDecimal]="decimal()"
      [allowComma]="decimal()"
      [inputMode]="decimal() ? 'decimal' : 'numeric'"
      [attr.id]="controlId()"
      [placeholder]="placeholder()"
      [disabled]="disabled()"
      [value]="text()"
      [style.min-width.ch]="(text().length || 1) + 1"
      (input)="type(field)"
      (change)="enter(field)"
      (blur)="isTyped() && enter(field)"
    />
    @if (suffix()) {
      <span [innerHTML]="suffix() | server"></span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      gap: var(--space-1);
      align-items: center;
      width: auto;
      cursor: text;
    }

    :host(.full-width) {
      width: 100%;
    }

    input {
      flex: 1;
      width: 0;
      padding: 0;
      color: inherit;
      font: inherit;
      background: none;
      border: 0;
      outline: 0;
    }

    span {
      color: var(--ink-soft);
    }
  `,
})
export class NumberControlComponent {
  readonly model = input<number | string | null>();
  readonly decimal = input(false, { transform: booleanAttribute });
  readonly prefix = input<Text>('');
  readonly suffix = input<Text>('');
  readonly min = input<number | null>();
  readonly max = input<number | null>();
  readonly placeholder = input('0');
  readonly fullWidth = input(false, { transform: booleanAttribute });
  readonly controlId = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly modelChange = output<number | null>();

  protected readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly range = computed(() => ({ min: this.min(), max: this.max() }));
  /** Typed but not committed yet. Some browsers fire no `change` event after a script has corrected the text. */
  protected readonly isTyped = signal(false);
  /** What is typed, and afterwards the model: the tap that commits a number may also have emptied the form. */
  protected readonly text = linkedSignal<readonly [boolean, Entry, NumberRange], string>({
    source: () => [this.isTyped(), this.model(), this.range()],
    // Only amounts have a decimal mark and something before it: the currency.
    computation: ([isTyped, model, range], before) =>
      isTyped && before ? before.value : numberText(model, range, this.decimal() && !!this.prefix()),
  });

  constructor() {
    // On a phone, tapping a button may not blur the input: commit the number before the button's handler reads it.
    const leave = ({ target }: Event) => {
      const field = this.field().nativeElement;
      if (document.activeElement === field && target !== field) field.blur();
    };
    document.addEventListener('click', leave, true);
    inject(DestroyRef).onDestroy(() => document.removeEventListener('click', leave, true));
  }

  /** Only the maximum applies while typing: on the way to 25 the field holds a 2, whatever the minimum is. */
  protected type(field: HTMLInputElement): void {
    this.isTyped.set(true);
    const number = readNumber(field.value);
    const allowed = clamp(number, { max: this.max() });
    this.show(field, allowed === number ? field.value : String(allowed));
  }

  protected enter(field: HTMLInputElement): void {
    const number = clamp(readNumber(field.value), this.range());
    this.show(field, String(number ?? ''));
    this.isTyped.set(false);
    this.modelChange.emit(number);
  }

  private show(field: HTMLInputElement, text: string): void {
    field.value = text;
    this.text.set(text);
  }
}
