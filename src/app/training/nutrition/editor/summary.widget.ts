import { Component, computed, input } from '@angular/core';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { formatFigure } from '../../data/food-amounts';
import { calculateTotalRow, isValidTarget, PlanForm, remainingOf } from '../../data/nutrition-form';
import { MACRO_COLUMNS } from './macro-columns';

/** A plan's totals against its targets. */
@Component({
  selector: 'app-nutrition-summary',
  imports: [Card, TextDirective],
  template: `
    @let target = form().target;
    <app-card heading="MEAL TOTAL SUMMARY">
      <div role="table" aria-label="Meal total summary">
        <div role="row" class="figures text-soft">
          <span role="cell" class="only-read"></span>
          @for (column of COLUMNS; track column.key) {
            <span role="columnheader"
              >{{ column.title }}<small>{{ column.unit }}</small></span
            >
          }
        </div>
        <div role="row" class="figures ruled">
          <b role="rowheader">TOTAL</b>
          @for (column of COLUMNS; track column.key) {
            <b role="cell">{{ formatFigure(totalRow()[column.key]) }}</b>
          }
        </div>
        @if (hasTargets()) {
          <div role="row" class="figures ruled">
            <span role="rowheader">TARGET</span>
            @for (column of COLUMNS; track column.key) {
              <span role="cell" [class.has-error]="!isPreview() && !isValidTarget(target[column.key])">
                @if (isPreview()) {
                  {{ target[column.key] }}
                } @else {
                  <input
                    class="control"
                    inputmode="numeric"
                    [attr.aria-label]="'Target ' + column.name"
                    [(text)]="target[column.key]"
                  />
                }
              </span>
            }
          </div>
          <div role="row" class="figures ruled">
            <span role="rowheader">REMAINING</span>
            @for (column of COLUMNS; track column.key) {
              @let remaining = remainingOf(target[column.key], totalRow()[column.key]);
              <span role="cell" [class.text-danger]="(remaining ?? 0) < 0">{{
                remaining === undefined ? '' : formatFigure(remaining)
              }}</span>
            }
          </div>
        }
      </div>
    </app-card>
  `,
  styleUrl: './figures.scss',
  styles: `
    input.control {
      padding-inline: var(--space-1);
      font-size: clamp(16px, 1rem, 22px);
      text-align: end;
    }
  `,
})
export class NutritionSummary {
  /** A live record. */
  readonly form = input.required<PlanForm>();
  readonly isPreview = input.required<boolean>();
  readonly hasTargets = input.required<boolean>();

  protected readonly COLUMNS = MACRO_COLUMNS;
  protected readonly formatFigure = formatFigure;
  protected readonly isValidTarget = isValidTarget;
  protected readonly remainingOf = remainingOf;
  protected readonly totalRow = computed(() => calculateTotalRow(this.form().meal));
}
