import { Component, computed, inject, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { ExerciseService } from '../../data/exercise.service';
import { SET_OPTION_NOT_APPLICABLE, SET_OPTION_RPE, SET_OPTION_TIME, setOptionLabel } from '../../data/plan-labels';
import { RpeInputComponent } from '../rpe-input.widget';
import { TimeInputComponent } from '../time-input.widget';
import { CellValue, PlanEntry } from './plan-form';

/** The planned sets of one exercise: a row for each, under columns that the trainer chooses. */
@Component({
  selector: 'app-builder-sets',
  imports: [IonIcon, OnlyNumberDirective, RpeInputComponent, TextDirective, TimeInputComponent],
  template: `
    @let columns = entry().exercise_set_options;
    <table>
      <tr>
        <th class="number">Set</th>
        @for (column of columns; track $index; let at = $index) {
          <th>
            @if (column === SKIP) {
              <button type="button" class="icon-button" aria-label="Add column" (click)="setColumn(at, 'Reps')">
                <ion-icon name="add-outline" aria-hidden="true" />
              </button>
            } @else {
              <select #choice [attr.aria-label]="'Column ' + (at + 1)" (change)="setColumn(at, choice.value)">
                @for (option of optionsWith(column); track option) {
                  <option [value]="option" [selected]="option === column">{{ labelOf(option) }}</option>
                }
              </select>
            }
          </th>
        }
        <td class="remove"></td>
      </tr>
      @for (row of entry().exercise_sets; track $index; let set = $index) {
        <tr>
          <th scope="row">{{ set + 1 }}</th>
          @for (column of columns; track $index; let at = $index) {
            @let label = 'Set ' + (set + 1) + ' ' + labelOf(column);
            @let cell = row[at] ?? '';
            <td>
              @if (column === TIME) {
                <app-time-input
                  [label]="label"
                  [recordForm]="false"
                  [control]="cell"
                  (controlChange)="setCell(set, at, $event)"
                />
              } @else if (column === RPE) {
                <app-rpe-input [label]="label" [control]="cell" (controlChange)="setCell(set, at, $event)" />
              } @else if (column !== SKIP) {
                <input
                  inputmode="decimal"
                  placeholder="0"
                  appOnlyNumber
                  allowInputDecimal
                  allowComma
                  [attr.aria-label]="label"
                  [text]="'' + cell"
                  (textChange)="setCell(set, at, $event)"
                />
              }
            </td>
          }
          <td>
            <button
              type="button"
              class="icon-button"
              [attr.aria-label]="'Remove set ' + (set + 1)"
              (click)="onRemoveExerciseSet(set)"
            >
              <ion-icon name="close-outline" color="danger" aria-hidden="true" />
            </button>
          </td>
        </tr>
      }
    </table>
  `,
  styleUrl: './builder-sets.widget.scss',
})
export class BuilderSets {
  readonly entry = model.required<PlanEntry>();

  private readonly exerciseService = inject(ExerciseService);
  private readonly exerciseSetOptions = computed(
    () => this.exerciseService.staticData().qz_exercise?.qz_exercise_set_options ?? [],
  );
  protected readonly TIME = SET_OPTION_TIME;
  protected readonly RPE = SET_OPTION_RPE;
  protected readonly SKIP = SET_OPTION_NOT_APPLICABLE;
  protected readonly labelOf = setOptionLabel;

  /** A column keeps its title when the server does not offer it. */
  protected optionsWith(column: string): readonly string[] {
    return [...new Set([...this.exerciseSetOptions(), column])];
  }

  protected setColumn(at: number, option: string): void {
    this.entry.update((entry) => ({ ...entry, exercise_set_options: entry.exercise_set_options.with(at, option) }));
  }

  protected setCell(set: number, at: number, value: CellValue): void {
    this.entry.update((entry) => {
      const row = entry.exercise_set_options.map((_, column) => entry.exercise_sets[set]?.[column] ?? '');
      return { ...entry, exercise_sets: entry.exercise_sets.with(set, row.with(at, value)) };
    });
  }

  protected onRemoveExerciseSet(set: number): void {
    this.entry.update((entry) => ({ ...entry, exercise_sets: entry.exercise_sets.toSpliced(set, 1) }));
  }
}
