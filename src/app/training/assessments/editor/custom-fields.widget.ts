import { Component, inject, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { isSameId } from '#core/data/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { Assessment, AssessmentCustomField, AssessmentMeasurement } from '#core/models/training/assessment';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { Loaded } from '#core/ui/lists/loaded';
import { AssessmentService } from '../assessment.service';
import { AssessmentCustomFieldModalComponent } from './custom-field.dialog';
import { MeasureRow } from './measure-row.widget';
import { injectRemoveCustomField } from './remove-custom-field';

/** The values of the business's own fields. They are saved with the assessment; a change of a field is saved at once. */
@Component({
  selector: 'app-assessment-custom-fields-component',
  imports: [Card, Face, IonIcon, Loaded, MeasureRow],
  template: `
    <app-loaded [slice]="fields" [load]="load" [canPull]="false">
      <ng-template>
        @if (assessment().customs.length) {
          <app-card>
            @for (field of assessment().customs; track $index) {
              <app-measure-row
                [label]="field.name"
                [value]="field.value"
                [unit]="field.measurement"
                [disabled]="viewOnly()"
                (valueChange)="replace(field, { ...field, value: $event })"
              >
                @if (!viewOnly() && !isClientApp) {
                  <button
                    type="button"
                    class="icon-button"
                    aria-label="More"
                    aria-haspopup="dialog"
                    (click)="openActionsMenu($index)"
                  >
                    <ion-icon name="ellipsis-vertical-outline" aria-hidden="true" />
                  </button>
                }
              </app-measure-row>
            }
          </app-card>
        } @else {
          <app-face image="assets/img/list_empty.svg" text="No custom fields found" />
        }
      </ng-template>
    </app-loaded>
  `,
  styles: 'button { margin-inline-end: calc(-1 * var(--space-3)) }',
})
export class AssessmentCustomFieldsComponent {
  readonly assessment = model.required<Assessment>();
  readonly measurements = input.required<readonly AssessmentMeasurement[]>();
  readonly viewOnly = input(false);

  private readonly assessmentService = inject(AssessmentService);
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly remove = injectRemoveCustomField();
  protected readonly isClientApp = inject(StorageService).isClientApp();

  /** They come with the assessment, and are read again only after a lost answer. What was typed stays. */
  protected readonly fields = itemState<readonly AssessmentCustomField[]>({ isInit: true });
  protected readonly load = async () => {
    const { customs } = new Assessment(dataOf(await this.assessmentService.getById(this.assessment().id ?? '')));
    this.assessment.update((record) => {
      const shown = (field: AssessmentCustomField) => record.customs.find(({ id }) => isSameId(id, field.id)) ?? field;
      return record.with({ customs: customs.map((field) => ({ ...field, value: shown(field).value })) });
    });
    return customs;
  };

  async openCustomFieldForm(field?: AssessmentCustomField): Promise<void> {
    const inputs = { field: field ?? { name: '' }, measurements: this.measurements() };
    const result = await this.dialogs.open(AssessmentCustomFieldModalComponent, inputs);
    if (!result) return;
    if (field) this.replace(field, result.isDeleted ? undefined : result.field);
    else this.assessment.update((record) => record.with({ customs: [...record.customs, result.field] }));
  }

  /** By position: the tap itself may have committed a typed value, and so replaced the entry. */
  protected async openActionsMenu(index: number): Promise<void> {
    const field = this.assessment().customs[index]!;
    const action = await this.openMenu(field.name, EDIT_OR_REMOVE);
    if (action === 'edit') await this.openCustomFieldForm(field);
    if (action === 'remove' && (await this.remove(field))) this.replace(field, undefined);
  }

  /** Without a successor the entry is dropped. */
  protected replace({ id }: AssessmentCustomField, successor: AssessmentCustomField | undefined): void {
    this.assessment.update((record) =>
      record.with({ customs: record.customs.flatMap((field) => (field.id === id ? (successor ?? []) : field)) }),
    );
  }
}
