/*
 * Offers two choices and closes its dialog with the answer: isClient is false for the trainer's
 * button and true for the client's. It keeps no state and navigates nowhere, so acting on the
 * answer is up to the opener.
 */
import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '../../core/feedback/dialog.service';

/** Asks a visitor of the app without a brand which road to take. */
@Component({
  selector: 'app-who-are-you-modal',
  imports: [IonIcon],
  host: { class: 'ion-page' },
  template: `
    <button class="close" aria-label="Close" (click)="dialog.close()">
      <ion-icon name="close-outline" aria-hidden="true" />
    </button>
    <h2>Who are you?</h2>
    <div class="choices">
      <button (click)="dialog.close({ isClient: false })">
        <img src="assets/img/trainer.png" alt="" width="96" height="96" />
        <span>Personal Trainer</span>
      </button>
      <button (click)="dialog.close({ isClient: true })">
        <img src="assets/img/client.png" alt="" width="96" height="96" />
        <span>Client<br />of a trainer</span>
      </button>
    </div>
  `,
  styles: `
    :host {
      padding: var(--space-5) var(--space-4);
      background: var(--surface);
    }

    h2 {
      margin: 0 0 var(--space-5);
      font-size: var(--text-xl);
      font-weight: 700;
      text-align: center;
    }

    button {
      color: var(--ink);
      font: inherit;
      font-weight: 600;
      background: none;
    }

    .close {
      position: absolute;
      top: 0;
      right: 0;
      width: var(--touch);
      height: var(--touch);
      font-size: 22px;
    }

    .choices {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-3);
    }

    .choices button {
      display: grid;
      gap: var(--space-3);
      justify-items: center;
      align-content: start;
      padding: var(--space-4) var(--space-2);
      border: 1px solid var(--line);
      border-radius: var(--round);

      &:active {
        background: var(--gray-background);
      }
    }
  `,
})
export class WhoAreYouModalComponent {
  /**
   * The cross calls close without a value, so an opener has three outcomes to tell apart: true,
   * false and no answer. Testing only whether isClient is truthy would treat a visitor who closed
   * the dialog as a trainer. The template calls close directly, which is why this field can't be
   * private.
   */
  readonly dialog = inject<DialogRef<{ readonly isClient: boolean }>>(DialogRef);
}
