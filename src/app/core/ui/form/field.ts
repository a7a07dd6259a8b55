import { booleanAttribute, Component, input } from '@angular/core';
import { describeControls } from './describe-controls';

/** One row of a form: label, required star, the control, and the mark of a failed rule. */
@Component({
  selector: 'app-field',
  template: `
    <label>
      <span class="label">
        {{ label() }}
        @if (isRequired()) {
          <i class="required" aria-hidden="true">*</i>
        }
      </span>
      <ng-content />
    </label>
    @if (hint()) {
      <small class="text-small">{{ hint() }}</small>
    }
  `,
  host: { '[class.has-error]': 'isWrong()' },
  styles: `
    :host {
      display: block;
      padding: var(--space-2) var(--inset, var(--space-4));
    }

    label {
      display: grid;
      gap: var(--space-1);
    }

    small {
      color: var(--ink-soft);
    }
  `,
})
export class Field {
  readonly label = input.required<string>();
  readonly isRequired = input(false, { transform: booleanAttribute });
  readonly isWrong = input(false);
  readonly hint = input('');

  constructor() {
    describeControls('aria-invalid', this.isWrong);
    describeControls('aria-required', this.isRequired);
  }
}
