import { Directive, input } from '@angular/core';

/** Blocks typing once the box is full. A pasted text must be cut by the owner of the box. */
@Directive({ selector: 'input[limit-to], textarea[limit-to]', host: { '(keypress)': '_onKeypress($event)' } })
export class LimitToDirective {
  readonly limitTo = input.required<number | string>({ alias: 'limit-to' });

  protected _onKeypress(event: Event): void {
    if ((event.target as HTMLInputElement).value.length === parseFloat(String(this.limitTo()))) event.preventDefault();
  }
}
