import { Component, ElementRef, inject, output } from '@angular/core';
import { StateService } from '#core/state/state.service';

/**
 * A form that Enter submits, wherever its button is: `<form (send)="save()">`. It emits its element, since a password
 * manager may fill in the fields without an input event.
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
    // The busy layer blocks taps, but not the keyboard.
    const { isLoading, isLoadingScreen } = this.state.globalState;
    if (!isLoading && !isLoadingScreen) this.send.emit(this.element);
  }
}
