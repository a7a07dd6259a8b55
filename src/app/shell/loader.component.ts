import { Component, inject } from '@angular/core';
import { StateService } from '#core/state/state.service';

/** Blocks every touch while a request is in flight. While the brand loads, it hides the page as well. */
@Component({
  selector: 'app-loader-component',
  host: { role: 'status', 'aria-label': 'Please wait', '[class.is-cover]': 'state.globalState.isShowLoadingCover' },
  template: `<div class="ring"></div>`,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: 999999;
      display: grid;
      place-items: center;
      background: rgb(0 0 0 / 10%);
    }

    /* Not ion-spinner, which would add to the initial bundle. */
    .ring {
      width: 32px;
      height: 32px;
      border: 2px solid;
      border-bottom-color: transparent;
      border-left-color: transparent;
      border-radius: 50%;
      animation: turn 0.75s linear infinite;
    }

    :host(.is-cover) {
      color: var(--brand-label-color);
      background: linear-gradient(var(--brand-color), var(--brand-second-color));
    }
  `,
})
export class LoaderComponent {
  protected readonly state = inject(StateService);
}
