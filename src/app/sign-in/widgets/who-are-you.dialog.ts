/*
 * Offers two picture buttons and closes the dialog with the answer as its result; acting on the
 * answer is left to whoever opened it.
 */
import { Component, inject } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Popup } from '#core/ui/layout/popup';

/** Asks a visitor of the app without a brand: trainer or client? */
@Component({
  selector: 'app-who-are-you-modal',
  imports: [Popup],
  template: `
    <app-popup title="Who are you?">
      <div>
        <button (click)="dialog.close({ isClient: false })">
          <img src="assets/img/trainer.png" alt="" width="96" height="96" />
          <span>Personal Trainer</span>
        </button>
        <button (click)="dialog.close({ isClient: true })">
          <img src="assets/img/client.png" alt="" width="96" height="96" />
          <span>Client<br />of a trainer</span>
        </button>
      </div>
    </app-popup>
  `,
  styles: `
    div {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-3);
    }

    button {
      display: grid;
      gap: var(--space-3);
      justify-items: center;
      align-content: start;
      padding: var(--space-4) var(--space-2);
      color: var(--ink);
      font: inherit;
      font-weight: 600;
      background: none;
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
   * Both answers are objects, so "trainer" is truthy as well and can be told from a missing
   * result; test `isClient`, not the result itself. The type argument is gone at run time, so a
   * change to this shape has to be made at the opener too.
   */
  readonly dialog = inject<DialogRef<{ readonly isClient: boolean }>>(DialogRef);
}
