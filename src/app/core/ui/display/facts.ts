import { booleanAttribute, Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Text } from '../../format/markup';
import { Tone } from './badge';
import { Hint } from './hint.directive';
import { NamePipe, PlainPipe } from './name.pipe';

export interface Fact {
  readonly label: string;
  /** A fact without a value is left out; 0 is a value. */
  readonly value: Text | number | null | undefined | false;
  readonly tone?: Tone;
  /** Bold, under a line. */
  readonly isTotal?: boolean;
  /** A part of the fact above it. */
  readonly isIndented?: boolean;
  /** Shown on a tap on an icon after the value. */
  readonly hint?: string;
  /** Makes the value a button. */
  readonly open?: () => unknown;
}

/** The facts that have a value, with that value as a text. */
export const factsWithValue = <F extends Fact>(facts: readonly F[]) =>
  facts.flatMap((fact) => {
    const text = typeof fact.value === 'number' ? String(fact.value) : fact.value;
    return text && String(text) ? [{ ...fact, text }] : [];
  });

/** Labels with their values: a line each, or one after the other. */
@Component({
  selector: 'app-facts',
  imports: [Hint, IonIcon, NamePipe, PlainPipe],
  host: { '[class.inline]': 'isInline()' },
  template: `
    <dl>
      @for (fact of shown(); track $index) {
        <div [class.total]="fact.isTotal">
          <dt [class.indented]="fact.isIndented">{{ fact.label | plain }}</dt>
          <dd [attr.data-tone]="fact.tone">
            @if (fact.open; as open) {
              <button type="button" (click)="open()"><span [innerHTML]="fact.text | name"></span></button>
            } @else {
              <span [innerHTML]="fact.text | name"></span>
            }
            @if (fact.hint; as hint) {
              <button type="button" class="more" aria-label="More information" [appHint]="hint">
                <ion-icon name="information-circle-outline" aria-hidden="true" />
              </button>
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styles: `
    .indented {
      padding-inline-start: var(--space-4);
    }

    :host {
      display: block;
      padding: var(--space-2) var(--inset, var(--space-4));
    }

    dl {
      margin: 0;
    }

    div {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-4);
      align-items: baseline;
      justify-content: space-between;
      padding: 6px 0;
    }

    dt {
      color: var(--ink-soft);
    }

    dd {
      margin: 0;
      overflow-wrap: anywhere;
      font-weight: 500;
      font-variant-numeric: tabular-nums;
    }

    .total {
      margin-top: var(--space-1);
      border-top: 1px solid var(--line);
    }

    .total > * {
      color: var(--tone, var(--ink));
      font-weight: 700;
    }

    button {
      min-width: var(--touch);
      min-height: var(--touch);
      margin: -6px 0;
      padding: 0;
      color: var(--tone, var(--brand-ink));
      font: inherit;
      text-align: end;
      text-decoration: underline;
      background: none;
    }

    .more {
      margin-inline-start: -20px;
      font-size: 20px;
      vertical-align: middle;
    }

    /* The quiet line under the title of a row. */
    :host(.inline) {
      padding: 0 0 var(--space-1);
      font-size: var(--text-s);

      dl,
      div {
        display: flex;
        flex-wrap: wrap;
        gap: 0 var(--space-3);
      }

      div {
        gap: 0 6px;
        padding: 0;
      }

      /* As high as its line, with the touch target around it. */
      button {
        margin-block: -13px;
        text-align: start;
      }

      /* Right after the value; the touch target lies under the words beside it. */
      .more {
        margin-inline: -8px -12px;
        text-align: center;
      }
    }
  `,
})
export class Facts {
  readonly facts = input.required<readonly Fact[]>();
  readonly isInline = input(false, { transform: booleanAttribute });

  protected readonly shown = computed(() => factsWithValue(this.facts()));
}
