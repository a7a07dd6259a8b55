import { Component, inject, input, model, output } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { Assessment, AssessmentCustomField, AssessmentMeasurement, Measure } from '#core/models/training/assessment';
import { StorageService } from '#core/storage/storage.service';
import { More } from '#core/ui/display/more';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { AssessmentCustomFieldModalComponent } from './custom-field.dialog';
import { MeasureRow } from './measure-row.widget';
import { injectRemoveCustomField } from './remove-custom-field';

/** The values of the business's own fields. They are saved with the assessment; a change of a field is saved at once. */
@Component({
  selector: 'app-assessment-custom-fields-component',
  imports: [Card, Face, MeasureRow, More],
  template: `
    @if (assessment().customs.length) {
      <app-card>
        @for (field of assessment().customs; track $index) {
          <app-measure-row
            [label]="field.name"
            [value]="field.value"
            [unit]="field.measurement"
            [disabled]="viewOnly()"
            (valueChange)="enter(field, $event)"
          >
            @if (!viewOnly() && !isClientApp) {
              <app-more [of]="field.name" (click)="openActionsMenu($index)" />
            }
          </app-measure-row>
        }
      </app-card>
    } @else {
      <app-face image="assets/img/list_empty.svg" text="No custom fields found" />
    }
  `,
  styles: 'app-more { margin-inline-end: calc(-1 * var(--space-3)) }',
})
export class AssessmentCustomFieldsComponent {
  readonly assessment = model.required<Assessment>();
  readonly measurements = input.required<readonly AssessmentMeasurement[]>();
  readonly viewOnly = input(false);
  /** The business's fields are others now. */
  readonly changed = output();

  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly remove = injectRemoveCustomField();
  protected readonly isClientApp = inject(StorageService).isClientApp();

  async openCustomFieldForm(field?: AssessmentCustomField): Promise<void> {
    const inputs = { field: field ?? { name: '' }, measurements: this.measurements() };
    if (await this.dialogs.open(AssessmentCustomFieldModalComponent, inputs)) this.changed.emit();
  }

  /** By position: the tap itself may have committed a typed value, and so replaced the entry. */
  protected async openActionsMenu(index: number): Promise<void> {
    const field = this.assessment().customs[index]!;
    const action = await this.openMenu(field.name, EDIT_OR_REMOVE);
    if (action === 'edit') await this.openCustomFieldForm(field);
    if (action === 'remove' && (await this.remove(field))) this.changed.emit();
  }

  protected enter({ id }: AssessmentCustomField, value: Measure): void {
    this.assessment.update((record) =>
      record.with({ customs: record.customs.map((field) => (field.id === id ? { ...field, value } : field)) }),
    );
  }
}
