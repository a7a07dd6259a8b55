import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { withoutTags } from '#core/format/plain-text';
import { serverHtml } from '#core/format/server-html';
import { Payment } from '#core/models/payments/payment';
import { Facts } from '#core/ui/display/facts';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { injectCurrency } from '#payments/data/currency';
import { displayOf } from './payment-display';

@Component({
  selector: 'app-payment-card',
  imports: [Facts, Hint, IonIcon, ListRow],
  template: `
    @let row = payment();
    <app-list-row
      isButton
      endIcon="ellipsis-vertical-outline"
      [title]="row.client?.full_name ?? ''"
      [lines]="[row.dateFormated + ' | ' + (row.category?.name || 'No category')]"
      [amount]="display().amount"
      [tone]="display().tone"
      (open)="open.emit()"
    >
      @if (display().refundNote; as note) {
        <span class="text-small"
          >{{ display().paid }} <span class="text-danger">{{ note }}</span></span
        >
      }
      @if (tooltip(); as text) {
        <button end type="button" class="icon-button" aria-label="About the amount" [appHint]="text">
          <ion-icon name="information-circle-outline" aria-hidden="true" />
        </button>
      }
      <app-facts below isInline [facts]="facts()" (click)="open.emit()" />
    </app-list-row>
  `,
  styles: `
    :host {
      display: block;
    }

    app-facts {
      margin-top: calc(-1 * var(--space-2));
    }
  `,
})
export class PaymentCard {
  readonly payment = input.required<Payment>();
  readonly open = output();

  private readonly currency = injectCurrency();

  protected readonly display = computed(() => displayOf(this.payment(), this.currency.price));
  protected readonly tooltip = computed(() => withoutTags(this.payment().amount_tooltip));
  protected readonly facts = computed(() => [
    { label: 'Type', value: this.payment().type?.title },
    { label: 'Notes', value: serverHtml(this.payment().notes) },
  ]);
}
