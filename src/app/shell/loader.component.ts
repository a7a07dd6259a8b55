import { Component, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { StateService } from '../core/state/state.service';

/** Takes every touch while something is under way. While the brand loads, it hides the page as well. */
@Component({
  selector: 'app-loader-component',
  imports: [IonSpinner],
  host: { role: 'status', '[class.is-cover]': 'state.globalState.isShowLoadingCover' },
  template: `<ion-spinner name="crescent" aria-label="Please wait" />`,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: 999999;
      display: grid;
      place-items: center;
      background: rgb(0 0 0 / 10%);
    }

    :host(.is-cover) {
      --ion-color-base: var(--brand-label-color);
      color: var(--brand-label-color);
      background: linear-gradient(var(--brand-color), var(--brand-second-color));
    }
  `,
})
export class LoaderComponent {
  protected readonly state = inject(StateService);
}
