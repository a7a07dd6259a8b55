import { booleanAttribute, Component, input } from '@angular/core';
import { Text } from '../../format/markup';
import { describeControls } from './describe-controls';
import { NamePipe } from '../display/name.pipe';

/** One row of a form: label, required star, the control, and its validation error. A button beside it carries `end`. */
@Component({
  selector: 'app-field',
  imports: [NamePipe],
  template: `
    <label>
      <span class="label" [class.only-read]="isLabelHidden()">
        <span [innerHTML]="label() | name"></span>
        @if (isRequired()) {
          <i class="required" aria-hidden="true">*</i>
        }
      </span>
      <ng-content />
    </label>
    <ng-content select="[end]" />
    @if (hint()) {
      <small class="text-small">{{ hint() }}</small>
    }
  `,
  host: { '[class.has-error]': 'isWrong()' },
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: end;
      align-content: start;
      padding: var(--space-2) var(--inset, var(--space-4));
    }

    label {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-1);
    }

    small {
      grid-column: 1 / -1;
      margin-top: var(--space-1);
      color: var(--ink-soft);
    }
  `,
})
export class Field {
  readonly label = input.required<Text>();
  /** For screen readers only, where the words around the control say enough. */
  readonly isLabelHidden = input(false, { transform: booleanAttribute });
  readonly isRequired = input(false, { transform: booleanAttribute });
  readonly isWrong = input(false);
  readonly hint = input('');

  constructor() {
    describeControls('aria-invalid', this.isWrong);
    describeControls('aria-required', this.isRequired);
  }
}
