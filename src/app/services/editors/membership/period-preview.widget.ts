/*
 * Shows the payment periods of a membership about to be assigned, each with a button that skips or
 * restores it. The rows belong to the parent through the two-way `periods` model. A click reaches
 * onSkipPeriod, which writes back a new array with one row's isSkipped flipped, and the template
 * redraws from that.
 */
import { Component, inject, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService } from '#core/feedback/alert.service';
import { isFuture } from '#core/format/dates';
import { PricePipe } from '#core/ui/display/price.pipe';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { PreviewPeriod } from './period-preview';

const TOO_LATE =
  'Unable to restore this payment as it has already gone past the scheduled payment date. If still required, you can perform a manual payment instead.';
const ROLLS_OVER =
  'Only showing a few first periods. This membership will automatically rollover unless you manually cancel it.';

/** The periods that an assignment will have, each of which can be left out. */
@Component({
  selector: 'app-period-preview',
  imports: [Card, IonIcon, ListRow, PricePipe],
  template: `
    <app-card heading="Amount/Payment period" [note]="isRollover() ? ROLLS_OVER : ''">
      @for (period of periods(); track period.id) {
        <app-list-row [class.skipped]="period.isSkipped" [title]="amount() | price" [lines]="[period.durationStr]">
          <button
            end
            type="button"
            class="icon-button"
            [attr.aria-label]="(period.isSkipped ? 'Restore ' : 'Skip ') + period.durationStr"
            (click)="onSkipPeriod(period)"
          >
            <ion-icon [name]="period.isSkipped ? 'arrow-undo-outline' : 'close-outline'" aria-hidden="true" />
          </button>
        </app-list-row>
      }
    </app-card>
  `,
  styles: `
    .skipped {
      color: var(--ink-soft);
      text-decoration: line-through;
    }
  `,
})
export class PeriodPreview {
  readonly periods = model.required<readonly PreviewPeriod[]>();
  readonly amount = input.required<number>();
  readonly isRollover = input(false);

  private readonly alert = inject(AlertService);
  /**
   * A template can reach only members of its class, so the module constant is exposed as one.
   */
  protected readonly ROLLS_OVER = ROLLS_OVER;

  protected onSkipPeriod(period: PreviewPeriod): void {
    // Skipping has no time limit, but a skipped period can be restored only while its start date
    // is still ahead.
    if (period.isSkipped && !isFuture(period.startDate)) return void this.alert.info(TOO_LATE, 'Confirmation');
    // Rows are matched by object identity, so `period` has to be the very object in the current
    // array; an equal copy would change nothing. The row is replaced, not mutated, because its
    // fields are readonly and a signal notifies only on a new reference.
    this.periods.update((rows) => rows.map((row) => (row === period ? { ...row, isSkipped: !row.isSkipped } : row)));
  }
}
