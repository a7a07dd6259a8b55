/*
 * Shows the skin folds of an assessment in one card and their total and average in another. The
 * assessment is a two-way model: an edit in either card sets a new value on it, which the parent
 * receives. The two sums are entered like the folds and are not worked out here.
 */
import { Component, input, model } from '@angular/core';
import { Assessment } from '#core/models/training/assessment';
import { Card } from '#core/ui/layout/card';
import { withFold } from './body-measures';
import { MeasureRow } from './measure-row.widget';

/**
 * The literal types let the template index an assessment by member, and limit `set` to these two
 * names.
 */
const SUMS = [
  { label: 'Skin Fold Total', member: 'folds_skin_total' },
  { label: 'Skin Fold Average', member: 'folds_skin_average' },
] as const;

@Component({
  selector: 'app-assessment-skin-folds-component',
  imports: [Card, MeasureRow],
  template: `
    <app-card>
      @for (row of assessment().folds; track $index) {
        <app-measure-row
          unit="mm"
          [label]="row.name"
          [value]="row.value"
          [disabled]="viewOnly()"
          [isWrong]="errorFields().has(row.field) && !row.value"
          (valueChange)="assessment.set(withFold(assessment(), row.field, $event))"
        />
      }
    </app-card>
    <app-card>
      @for (sum of SUMS; track sum.member) {
        <app-measure-row
          unit="mm"
          [label]="sum.label"
          [value]="assessment()[sum.member]"
          [disabled]="viewOnly()"
          (valueChange)="set(sum.member, $event)"
        />
      }
    </app-card>
  `,
})
export class AssessmentSkinFoldsComponent {
  readonly assessment = model.required<Assessment>();
  /**
   * A fold named here is marked wrong only while its value is empty or 0, so the mark goes as soon
   * as a number is entered.
   */
  readonly errorFields = input.required<ReadonlySet<string>>();
  readonly viewOnly = input(false);

  protected readonly SUMS = SUMS;
  protected readonly withFold = withFold;

  protected set(member: (typeof SUMS)[number]['member'], value: number | null): void {
    this.assessment.update((assessment) => assessment.with({ [member]: value }));
  }
}
