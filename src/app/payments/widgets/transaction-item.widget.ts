import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { joinMarkup } from '#core/format/markup';
import { Transaction } from '#core/models/payments/transaction';
import { BusinessService } from '#core/rules/business.service';
import { Badge } from '#core/ui/display/badge';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { injectCurrency } from '../data/currency';
import { amountText, amountTone, badgeOf, hintsOf, linesOf } from '../data/transaction-display';

/** One payment or charge of a statement. */
@Component({
  selector: 'app-transaction-item-component',
  imports: [Badge, Hint, IonIcon, ListRow],
  template: `
    @let row = transaction();
    <app-list-row
      [title]="title()"
      [lines]="lines()"
      [amount]="amount()"
      [tone]="tone()"
      [isButton]="isButton()"
      endIcon="ellipsis-vertical-outline"
      (open)="open.emit()"
    >
      @if (!row.isAmountText) {
        <app-badge [tone]="badge().tone">{{ badge().text }}</app-badge>
      }
      @if (row.refunded_amount || row.refund_status === 'pending' || hints().length) {
        <div below class="text-small" [class.beside]="isButton()">
          @if (row.refunded_amount) {
            <span class="text-danger">(refunded {{ currency.price(row.refunded_amount) }})</span>
          }
          @if (row.refund_status === 'pending') {
            <span class="text-soft">(pending refund)</span>
          }
          @for (hint of hints(); track $index) {
            <button type="button" class="icon-button" [attr.aria-label]="hint.label" [appHint]="hint.text">
              <ion-icon [name]="hint.icon" aria-hidden="true" />
            </button>
          }
        </div>
      }
    </app-list-row>
  `,
  styles: `
    :host {
      display: block;
    }

    [below] {
      display: flex;
      align-items: center;
      justify-content: end;
      min-height: var(--touch);
      margin: calc(-1 * var(--space-3)) calc(-1 * var(--space-3)) calc(-1 * var(--space-2));
    }

    /* A hint alone stands beside the last line, where the icon of the menu leaves room for it. */
    .beside:not(:has(span)) {
      margin-block: -30px -12px;
      pointer-events: none;
    }

    .icon-button {
      pointer-events: auto;
    }
  `,
})
export class TransactionItemComponent {
  readonly transaction = input.required<Transaction>();
  readonly isOfOneClient = input(false);
  /** The badge of a payment shows its status. */
  readonly showStatus = input(false);
  readonly isButton = input(false, { transform: booleanAttribute });
  readonly open = output();

  private readonly business = inject(BusinessService);
  protected readonly currency = injectCurrency();

  private readonly words = computed(() => linesOf(this.transaction(), this.isOfOneClient()));
  protected readonly title = computed(() => this.words()[0] ?? this.transaction().dateFormatedView);
  protected readonly lines = computed(() => {
    const [title, ...facts] = this.words();
    const date = this.transaction().dateFormatedView;
    if (!title) return [];
    return facts.length > 1 ? [joinMarkup(facts, ' | '), date] : [joinMarkup([...facts, date], ' | ')];
  });
  protected readonly amount = computed(() => amountText(this.transaction(), this.currency.price));
  protected readonly tone = computed(() => amountTone(this.transaction()));
  protected readonly badge = computed(() =>
    badgeOf(this.transaction(), this.showStatus(), this.business.isIncludeGocardless()),
  );
  protected readonly hints = computed(() => hintsOf(this.transaction()));
}
