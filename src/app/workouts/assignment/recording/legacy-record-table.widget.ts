/*
 * Lets the sets of one exercise be filled in and ticked off, with one row for each set and one
 * column for each name. The kind of a column decides how many inputs its cells get. Typing and
 * ticking both go through one method that puts a changed copy of the table into the model, so the
 * parent receives each change at once. Set keys stay the same throughout, which lets the rows keep
 * their inputs while someone types.
 */
import { Component, input, model } from '@angular/core';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { selectAll } from '../../widgets/select-all';
import { cellKind, LegacyCell, LegacySet, LegacyTable } from './legacy-record';

/** The sets of a first-generation exercise, each with its values and its tick. */
@Component({
  selector: 'app-legacy-record-table',
  imports: [OnlyNumberDirective],
  template: `
    @let names = table().names;
    <table>
      @if (!isSub()) {
        <caption>
          {{
            table().exercise.type
          }}
        </caption>
      }
      <tr>
        <td></td>
        @for (name of names; track $index) {
          <th scope="col">{{ name }}</th>
        }
        <th scope="col" aria-label="Done">✓</th>
      </tr>
      @for (set of table().sets; track set.key; let row = $index) {
        <tr [class.done]="set.isDone">
          <th scope="row">{{ isSub() ? '' : row + 1 }}</th>
          @for (cell of set.cells; track $index; let column = $index) {
            <td>
              <div>
                @for (box of BOXES[cellKind(names[column]!)]; track box.part) {
                  <input
                    #field
                    class="control"
                    placeholder="0"
                    appOnlyNumber
                    [allowInputDecimal]="!box.unit"
                    [allowComma]="!box.unit"
                    [inputMode]="box.unit ? 'numeric' : 'decimal'"
                    [attr.aria-label]="'Set ' + (row + 1) + ' ' + names[column] + box.name"
                    [value]="cell[box.part] ?? ''"
                    (focus)="selectAll(field)"
                    (input)="enter(row, column, box.part, field.value)"
                  />
                  @if (box.unit || cell.unit; as unit) {
                    <small>{{ unit }}</small>
                  }
                }
              </div>
            </td>
          }
          <td>
            <label>
              <input
                type="checkbox"
                [attr.aria-label]="'Set ' + (row + 1) + ' done'"
                [checked]="set.isDone"
                (change)="changeSet(row, { isDone: !set.isDone })"
              />
            </label>
          </td>
        </tr>
      }
    </table>
  `,
  styleUrl: './set-table.scss',
  styles: `
    /* Not above its column: "Circuits/Rounds" would push the ticks off a small phone. */
    caption {
      padding-inline: var(--space-4);
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 600;
      text-align: start;
    }

    th[scope='row'] {
      width: 20px;
      min-width: 20px;
    }

    small {
      font-size: min(var(--text-s), 16px);
    }

    td {
      padding: var(--space-1) 2px;
    }

    div {
      display: flex;
      gap: 2px;
      align-items: center;
    }

    td div input.control {
      min-width: min(2rem, 38px);
      font-size: clamp(16px, 1rem, 22px);

      &[inputmode='decimal'] {
        min-width: min(2.75rem, 58px);
      }
    }

    label {
      display: grid;
      place-items: center;
      width: 44px;
      height: var(--touch);
    }

    .done {
      background: var(--success-background);
    }
  `,
})
export class LegacyRecordTable {
  /**
   * A two-way value: updating it also notifies the parent. The table is replaced and not changed
   * in place.
   */
  readonly table = model.required<LegacyTable>();
  /**
   * Leaves out the caption and the visible row numbers for a sub-exercise.
   */
  readonly isSub = input(false);

  protected readonly cellKind = cellKind;
  protected readonly selectAll = selectAll;
  /**
   * The inputs for each kind of cell. A box with its own unit takes whole numbers; one with an
   * empty unit allows decimals and shows the unit of the cell, such as lbs, if it has one. Time is
   * split into minutes and seconds, and a column of kind none gets no input at all.
   */
  protected readonly BOXES = {
    none: [],
    count: [{ part: 'value', unit: '', name: '' }],
    measure: [{ part: 'value', unit: '', name: '' }],
    time: [
      { part: 'min', unit: 'm', name: ' minutes' },
      { part: 'sec', unit: 's', name: ' seconds' },
    ],
  } as const;

  /**
   * Stores the text as typed, except that commas become points: "12,5" is kept as "12.5". Only the
   * named part changes, so entering seconds leaves the minutes, and entering a value leaves the
   * unit.
   */
  protected enter(row: number, column: number, part: keyof LegacyCell, text: string): void {
    const { cells } = this.table().sets[row]!;
    this.changeSet(row, { cells: cells.with(column, { ...cells[column], [part]: text.replaceAll(',', '.') }) });
  }

  /**
   * Lays the changes over one set and copies the table around it. Ticking passes only the tick and
   * keeps the cells; typing passes only the cells and keeps the tick. The row must exist.
   */
  protected changeSet(row: number, changes: Partial<LegacySet>): void {
    this.table.update((table) => ({ ...table, sets: table.sets.with(row, { ...table.sets[row]!, ...changes }) }));
  }
}
