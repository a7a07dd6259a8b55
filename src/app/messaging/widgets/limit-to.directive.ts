import { Directive, input } from '@angular/core';

/** Refuses a typed character once the box is full. What a paste adds is the owner's to cut. */
@Directive({ selector: 'input[limit-to], textarea[limit-to]', host: { '(keypress)': '_onKeypress($event)' } })
export class LimitToDirective {
  readonly limitTo = input.required<number | string>({ alias: 'limit-to' });

  protected _onKeypress(event: Event): void {
    if ((event.target as HTMLInputElement).value.length === parseFloat(String(this.limitTo()))) event.preventDefault();
  }
}
