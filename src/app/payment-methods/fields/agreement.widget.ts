/*
 * Pairs a bare checkbox with projected content and mirrors its state in the two-way `checked`
 * model. The statement stays outside the checkbox element, so `label` has to supply the accessible
 * name.
 */
import { Component, input, model } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';

/** A required box beside a statement. Unlike `app-tick`, a tap on the statement follows its link and ticks nothing. */
@Component({
  selector: 'app-agreement',
  imports: [IonCheckbox],
  host: { '[class.has-error]': 'isWrong()' },
  template: `
    <ion-checkbox
      [attr.aria-label]="label()"
      [class.checkbox-error]="isWrong()"
      [checked]="checked()"
      (ionChange)="checked.set($event.detail.checked)"
    />
    <div><ng-content /></div>
    <i class="required" aria-hidden="true">*</i>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-1);
      align-items: center;
      padding: var(--space-2) var(--space-4);
    }

    ion-checkbox {
      flex: none;
      padding: var(--space-3) var(--space-3) var(--space-3) 0;
    }

    div {
      flex: 1;
    }
  `,
})
export class Agreement {
  readonly label = input.required<string>();
  readonly checked = model(false);
  /**
   * Purely visual: the parent decides when the box counts as wrong, and ticking does not reset
   * this.
   */
  readonly isWrong = input(false);
}
