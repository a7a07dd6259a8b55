/*
 * Shows a label and the current choice as one wide button that reports a tap through `open`. It
 * neither opens a dialog nor changes the value itself: the owner listens to `open`, lets the user
 * choose and passes the new `value` in. A disabled row also loses its chevron.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Text } from '../../format/markup';
import { NamePipe } from '../display/name.pipe';

/** A row of a form that shows a choice and opens its picker, or a dialog with further settings. */
@Component({
  selector: 'app-tap-row',
  imports: [IonIcon, NamePipe],
  host: { '[class.has-error]': 'isWrong()' },
  template: `
    <button type="button" aria-haspopup="dialog" [disabled]="disabled()" (click)="open.emit()">
      <span class="name">
        {{ label() }}
        @if (isRequired()) {
          <i class="required" aria-hidden="true">*</i>
        }
      </span>
      <span class="value text-soft" [innerHTML]="value() || placeholder() | name"></span>
      <ng-content />
      <ion-icon class="chevron" name="chevron-forward-outline" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      display: block;
    }

    button {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      width: 100%;
      min-height: var(--row);
      padding: var(--space-2) var(--inset, var(--space-4));
      color: inherit;
      font: inherit;
      text-align: start;
      background: none;
      outline-offset: -2px;
    }

    :disabled {
      color: var(--ink-soft);
    }

    :disabled .chevron {
      display: none;
    }

    :host(.has-error) .name {
      color: var(--danger);
    }

    .value {
      flex: 1 1 auto;
      overflow-wrap: anywhere;
      text-align: end;
    }

    /* With enlarged text the value takes a line of its own. */
    @container app (width < 18rem) {
      button {
        flex-wrap: wrap;
        row-gap: 0;
      }

      .name {
        width: 100%;
      }

      .value {
        flex-basis: 0;
        text-align: start;
      }
    }
  `,
})
export class TapRow {
  readonly label = input.required<string>();
  /**
   * Null, undefined and an empty text all give way to the placeholder.
   */
  readonly value = input<Text | null>();
  readonly placeholder = input('');
  /**
   * Adds the star and checks nothing. The star is hidden from screen readers.
   */
  readonly isRequired = input(false, { transform: booleanAttribute });
  /**
   * Sets `has-error` on the host, which colours the label and is the class that `injectMarks`
   * looks for when it scrolls to an error.
   */
  readonly isWrong = input(false);
  /**
   * The native button is disabled, so a tap no longer emits `open`.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * Carries no data, so the owner has to know which row it belongs to.
   */
  readonly open = output();
}
