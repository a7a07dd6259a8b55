/*
 * Draws a fieldset of labelled tiles, each with an invisible checkbox or radio button stretched
 * over it. It keeps no choice of its own: `chosen` comes in from the owner, a tap goes out through
 * `toggled`, and the owner passes a new `chosen` back. The look of a chosen tile follows the
 * checked state of its box through CSS.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';

interface Tile {
  readonly id: string;
  readonly name: string;
}

/** A few choices side by side: one of them is on, or any number of the days of a week. */
@Component({
  selector: 'app-option-tiles',
  template: `
    <fieldset [class.week]="isWeek()" [disabled]="disabled()">
      <legend class="label">{{ label() }}</legend>
      @for (tile of tiles(); track tile.id) {
        <label>
          <input
            #box
            [type]="isWeek() || isMany() ? 'checkbox' : 'radio'"
            [name]="label()"
            [checked]="chosen().includes(tile.id)"
            (change)="toggled.emit({ id: tile.id, isOn: box.checked })"
          />
          {{ tile.name }}
        </label>
      }
    </fieldset>
  `,
  host: { '[class.has-error]': 'isWrong()' },
  styles: `
    fieldset {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
      min-width: 0;
      margin: 0;
      padding: var(--space-2) var(--space-4);
      border: 0;
    }

    .week {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      gap: var(--space-1);
    }

    legend {
      padding: 0 0 var(--space-1);
    }

    label {
      position: relative;
      display: grid;
      place-items: center;
      min-height: var(--touch);
      padding: 0 var(--space-3);
      border: 1px solid var(--line-strong);
      border-radius: var(--round-s);
    }

    .week label {
      padding: 0;
      font-size: var(--text-s);
    }

    label:has(:checked) {
      color: var(--brand-label-color);
      font-weight: 600;
      background: var(--brand-fill);
      border-color: var(--brand-fill);
    }

    label:has(:focus-visible) {
      outline: 2px solid var(--brand-ink);
      outline-offset: 2px;
    }

    :disabled label {
      opacity: 0.6;
    }

    :host(.has-error) label {
      border-color: var(--danger);
    }

    /* Invisible, and as large as its tile. */
    input {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      opacity: 0;
    }
  `,
})
export class OptionTiles {
  /**
   * Also the `name` of the inputs. Radio buttons with the same name exclude each other within a
   * form, so two single-choice groups there need different labels.
   */
  readonly label = input.required<string>();
  /**
   * The ids are the tracking keys of the loop, so they have to be unique.
   */
  readonly tiles = input.required<readonly Tile[]>();
  readonly chosen = input.required<readonly string[]>();
  /**
   * Lays the tiles out in seven equal columns and makes them checkboxes, even without `isMany`.
   */
  readonly isWeek = input(false, { transform: booleanAttribute });
  /** Any number of tiles that are too wide for one row. */
  readonly isMany = input(false, { transform: booleanAttribute });
  readonly isWrong = input(false);
  readonly disabled = input(false);
  /**
   * A radio button that loses its tick sends no change event, so a single choice arrives as one
   * event with `isOn` true. The owner then has to replace the old id, not add to it.
   */
  readonly toggled = output<{ readonly id: string; readonly isOn: boolean }>();
}
