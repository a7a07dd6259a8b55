/*
 * Shows one sub-account as a card whose heading row opens and closes the details. The record is
 * turned into display texts in one place, and the template reads only those. Facts and schedules
 * are rendered only while the card is open, and each card keeps its own open state.
 */
import { Component, computed, input, signal } from '@angular/core';
import { injectPrice } from '#core/ui/display/price.pipe';
import { DebitsuccessSubAccount } from '#core/models/payments/debitsuccess-record';
import { Facts } from '#core/ui/display/facts';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { subAccountRow } from '../data/debitsuccess-account';

@Component({
  selector: 'app-debitsuccess-sub-account',
  imports: [Card, Facts, ListRow],
  template: `
    @let shown = row();
    <app-card>
      <app-list-row
        isButton
        [title]="shown.note"
        [isExpanded]="isOpen()"
        [endIcon]="isOpen() ? 'chevron-up-outline' : 'chevron-down-outline'"
        (open)="isOpen.set(!isOpen())"
      >
        <span [class]="shown.isCancalled ? 'text-danger' : 'text-soft'">{{ shown.subNote }}</span>
      </app-list-row>
      @if (isOpen()) {
        <app-facts [facts]="shown.facts" />
        <h3 class="heading">Recurring payment schedule</h3>
        @for (schedule of shown.recurringSchedules; track $index) {
          <app-list-row [title]="schedule.title" [lines]="schedule.lines" [amount]="schedule.amount" />
        } @empty {
          <p class="note">No recurring payments found</p>
        }
        <h3 class="heading">Suspension</h3>
        <!-- The server sends none for a sub-account. -->
        <p class="note">No suspensions found</p>
      }
    </app-card>
  `,
  styles: `
    .heading {
      margin-bottom: var(--space-2);
    }
  `,
})
export class SubAccount {
  readonly account = input.required<DebitsuccessSubAccount>();

  private readonly price = injectPrice();
  /**
   * As a computed value it is built again only when a signal that it reads has changed, so opening
   * or closing the card does not repeat the work.
   */
  protected readonly row = computed(() => subAccountRow(this.account(), this.price));
  /**
   * Not tied to `account`: when a new record reaches the same card, an open card stays open.
   */
  protected readonly isOpen = signal(false);
}
