import { computed, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { Maskito, MaskitoOptions, maskitoTransform } from '@maskito/core';

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** Shows digits in groups and reports them alone: `<input mask="0000 000" [(digits)]="form.phone" />`. */
@Directive({ selector: 'input[digits]', host: { inputmode: 'numeric', autocomplete: 'off' } })
export class DigitsDirective {
  readonly digits = input.required<string>();
  /** A "0" for each digit. Without a mask there is no limit. */
  readonly mask = input('');
  readonly digitsChange = output<string>();

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  /** A stored number that is too long is shown whole: cut, it would look right and be refused. */
  private readonly excess = computed(() => Math.max(0, this.digits().length - this.mask().replace(/[^0]/g, '').length));
  private readonly options = computed((): MaskitoOptions => ({
    mask: this.mask()
      ? [...this.mask(), ...'0'.repeat(this.excess())].map((sign) => (sign === '0' ? /\d/ : sign))
      : /^\d*$/,
    preprocessors: [({ elementState, data }) => ({ elementState, data: digitsOf(data) })],
  }));

  constructor() {
    effect((onCleanup) => {
      const mask = new Maskito(this.field, this.options());
      // Added after the mask's own listener, so that it reads the corrected text.
      const report = () => this.digitsChange.emit(digitsOf(this.field.value));
      this.field.addEventListener('input', report);
      onCleanup(() => {
        mask.destroy();
        this.field.removeEventListener('input', report);
      });
    });
    effect(() => {
      if (digitsOf(this.field.value) !== this.digits())
        this.field.value = maskitoTransform(this.digits(), this.options());
    });
  }
}
