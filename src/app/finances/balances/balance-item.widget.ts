/*
 * Draws one client's balance as a tappable row. Everything shown is computed from the `balance`
 * input: `sidesOf` splits it into the debt and the credit, and the badges, the amount and the
 * colour all follow from that one result, so they cannot disagree. The row does nothing on a tap
 * but emit `open`, which leaves the reaction to its parent.
 */
import { Component, computed, input, output } from '@angular/core';
import { ClientBadges } from '#clients/widgets/client-badges.widget';
import { html, joinMarkup } from '#core/format/markup';
import { serverHtml } from '#core/format/server-html';
import { Balance } from '#core/models/payments/balance';
import { Badge } from '#core/ui/display/badge';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { injectCurrency } from '#payments/data/currency';
import { sidesOf } from '../data/balance-rules';

@Component({
  selector: 'app-balance-item-component',
  imports: [Badge, ClientBadges, ListRow],
  host: { '[class.cancelled]': 'balance().cancelled' },
  template: `
    <app-list-row
      isButton
      [person]="person()"
      [title]="title()"
      [lines]="notes()"
      [amount]="amount()"
      [tone]="tone()"
      [endIcon]="enableVaccineVerified() ? '' : undefined"
      (open)="open.emit()"
    >
      @for (side of sides(); track side.label) {
        <app-badge [tone]="side.tone">{{ side.label }}</app-badge>
      }
      @if (enableVaccineVerified()) {
        <app-client-badges end [client]="balance().client" [hasVaccine]="true" />
      }
    </app-list-row>
  `,
  styles: `
    :host {
      display: block;
    }

    :host(.cancelled) ::ng-deep .title {
      text-decoration: line-through;
    }
  `,
})
export class BalanceItemComponent {
  readonly balance = input.required<Balance>();
  readonly enableVaccineVerified = input(false);
  readonly open = output();

  private readonly currency = injectCurrency();

  protected readonly person = computed(() => personOf(this.balance().client));
  protected readonly title = computed(
    () => html`${this.balance().client.full_name} ${serverHtml(this.balance().subTitle)}`,
  );
  /**
   * The second line joins status and description with a space; an empty one is filtered out first,
   * so no stray space is left.
   */
  protected readonly notes = computed(() => {
    const { locationName, status, description } = this.balance();
    return [serverHtml(locationName), serverHtml([status, description].filter(Boolean).join(' '))];
  });
  protected readonly sides = computed(() => sidesOf(this.balance()));
  /**
   * Owing 5 with a credit of 2 gives two parts, "-" before the price of 5 and "+" before the price
   * of 2. A balanced row has an empty sign and the price of 0.
   */
  protected readonly amount = computed(() =>
    joinMarkup(this.sides().map(({ sign, amount }) => sign + this.currency.price(amount))),
  );
  /**
   * Only a single side that is not zero colours the row. With both a debt and a credit no one tone
   * fits, and the "Balanced" side has amount 0, so both cases give undefined.
   */
  protected readonly tone = computed(() => {
    const [only, second] = this.sides();
    return only?.amount && !second ? only.tone : undefined;
  });
}
