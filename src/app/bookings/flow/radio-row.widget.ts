/*
 * Draws one labelled radio button and reports clicks on it, keeping no choice of its own. After
 * `pick` the parent has to set `checked` anew on the rows, which also moves the `chosen` class of
 * the host.
 */
import { Component, input, output } from '@angular/core';
import { NamePipe } from '#core/ui/display/name.pipe';

/** One of several choices in a card. Projected content shows at the end. */
@Component({
  selector: 'app-radio-row',
  imports: [NamePipe],
  host: { '[class.chosen]': 'checked()', '[class.off]': 'disabled()' },
  template: `
    <label>
      <input
        type="radio"
        [attr.id]="inputId()"
        [name]="group()"
        [checked]="checked()"
        [disabled]="disabled()"
        (click)="pick.emit()"
      />
      <span [innerHTML]="label() | name"></span>
    </label>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding-inline-end: var(--space-2);
    }

    :host(.chosen) {
      font-weight: 600;
      background: color-mix(in srgb, var(--brand-color) 8%, transparent);
    }

    :host(.off) {
      opacity: 0.45;
    }

    label {
      display: flex;
      flex: 1;
      gap: var(--space-3);
      align-items: center;
      min-height: var(--row);
      padding: var(--space-2) var(--space-4);
    }

    input {
      flex: none;
      width: 20px;
      height: 20px;
      margin: 0;
      accent-color: var(--brand-fill);
    }
  `,
})
export class RadioRow {
  readonly label = input.required<string>();
  /**
   * Becomes the `name` of the input. The browser treats equal names as one group, so separate
   * groups on a page need different names.
   */
  readonly group = input.required<string>();
  /**
   * When undefined, the `id` attribute is left out; the label still works because it wraps the
   * input.
   */
  readonly inputId = input<string>();
  readonly checked = input(false);
  readonly disabled = input(false);
  /** Also for a tap on the chosen one. */
  readonly pick = output();
}
