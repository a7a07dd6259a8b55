import { booleanAttribute, Component, computed, input, linkedSignal } from '@angular/core';
import { describeControls } from './describe-controls';
import { FormQuestionType } from '../../models/forms/form-question';

/**
 * The frame around one item of a form, such as a question. Parts with the attribute `actions` show after a tap on it:
 * `<app-item-component><question …/><ion-button actions>Remove</ion-button></app-item-component>`.
 */
@Component({
  selector: 'app-item-component',
  host: {
    '[class.readonly-form]': 'isReadonly()',
    '[class.has-error]': 'isError()',
    '(click)': 'isOpen.set(!isOpen())',
  },
  template: `
    <ng-content />
    @if (isOpen() && !isDisableActions()) {
      <div class="actions"><ng-content select="[actions]" /></div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-2) var(--space-4);
    }

    :host(.readonly-form) {
      padding-bottom: var(--space-1);
    }

    .actions {
      display: flex;
      gap: var(--space-2);
      justify-content: flex-end;
      padding-top: var(--space-2);
    }
  `,
})
export class ItemComponent {
  readonly type = input<FormQuestionType>();
  readonly isError = input(false);
  readonly showActions = input(false, { transform: booleanAttribute });
  readonly isDisableActions = input(false, { transform: booleanAttribute });

  protected readonly isOpen = linkedSignal(this.showActions);
  protected readonly isReadonly = computed(() => ['header', 'paragraph'].includes(this.type() ?? ''));

  constructor() {
    describeControls('aria-invalid', this.isError);
  }
}
