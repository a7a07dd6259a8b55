/*
 * Edits the term of a `FirstPayment` in one of two shapes, chosen by its `unlimited` flag. Both
 * shapes bind `termPeriod` on the same object, so the chosen period survives a switch between
 * them, and `termCount` keeps its value while its control is hidden.
 */
import { Component, computed, input } from '@angular/core';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { FirstPayment } from './first-payment';

/** The term as a number of periods, or as one period that rolls over. Writes into a live record. */
@Component({
  selector: 'app-payment-term',
  imports: [Choice, Field, NumberControlComponent],
  template: `
    @let form = payment();
    @if (form.unlimited) {
      <app-field label="Payment term" isRequired>
        <span class="inline"><app-choice [options]="options()" [(chosen)]="form.termPeriod" /> rollover</span>
      </app-field>
    } @else {
      <div class="side-by-side">
        <app-field label="Payment term" isRequired [isWrong]="isWrong()">
          <app-number-control fullWidth [model]="form.termCount" (modelChange)="form.termCount = $event" />
        </app-field>
        <app-field label="Period" isLabelHidden>
          <app-choice [options]="options()" [(chosen)]="form.termPeriod" />
        </app-field>
      </div>
    }
  `,
})
export class PaymentTerm {
  readonly payment = input.required<FirstPayment>();
  /** The ids of the periods that the provider can collect. */
  readonly periods = input.required<readonly string[]>();
  /**
   * Marks the count only. An unlimited term has no count to miss, which agrees with
   * `missingPayment`.
   */
  readonly isWrong = input(false);

  /**
   * Follows the order of `REPEAT_TYPES`, not that of `periods`, and ignores an id that has no
   * entry there. Only the titles depend on `unlimited`.
   */
  protected readonly options = computed(() =>
    RecurringPeriod.REPEAT_TYPES.filter(({ id }) => this.periods().includes(id)).map((period) => ({
      id: period.id,
      name: this.payment().unlimited ? period.rolloverTitle : period.durationTitle,
    })),
  );
}
