import { afterNextRender, Directive, inject, input } from '@angular/core';
import { Refreshable } from '#core/page/refreshable';

/** Gives the slide around it a pull to refresh, where no list or loaded record does. */
@Directive({ selector: '[appOnPull]' })
export class OnPull {
  readonly appOnPull = input.required<() => Promise<unknown>>();

  constructor() {
    const { refresh } = inject(Refreshable);
    afterNextRender(() => refresh.set(this.appOnPull()));
  }
}
