import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { Badge } from '#core/ui/display/badge';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';

/** One recurring payment, as a row of a list. */
@Component({
  selector: 'app-recurring-payment-card',
  imports: [Badge, Hint, IonIcon, ListRow],
  template: `
    @let row = item();
    <app-list-row
      [title]="row.nameDisplay"
      [lines]="lines()"
      [isButton]="isButton()"
      [hasMenu]="hasMenu()"
      (open)="open.emit()"
      (menu)="open.emit()"
    >
      @if (row.isPaused) {
        <app-badge tone="warning">(paused)</app-badge>
      }
      @for (text of [row.pause_info_params?.will_be_paused, row.willBePausedText]; track $index) {
        @if (text) {
          <span class="text-small text-danger">{{ text }}</span>
        }
      }
      @if (row.isFailed) {
        <button
          end
          class="icon-button"
          aria-label="Failed payment"
          appHint="At least 1 failed payment. Click Edit for more info"
        >
          <ion-icon name="alert-circle-outline" color="danger" aria-hidden="true" />
        </button>
      }
    </app-list-row>
  `,
})
export class RecurringPaymentCard {
  readonly item = input.required<RecurringPaymentRow>();
  readonly isButton = input(true);
  readonly hasMenu = input(false, { transform: booleanAttribute });
  readonly open = output();

  protected readonly lines = computed(() => {
    const { linkedText, paymentStatus, date, term } = this.item();
    return [linkedText, `Start date: ${date}`, `Payment term: ${term}`, paymentStatus];
  });
}
