import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { withoutTags } from '#core/format/plain-text';
import { PricePipe } from '#core/ui/display/price.pipe';
import { serverHtml } from '#core/format/server-html';
import { Product } from '#core/models/services/product';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';

/** A product that a client holds. */
@Component({
  selector: 'app-product-client-item',
  imports: [Hint, IonIcon, ListRow, PricePipe],
  template: `
    @let held = product();
    <app-list-row
      isCard
      [icon]="held.photo ? undefined : 'bag-handle-outline'"
      [title]="held.name"
      [lines]="[held.product_price | price, assigned() && 'Assigned ' + assigned()]"
      [hasMenu]="!viewOnly()"
      (menu)="open.emit()"
      [isButton]="!viewOnly()"
      (open)="open.emit()"
    >
      @if (held.photo) {
        <img start alt="" [src]="held.photo" />
      }
      @if (description(); as text) {
        <button end type="button" class="icon-button" aria-label="Description" [appHint]="text">
          <ion-icon name="information-circle-outline" aria-hidden="true" />
        </button>
      }
    </app-list-row>
  `,
  styles: `
    img {
      width: 48px;
      height: 48px;
      object-fit: cover;
      border-radius: var(--round-s);
    }
  `,
})
export class ProductClientItemComponent {
  readonly product = input.required<Product>();
  readonly viewOnly = input(false, { transform: booleanAttribute });
  readonly open = output();

  protected readonly assigned = computed(() => serverHtml(this.product().assigned));
  protected readonly description = computed(() => withoutTags(this.product().description));
}
