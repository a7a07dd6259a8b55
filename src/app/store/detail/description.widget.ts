import { afterNextRender, Component, DestroyRef, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DeviceService } from '#core/native/device.service';
import { RichHtml } from '#core/ui/display/rich-html.directive';

const FOLDED_HEIGHT = 320;

/** The trainer's text about an item. On iOS a long one is folded. */
@Component({
  selector: 'app-store-description',
  imports: [IonButton, RichHtml],
  template: `
    @let isFolded = isIOS() && isTall() && !isUnfolded();
    <div class="fold" [style.max-height.px]="isFolded ? FOLDED_HEIGHT : null">
      <div #body [appRichHtml]="text()"></div>
    </div>
    @if (isFolded) {
      <ion-button fill="clear" expand="block" (click)="isUnfolded.set(true)">See More</ion-button>
    }
  `,
  styles: `
    .fold {
      overflow: auto hidden;
    }
  `,
})
export class StoreDescription {
  readonly text = input.required<string>();

  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  protected readonly FOLDED_HEIGHT = FOLDED_HEIGHT;
  protected readonly isIOS = signal(false);
  protected readonly isTall = signal(false);
  protected readonly isUnfolded = signal(false);

  constructor() {
    void inject(DeviceService)
      .getInfo()
      .then(({ isIOS }) => this.isIOS.set(isIOS));
    // The text and its pictures arrive after the first render.
    const size = new ResizeObserver(() => this.isTall.set(this.body().nativeElement.offsetHeight >= FOLDED_HEIGHT));
    afterNextRender(() => size.observe(this.body().nativeElement));
    inject(DestroyRef).onDestroy(() => size.disconnect());
  }
}
