import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById } from '#core/data/records-by-id';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { AssessmentCustomField, AssessmentMeasurement } from '#core/models/training/assessment';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { AssessmentService } from '../assessment.service';
import { injectRemoveCustomField } from './remove-custom-field';

/** Adds or changes a field that all assessments of the business have. */
@Component({
  selector: 'app-assessment-custom-field-modal-component',
  imports: [Card, Choice, Field, Frame, IonButton, IonIcon, TextDirective],
  template: `
    <app-frame [title]="field().id ? 'Update custom field' : 'Add custom field'" action="Save" (confirm)="onSave()">
      @if (field().id) {
        <ion-button end color="danger" aria-label="Remove" (click)="onRemove()">
          <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
        </ion-button>
      }
      <app-card>
        <app-field label="Field name" isRequired [isWrong]="marks.wrong().has('name')"
          ><input [(text)]="name"
        /></app-field>
        <app-field label="Field type">
          <app-choice [options]="measurements()" [chosen]="type()?.id ?? ''" (chosenChange)="typeId.set($event)" />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class AssessmentCustomFieldModalComponent {
  readonly field = input.required<AssessmentCustomField>();
  readonly measurements = input.required<readonly AssessmentMeasurement[]>();
  readonly dialog =
    inject<DialogRef<{ readonly field: AssessmentCustomField; readonly isDeleted?: boolean }>>(DialogRef);

  private readonly assessmentService = inject(AssessmentService);
  private readonly remove = injectRemoveCustomField();
  private readonly run = injectRun();

  protected readonly name = linkedSignal(() => plainText(this.field().name));
  protected readonly typeId = linkedSignal(() => this.field().measurement);
  protected readonly type = computed(() => findById(this.measurements(), this.typeId()) ?? this.measurements().at(0));
  protected readonly marks = injectMarks<{ name: string }>([
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Please enter custom field name', isHint: true },
  ]);

  protected onSave(): void {
    if (!this.marks.check(() => ({ name: this.name() }))) return;
    const field = {
      ...this.field(),
      name: this.name(),
      measurement: this.type()?.id,
      measurementValue: this.type()?.name,
    };
    const question = {
      header: 'Update Custom Field',
      message: `If you update '${field.name}', it will also be updated for all other client assessments who may be using this field and have pevious data stored. Are you sure you want to update this?`,
    };
    void this.run({
      once: !field.id && ['new custom field'],
      ask: field.id ? question : undefined,
      send: () => this.assessmentService.saveCustomField(field),
      expect: 'success',
      done: field.id ? 'Custom field has been changed' : 'Custom field has been added',
      refused: 'Unable to change custom field',
      next: ({ new_id }) => this.dialog.close({ field: { ...field, id: new_id || field.id } }),
    });
  }

  protected async onRemove(): Promise<void> {
    if (await this.remove(this.field())) this.dialog.close({ field: this.field(), isDeleted: true });
  }
}
