import { Directive } from '@angular/core';
import { onEnter } from './on-enter';

/** The base of a page: `ngOnEnter` runs each time the page is shown. */
@Directive()
export abstract class RouteEnterPage {
  constructor() {
    onEnter(() => this.ngOnEnter());
  }

  abstract ngOnEnter(): void;
}
