import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Text } from '#core/format/markup';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { NO_CREDITS } from '../data/package-rules';

/** The credits of one kind on a card; a tap shows how they are used. An input for the total may follow the text. */
@Component({
  selector: 'app-holding-credits',
  imports: [IonIcon, ServerPipe],
  host: { role: 'group', '[attr.aria-label]': 'label()', '(click)': 'open.emit()' },
  template: `
    <span class="text-soft">{{ label() }}</span>
    <b [class.none]="text() === NO_CREDITS" [innerHTML]="text() | server"></b>
    <ng-content />
    <button
      type="button"
      class="icon-button"
      aria-haspopup="dialog"
      [attr.aria-label]="'View ' + label().toLowerCase()"
    >
      <ion-icon name="eye-outline" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      min-height: var(--row);
      border-top: 1px solid var(--line);
      cursor: pointer;
    }

    b {
      flex: 1;
      font-weight: 600;
      text-align: end;
    }

    .none {
      color: var(--ink-soft);
      font-weight: 400;
    }

    button {
      margin-inline: calc(-1 * var(--space-1)) calc(-1 * var(--space-3));
    }

    @container app (width < 18rem) {
      :host {
        flex-wrap: wrap;
        row-gap: 0;
        padding-block: var(--space-2);
      }

      span {
        width: 100%;
      }

      b {
        text-align: start;
      }
    }
  `,
})
export class HoldingCredits {
  readonly label = input.required<string>();
  readonly text = input.required<Text>();
  readonly open = output();

  protected readonly NO_CREDITS = NO_CREDITS;
}
