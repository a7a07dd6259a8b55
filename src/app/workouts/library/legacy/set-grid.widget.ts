/*
 * Shows the grid as editable cards and gives each edit back as a new grid through the two-way
 * `grid` model. A number or unit changes one cell, while a measurement belongs to a column and
 * changes in all rows at once. Rows may be one and the same object after `fitRows` has repeated
 * them, so edits must replace rows and cells, never write into them.
 */
import { Component, inject, input, model, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { NamePipe } from '#core/ui/display/name.pipe';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Card } from '#core/ui/layout/card';
import { ExerciseMeasurementSelectionPopupComponent } from './measurement-selection.dialog';
import { MeasurementTypes, offeredMeasurements, SetCell, SetGrid, unitsOf, withMeasurement } from './set-grid';

/** The sets of one first-generation exercise, a card for each. */
@Component({
  selector: 'app-set-grid',
  imports: [Card, IonIcon, NamePipe, NumberControlComponent],
  template: `
    @for (row of grid(); track $index; let set = $index) {
      <app-card
        role="group"
        [attr.aria-label]="'Set ' + (set + 1)"
        [heading]="grid().length > 1 ? 'Set ' + (set + 1) : ''"
      >
        @if (rowTitle(); as title) {
          <div class="line">
            <b [innerHTML]="title | name"></b>
            <button type="button" class="icon-button" aria-label="View exercise" (click)="view.emit()">
              <ion-icon name="videocam-outline" aria-hidden="true" />
            </button>
          </div>
        }
        @for (cell of row; track $index; let column = $index) {
          @let units = unitsOf(cell.measurement);
          <div class="line">
            <button
              type="button"
              class="measurement"
              aria-haspopup="dialog"
              (click)="openExerciseMeasurementSelectionPopup(column)"
            >
              {{ cell.measurement }}
            </button>
            @if (cell.measurement !== types()['NA']) {
              @for (number of cell.value; track $index; let part = $index, parts = $count) {
                <label>
                  <span class="only-read">{{ cell.measurement }}</span>
                  <app-number-control
                    [decimal]="parts === 1"
                    [min]="0"
                    [suffix]="parts > 1 ? units[part]! : ''"
                    [model]="number"
                    (modelChange)="$event !== number && change(set, column, { value: cell.value.with(part, $event) })"
                  />
                </label>
              }
              @if (cell.value.length === 1 && units.length) {
                <select #unit class="control" aria-label="Unit" (change)="change(set, column, { unit: unit.value })">
                  @if (!units.includes(cell.unit)) {
                    <option selected hidden></option>
                  }
                  @for (option of units; track option) {
                    <option [selected]="option === cell.unit">{{ option }}</option>
                  }
                </select>
              }
            }
          </div>
        }
      </app-card>
    }
  `,
  styles: `
    .line {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      padding: var(--space-1) var(--space-4);
    }

    b,
    .measurement {
      flex: 1;
    }

    .measurement {
      min-height: var(--touch);
      padding: 0;
      color: var(--brand-ink);
      font: inherit;
      text-align: start;
      background: none;
    }

    label,
    select {
      flex: 0 0 6rem;
      min-width: 0;
    }

    app-number-control {
      width: 100%;
    }
  `,
})
export class SetGridComponent {
  /**
   * The parent owns the grid and sees each change at once; no draft is kept here.
   */
  readonly grid = model.required<SetGrid>();
  readonly types = input.required<MeasurementTypes>();
  /** Heads every set, with a button for the exercise's details. */
  readonly rowTitle = input('');
  readonly view = output();

  private readonly dialogs = inject(DialogService);
  /**
   * Makes the imported function reachable from the template.
   */
  protected readonly unitsOf = unitsOf;

  /**
   * Takes a new value or a new unit and keeps the other as it was read. The template calls it for
   * a number only when that differs from the one shown, since any call gives up the stored text.
   */
  protected change(set: number, column: number, changes: Partial<SetCell>): void {
    this.grid.update((grid) => {
      const row = grid[set]!;
      // `stored` is cleared last because `writeCell` prefers it to value and unit. "22.5 stone"
      // with its unit changed to "kg" is then written as "22.5 kg"; with the text kept, the change
      // would be lost.
      return grid.with(set, row.with(column, { ...row[column]!, ...changes, stored: undefined }));
    });
  }

  /**
   * The column's present measurement is not among those offered, unless it is the "NA" one.
   */
  protected async openExerciseMeasurementSelectionPopup(column: number): Promise<void> {
    const result = await this.dialogs.open(
      ExerciseMeasurementSelectionPopupComponent,
      { measurements: offeredMeasurements(this.grid(), this.types()) },
      { shape: 'popup', isLocked: true },
    );
    // Without a chosen measurement the grid stays as it is. Otherwise the column starts again from
    // zero in every set, with the first unit of the new measurement, so its earlier numbers are
    // gone.
    if (result?.measurement) this.grid.set(withMeasurement(this.grid(), column, result.measurement));
  }
}
