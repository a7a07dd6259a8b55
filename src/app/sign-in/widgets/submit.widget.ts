import { Component, ElementRef, inject, output } from '@angular/core';
import { StateService } from '#core/state/state.service';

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
  host: { novalidate: '', '(submit)': 'submit($event)' },
})
export class Submit {
  readonly send = output<HTMLFormElement>();
  private readonly element = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;
  private readonly state = inject(StateService);

  protected submit(event: Event): void {
    event.preventDefault();
    // A keyboard reaches what the busy layer keeps fingers from.
    const { isLoading, isLoadingScreen } = this.state.globalState;
    if (!isLoading && !isLoadingScreen) this.send.emit(this.element);
  }
}
