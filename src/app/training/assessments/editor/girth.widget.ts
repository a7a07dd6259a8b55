import { Component, input, model } from '@angular/core';
import { Assessment, TOTAL_FIELD } from '#core/models/training/assessment';
import { Facts } from '#core/ui/display/facts';
import { Card } from '#core/ui/layout/card';
import { withGirth } from './body-measures';
import { MeasureRow } from './measure-row.widget';

@Component({
  selector: 'app-assessment-girth-component',
  imports: [Card, Facts, MeasureRow],
  template: `
    @let record = assessment();
    <app-card>
      @for (row of record.girth; track $index) {
        @if (row.field === TOTAL_FIELD) {
          <app-facts
            [facts]="[{ label: row.name, value: (row.value || 0) + ' ' + (record.mea_long ?? ''), isTotal: true }]"
          />
        } @else {
          <app-measure-row
            [label]="row.name"
            [value]="row.value"
            [unit]="record.mea_long"
            [disabled]="viewOnly()"
            (valueChange)="assessment.set(withGirth(assessment(), row.field, $event))"
          />
        }
      }
      <app-measure-row
        label="WHR"
        [value]="record.whr"
        [disabled]="viewOnly()"
        (valueChange)="assessment.set(assessment().with({ whr: $event }))"
      />
    </app-card>
  `,
})
export class AssessmentGirthComponent {
  readonly assessment = model.required<Assessment>();
  readonly viewOnly = input(false);

  protected readonly TOTAL_FIELD = TOTAL_FIELD;
  protected readonly withGirth = withGirth;
}
