import { Component, ElementRef, inject, output } from '@angular/core';

/**
 * A form that Enter sends, wherever its button stands: `<form (send)="save()">`. It hands itself over, for what a
 * password manager filled in is in its fields before anybody is told.
 */
@Component({
  selector: 'form[send]',
  template: `
    <ng-content />
    <button type="submit" class="only-read" tabindex="-1" aria-hidden="true"></button>
  `,
  host: { novalidate: '', '(submit)': '$event.preventDefault(); send.emit(element)' },
})
export class Submit {
  readonly send = output<HTMLFormElement>();
  protected readonly element = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;
}
