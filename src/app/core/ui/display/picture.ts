import { Component, input } from '@angular/core';

/** A picture of `pictures.svg`, in the brand's two colours. */
@Component({
  selector: 'app-picture',
  template: `<svg aria-hidden="true"><use [attr.href]="'assets/img/pictures.svg#' + name()" /></svg>`,
  styles: `
    :host {
      --accent: var(--picture-second);
      flex: none;
      width: 72px;
      height: 72px;
      color: var(--picture);
    }

    svg {
      display: block;
      width: 100%;
      height: 100%;
    }
  `,
})
export class Picture {
  readonly name = input.required<string>();
}
