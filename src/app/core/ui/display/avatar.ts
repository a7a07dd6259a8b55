import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { readableOn } from '../../format/color';
import { Trainer } from '../../models/account/trainer';
import { User } from '../../models/account/user';
import { StorageService } from '../../storage/storage.service';
import { FallbackImageDirective } from './fallback-image.directive';

const CLIENT_COLOR = '#838c9e';
const TRAINER_COLOR = '#EAC94C';
const NOBODY_COLOR = '#676b75';

/** A person as a photo, or as a coloured disc with initials where there is none. */
@Component({
  selector: 'app-avatar-random-component',
  imports: [FallbackImageDirective],
  host: { '[style.--avatar.px]': 'size()' },
  template: `
    @if (src() && !isError()) {
      <img [src]="src()" [default]="DEFAULT_AVATAR" alt="" loading="lazy" (triggerError)="isError.set(true)" />
    } @else {
      <span [class.stock]="!color()" [style.background]="background()" [style.color]="ink()" aria-hidden="true">{{
        name()
      }}</span>
    }
  `,
  styles: `
    :host {
      display: inline-block;
      flex: none;
      width: var(--avatar, 36px);
      height: var(--avatar, 36px);
    }

    img,
    span {
      display: grid;
      place-items: center;
      width: 100%;
      height: 100%;
      font-weight: 600;
      font-size: calc(var(--avatar, 36px) * 0.4);
      text-transform: uppercase;
      object-fit: cover;
      border-radius: 50%;
    }
  `,
})
export class AvatarRandomComponent {
  readonly src = input<string | null>();
  readonly first = input<string | null>();
  readonly last = input<string | null>();
  readonly color = input<string | null>();
  readonly size = input<number>();
  /** The app's mode decides when this is not given. */
  readonly isClient = input<boolean>();

  protected readonly DEFAULT_AVATAR = User.DEFAULT_AVATAR;
  /** A photo that failed is not tried again until there is another one. */
  protected readonly isError = linkedSignal({ source: this.src, computation: () => false });
  private readonly storage = inject(StorageService);

  private readonly isNobody = computed(() => {
    const { sign, first_name } = Trainer.NO_ASSIGNED_TRAINER;
    return this.first() === sign || this.first() === first_name;
  });
  protected readonly name = computed(() => {
    if (this.isNobody()) return Trainer.NO_ASSIGNED_TRAINER.sign;
    const [first = '', last = ''] = [this.first(), this.last()].map((name) => String(name ?? '').trim());
    return [...(first || last)].slice(0, 1).join('') + [...last].slice(0, 1).join('') || '?';
  });
  protected readonly ink = computed(() => (this.color() ? readableOn(this.background()) : '#fff'));
  protected readonly background = computed(() => {
    const isClient = this.isClient() ?? this.storage.isClientApp();
    return this.color() || (this.isNobody() ? NOBODY_COLOR : isClient ? CLIENT_COLOR : TRAINER_COLOR);
  });
}
