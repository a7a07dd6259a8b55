import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { withoutTags } from '#core/format/plain-text';
import { injectPrice } from '#core/ui/display/price.pipe';
import { StoreItem, StoreProduct } from '#core/models/services/store-item';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { ItemPicture } from '../widgets/item-picture.widget';
import { creditsOf, durationOf, priceText } from '../data/item-texts';

@Component({
  selector: 'app-store-card',
  imports: [Hint, IonButton, IonIcon, ItemPicture, ListRow, PlainPipe],
  template: `
    <app-list-row isCard [title]="item().name" [lines]="lines()">
      <app-item-picture start [item]="item()" />
      @if (label()) {
        <span class="kind">{{ label() }}</span>
      }
      <div below class="offer">
        <strong>{{ cost() }}</strong>
        @if (description(); as text) {
          <button type="button" class="icon-button" aria-label="Description" [appHint]="text">
            <ion-icon name="information-circle-outline" aria-hidden="true" />
          </button>
        }
        @if (product()?.isOutOfStock) {
          <ion-button class="is-off" aria-disabled="true" appHint="Out of Stock">Buy</ion-button>
        } @else {
          <ion-button [attr.aria-description]="item().name | plain" (click)="buy.emit()">Buy</ion-button>
        }
      </div>
    </app-list-row>
  `,
  styles: `
    .offer {
      display: flex;
      gap: var(--space-2);
      align-items: center;
    }

    @container app (width < 18rem) {
      .offer {
        flex-wrap: wrap;
      }
    }

    strong {
      flex: 1;
      font-size: var(--text-l);
    }

    ion-button {
      min-width: 88px;
      margin-inline-end: 0;
    }

    .is-off {
      filter: grayscale(1);
      opacity: 0.5;
    }
  `,
})
export class StoreCard {
  readonly item = input.required<StoreItem>();
  readonly label = input('');
  readonly buy = output();

  private readonly price = injectPrice();

  protected readonly product = computed(() => [this.item()].find((item) => item instanceof StoreProduct));
  protected readonly cost = computed(() => priceText(this.item(), this.item().price, this.price, '/'));
  protected readonly description = computed(() => withoutTags(this.item().description));
  protected readonly lines = computed(() => [
    durationOf(this.item()),
    ...creditsOf(this.item()).map(({ label, value }) => `${label}: ${value}`),
  ]);
}
