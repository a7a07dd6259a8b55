/*
 * Renders a grid of sets as a table, either read-only or with inputs whose kind depends on the
 * cell's name. Edits run through enter, which replaces one cell in a copy and emits the whole
 * grid. The owner hands that grid back through the sets input; until then a linked signal holds
 * the latest entries.
 */
import { booleanAttribute, Component, input, linkedSignal, output } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { SET_OPTION_NOT_APPLICABLE, SET_OPTION_RPE, SET_OPTION_TIME, setOptionLabel } from '../../data/plan-labels';
import { RpeInputComponent } from '../../widgets/rpe-input.widget';
import { selectAll } from '../../widgets/select-all';
import { TimeInputComponent } from '../../widgets/time-input.widget';
import { Sets } from './workout-record';

/** The sets of a second-generation exercise: a row for each set, a column for each value of the first. */
@Component({
  selector: 'app-set-table',
  imports: [OnlyNumberDirective, RpeInputComponent, TimeInputComponent],
  template: `
    <table>
      <tr>
        <th scope="col">Set</th>
        @for (cell of sets()[0]; track $index) {
          <th scope="col">{{ setOptionLabel(cell.name) }}</th>
        }
      </tr>
      @for (set of sets(); track $index; let row = $index) {
        <tr>
          <th scope="row">{{ row + 1 }}</th>
          @for (cell of set; track $index; let column = $index) {
            @let label = 'Set ' + (row + 1) + ' ' + setOptionLabel(cell.name);
            @let isTime = !isPlain() && cell.name === SET_OPTION_TIME;
            <td>
              @if (cell.name !== SET_OPTION_NOT_APPLICABLE) {
                @if (!isEditable()) {
                  {{ isTime ? minutesAndSeconds(cell.value) : cell.value }}
                } @else if (isTime) {
                  <app-time-input [label]="label" [control]="cell.value" (controlChange)="enter(row, column, $event)" />
                } @else if (!isPlain() && cell.name === SET_OPTION_RPE) {
                  <app-rpe-input
                    [recordForm]="true"
                    [label]="label"
                    [control]="cell.value"
                    (controlChange)="enter(row, column, $event)"
                  />
                } @else {
                  <input
                    #box
                    class="control"
                    inputmode="decimal"
                    placeholder="0"
                    appOnlyNumber
                    allowInputDecimal
                    allowComma
                    [attr.aria-label]="label"
                    [value]="cell.value"
                    (focus)="selectAll(box)"
                    (input)="enter(row, column, box.value.replaceAll(',', '.'))"
                    (blur)="isIOS && !isPlain() && enter(row, column, toNumber(box.value))"
                  />
                }
              }
            </td>
          }
        </tr>
      }
    </table>
  `,
  styleUrl: './set-table.scss',
})
export class SetTable {
  /**
   * The header is built from the first set alone, so the other sets need their measures in the
   * same order to fit the columns.
   */
  readonly sets = input.required<Sets>();
  readonly isEditable = input(false, { transform: booleanAttribute });
  /** Every value as it is stored: a time as its seconds. */
  readonly isPlain = input(false, { transform: booleanAttribute });
  readonly setsChange = output<Sets>();

  /**
   * A template reaches only members of its class, so the imported constants and functions are
   * repeated as fields.
   */
  protected readonly SET_OPTION_TIME = SET_OPTION_TIME;
  protected readonly SET_OPTION_RPE = SET_OPTION_RPE;
  protected readonly SET_OPTION_NOT_APPLICABLE = SET_OPTION_NOT_APPLICABLE;
  protected readonly setOptionLabel = setOptionLabel;
  protected readonly selectAll = selectAll;
  /**
   * True in the native iOS app and in a browser whose user agent names an iPhone or iPad. There a
   * plain decimal box is entered once more as a number on blur, unless isPlain is set.
   */
  protected readonly isIOS = Capacitor.getPlatform() === 'ios' || /iPhone|iPad/.test(navigator.userAgent);
  /**
   * Reads "2,5" as 2.5. Empty or unreadable text parses to NaN, which becomes 0.
   */
  protected readonly toNumber = (text: string) => parseFloat(text.replaceAll(',', '.')) || 0;
  /** Follows each entry at once: a second one may come before the owner has handed the first back. */
  private readonly entered = linkedSignal(() => this.sets());

  protected minutesAndSeconds(value: string | number): string {
    // 90 gives 1:30 and 65 gives 1:05. Minutes don't roll over into hours, so 3600 reads 60:00; a
    // value that is no number counts as 0.
    const seconds = Number(value) || 0;
    return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
  }

  /**
   * Row and column count from 0 and must point at an existing cell.
   */
  protected enter(row: number, column: number, value: string | number): void {
    // The grid, the row and the cell are copied, so the arrays that came in through the sets input
    // stay untouched. Starting from the latest entries keeps a quick second edit from undoing the
    // first.
    this.entered.update((sets) => sets.with(row, sets[row]!.with(column, { ...sets[row]![column]!, value })));
    this.setsChange.emit(this.entered());
  }
}
