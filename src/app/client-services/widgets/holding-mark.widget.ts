import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Tone } from '#core/ui/display/badge';
import { Hint } from '#core/ui/display/hint.directive';

/** The badge of a status, by its `typeStyle`. */
export const STATUS_TONES: Readonly<Record<string, Tone>> = {
  success: 'success',
  danger: 'danger',
  energized: 'warning',
};

/** An icon on a card that explains itself on a tap. */
@Component({
  selector: 'app-holding-mark',
  imports: [Hint, IonIcon],
  template: `
    <button type="button" class="icon-button" [attr.aria-label]="label()" [appHint]="text()">
      <ion-icon [name]="icon()" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      margin: calc(-1 * var(--space-3)) calc(-1 * var(--space-1));
    }
  `,
})
export class HoldingMark {
  readonly icon = input('information-circle-outline');
  readonly label = input.required<string>();
  readonly text = input.required<string>();
}
