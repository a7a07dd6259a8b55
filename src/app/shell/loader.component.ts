import { Component, inject } from '@angular/core';
import { LoaderService } from '#core/feedback/loader.service';
import { StateService } from '#core/state/state.service';

/** Blocks every touch while a request is in flight. While the brand loads, it hides the page as well. */
@Component({
  selector: 'app-loader-component',
  host: { role: 'status', 'aria-label': 'Please wait', '[class.is-cover]': 'state.globalState.isShowLoadingCover' },
  template: `
    <div class="ring"></div>
    @if (loader.giveUp(); as giveUp) {
      <button (click)="giveUp()">Cancel</button>
    }
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: 999999;
      display: grid;
      place-content: center;
      place-items: center;
      gap: var(--space-4);
      background: rgb(0 0 0 / 10%);
    }

    /* Comes late: most files are sent by then. */
    button {
      min-height: var(--touch);
      padding: 0 var(--space-4);
      border-radius: var(--round-s);
      color: var(--ink);
      font-weight: 600;
      background: var(--surface);
      animation: appear 0.3s 5s backwards;
    }

    @keyframes appear {
      from {
        visibility: hidden;
        opacity: 0;
      }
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
  protected readonly loader = inject(LoaderService);
  protected readonly state = inject(StateService);
}
