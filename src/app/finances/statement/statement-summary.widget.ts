/*
 * Turns a client's summary report into up to three boxes: charges, payments and balance. One
 * computed builds them from the summary, the failure text and the switch for the balance alone, so
 * the template merely loops over the result. A failure adds a notice on top, whose retry is passed
 * to the parent; nothing is loaded here.
 */
import { Component, computed, input, output } from '@angular/core';
import { Amount } from '#core/format/money';
import { SummaryReport } from '#core/models/clients/summary-report';
import { Picture } from '#core/ui/display/picture';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { injectCurrency } from '#payments/data/currency';
import { totalOf } from '../data/balance-rules';

/** A client's totals. Without a summary only the pictures and the first two captions show. Content stands above them. */
@Component({
  selector: 'app-statement-summary',
  imports: [Picture, ReloadFailed],
  host: { class: 'card' },
  template: `
    @if (failure()) {
      <app-reload-failed [text]="failure()" (again)="again.emit()" />
    }
    <ng-content />
    @for (box of boxes(); track box.picture) {
      <div>
        <app-picture [name]="box.picture" />
        <strong [attr.data-tone]="box.tone">{{ box.amount }}</strong>
        <span class="text-small text-soft">{{ box.caption }}</span>
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      padding: var(--space-3) var(--space-1);
    }

    app-reload-failed {
      flex: 1 1 100%;

      &:not(:last-child) {
        margin-bottom: var(--space-3);
      }
    }

    div {
      display: grid;
      flex: 1;
      align-content: start;
      justify-items: center;
      padding: 0 var(--space-1);
      text-align: center;
    }

    app-picture {
      width: 40px;
      height: 40px;
    }

    strong {
      min-height: 1.5em;
      margin-top: var(--space-1);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class StatementSummary {
  readonly summary = input<SummaryReport>();
  /** Why it did not load. */
  readonly failure = input('');
  readonly again = output();
  /** Leaves out the totals of charges and payments. */
  readonly isOnlyTotal = input(false);

  private readonly currency = injectCurrency();

  /**
   * A failure beside an existing summary keeps the boxes, so earlier figures stay under the
   * notice. With neither summary nor failure the boxes stand without amounts.
   */
  protected readonly boxes = computed(() => {
    const summary = this.summary();
    // Captions without figures say nothing beside the failure.
    if (!summary && this.failure()) return [];
    // Stays undefined without a summary, which leaves the amount, caption and tone of the balance
    // box unset.
    const total = summary && totalOf(summary);
    // A missing amount or a numeric 0 becomes an empty string instead of a price. The balance is
    // priced directly, so a value of 0 does show there.
    const priceOf = (amount: Amount) => (amount ? this.currency.price(amount) : '');
    // The balance has to stay last: `slice(-1)` keeps just that box, while `slice(0)` keeps the
    // three of them.
    return [
      { picture: 'invoice', amount: priceOf(summary?.owing_reconciled), caption: 'Charges total' },
      { picture: 'payments', amount: priceOf(summary?.total_paid), caption: 'Payments total' },
      {
        picture: 'balance',
        amount: total && this.currency.price(total.value),
        caption: total?.text,
        tone: total?.tone,
      },
    ].slice(this.isOnlyTotal() ? -1 : 0);
  });
}
