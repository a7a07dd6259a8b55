/*
 * Draws a ready-made `PlanBlock` as one card: for each table a titled row with image and details
 * button, then the sets, and the note last if there is one. It computes no labels or cells; those
 * come from the functions that build the blocks. The tables have a fixed layout, so the blank
 * label cells of sub-exercises are what keeps their values in line with those of the main
 * exercise.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Exercise } from '#core/models/training/exercise';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { ExerciseImage } from '../../widgets/exercise/exercise-image.widget';
import { PlanBlock } from './plan-tables';

/** One exercise of a first-generation plan with its sub-exercises, to be read. */
@Component({
  selector: 'app-legacy-plan-block',
  imports: [Card, ExerciseImage, IonIcon, ListRow, PlainPipe],
  template: `
    <app-card>
      @for (table of block().tables; track $index) {
        <app-list-row [title]="table.prefix + table.exercise.name">
          <app-exercise-image start [exercise]="table.exercise" />
          <button
            end
            type="button"
            class="icon-button"
            [attr.aria-label]="'View ' + (table.exercise.name | plain)"
            (click)="view.emit(table.exercise)"
          >
            <ion-icon name="videocam-outline" aria-hidden="true" />
          </button>
        </app-list-row>
        <table>
          <tr class="label">
            @for (name of table.head; track $index) {
              <th>{{ name }}</th>
            }
          </tr>
          @for (row of table.rows; track $index) {
            <tr>
              @for (cell of row; track $index) {
                <td>{{ cell }}</td>
              }
            </tr>
          }
        </table>
      }
      @if (block().note; as note) {
        <div class="padded pre-line"><b>Note: </b>{{ note }}</div>
      }
    </app-card>
  `,
  styles: `
    table {
      width: 100%;
      table-layout: fixed;
      border-collapse: collapse;
    }

    th,
    td {
      padding: var(--space-2) var(--space-1);
      text-align: center;
      overflow-wrap: anywhere;
      border-top: 1px solid var(--line);
    }

    th:first-child {
      width: 7.5rem;
    }
  `,
})
export class LegacyPlanBlock {
  /**
   * Tables and cells are tracked by position, because names and texts may repeat within one block.
   */
  readonly block = input.required<PlanBlock>();
  /**
   * Emits the exercise of the table whose button was pressed, which may be a sub-exercise.
   */
  readonly view = output<Exercise>();
}
