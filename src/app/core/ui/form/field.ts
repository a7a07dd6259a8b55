import { booleanAttribute, Component, input } from '@angular/core';

/** One row of a form: label, required star, the control, and the mark of a failed rule. */
@Component({
  selector: 'app-field',
  template: `
    <label>
      <span>
        {{ label() }}
        @if (isRequired()) {
          <i class="required" aria-hidden="true">*</i>
        }
      </span>
      <ng-content />
    </label>
    @if (hint()) {
      <small>{{ hint() }}</small>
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

    span {
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 500;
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
}
