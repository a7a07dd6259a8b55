import { Component, computed, input } from '@angular/core';
import { StoreItem, StoreMembership, StoreProduct } from '#core/models/services/store-item';
import { Picture } from '#core/ui/display/picture';

/** A product's photo, or the picture of its kind: every card of the store has one. */
@Component({
  selector: 'app-item-picture',
  imports: [Picture],
  template: `
    @if (photo(); as address) {
      <img alt="" [src]="address" />
    } @else {
      <app-picture [name]="kind()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      grid-template: 100% / 100%;
      place-items: center;
      width: 72px;
      height: 72px;
      overflow: hidden;
      background: color-mix(in srgb, var(--brand-color), white 92%);
      border-radius: var(--round-s);
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }

    app-picture {
      width: 66%;
      height: 66%;
    }
  `,
})
export class ItemPicture {
  readonly item = input.required<StoreItem>();

  protected readonly photo = computed(() => [this.item()].find((item) => item instanceof StoreProduct)?.photo);
  protected readonly kind = computed(() =>
    this.item() instanceof StoreProduct ? 'product' : this.item() instanceof StoreMembership ? 'membership' : 'package',
  );
}
