import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById, isSameId } from '#core/base/records-by-id';
import { DialogRef } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { Assessment, AssessmentCustomField, AssessmentMeasurement } from '#core/models/training/assessment';
import { injectDraft } from '#core/feedback/draft';
import { dataOf } from '#core/state/loaded-state';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { AssessmentService } from '../assessment.service';
import { injectRemoveCustomField } from './remove-custom-field';

const formOf = ({ name, measurement }: AssessmentCustomField) => ({ name: plainText(name), measurement });

/** Adds or changes a field that all assessments of the business have. Closes with true after a change. */
@Component({
  selector: 'app-assessment-custom-field-modal-component',
  imports: [Card, Choice, Field, Frame, IonButton, IonIcon, TextDirective],
  template: `
    @let form = draft.record();
    <app-frame [title]="field().id ? 'Update custom field' : 'Add custom field'" action="Save" (confirm)="onSave()">
      @if (field().id) {
        <ion-button end color="danger" aria-label="Remove" (click)="onRemove()">
          <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
        </ion-button>
      }
      <app-card>
        <app-field label="Field name" isRequired [isWrong]="marks.wrong().has('name')"
          ><input [(text)]="form.name"
        /></app-field>
        <app-field label="Field type">
          <app-choice
            [options]="measurements()"
            [chosen]="type()?.id ?? ''"
            (chosenChange)="form.measurement = $event"
          />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class AssessmentCustomFieldModalComponent {
  readonly field = input.required<AssessmentCustomField>();
  readonly measurements = input.required<readonly AssessmentMeasurement[]>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly assessmentService = inject(AssessmentService);
  private readonly remove = injectRemoveCustomField();

  protected readonly draft = injectDraft({ first: () => formOf(this.field()), load: () => this.load() });
  protected readonly type = computed(() => this.typeOf(this.draft.record()));
  protected readonly marks = injectMarks<{ name: string }>([
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Please enter custom field name', isHint: true },
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    const { id } = this.field();
    const question = {
      header: 'Update Custom Field',
      message: `If you update '${this.draft.record().name}', it will also be updated for all other client assessments who may be using this field and have pevious data stored. Are you sure you want to update this?`,
    };
    void this.draft.save({
      once: !id && ['new custom field'],
      ask: id ? question : undefined,
      send: (form) => {
        const { id: measurement, name: measurementValue } = this.typeOf(form) ?? {};
        return this.assessmentService.saveCustomField({
          ...this.field(),
          name: form.name,
          measurement,
          measurementValue,
        });
      },
      expect: 'success',
      done: id ? 'Custom field has been changed' : 'Custom field has been added',
      refused: 'Unable to change custom field',
      next: () => this.dialog.close(true),
    });
  }

  private typeOf({ measurement }: { readonly measurement?: string }): AssessmentMeasurement | undefined {
    return findById(this.measurements(), measurement) ?? this.measurements().at(0);
  }

  private async load() {
    const { id } = this.field();
    // A new assessment comes with the fields that there are now.
    const { customs } = new Assessment(id ? dataOf(await this.assessmentService.getById('')) : {});
    return formOf(customs.find((field) => isSameId(field.id, id)) ?? this.field());
  }

  protected async onRemove(): Promise<void> {
    if (await this.remove(this.field())) this.dialog.close(true);
  }
}
