import { Directive, ElementRef, inject, input } from '@angular/core';

/**
 * What a step has changed can't be used until it has loaded again: a second tap could charge a second time, and a form
 * would save what it held before. Unlike `inert`, this leaves the keyboard's focus where it is.
 */
@Directive({ selector: '[appStale]', host: { '[class.is-stale]': 'appStale()' } })
export class Stale {
  readonly appStale = input.required<boolean>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The styles keep off the pointer. Screen readers and voice control click without one.
    for (const name of ['click', 'keydown', 'beforeinput'])
      host.addEventListener(name, (event) => this.drop(event), true);
  }

  private drop(event: Event): void {
    if (!this.appStale() || (event as KeyboardEvent).key === 'Tab') return;
    event.preventDefault();
    event.stopPropagation();
  }
}
