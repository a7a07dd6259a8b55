/*
 * Shows a note's rich text in a box clipped to a fixed height, with a button that lifts or
 * restores the limit. A ResizeObserver measures the text inside the box and decides whether the
 * button appears at all, while the button flips isViewFul, which removes max-height.
 */
import { afterNextRender, Component, DestroyRef, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ClientNote } from '#core/models/clients/client-note';
import { RichHtml } from '#core/ui/display/rich-html.directive';

const MAX_HEIGHT = 320;

/** The text of a note. A long one is cut short until the reader asks for more. */
@Component({
  selector: 'app-note-body',
  imports: [IonButton, RichHtml],
  template: `
    <div class="box" [class.removed]="note().isDeleted" [style.max-height.px]="isViewFul() ? null : MAX_HEIGHT">
      <div #text class="pre-line" [appRichHtml]="note().note_body"></div>
    </div>
    @if (isShowSeeMore()) {
      <ion-button fill="clear" size="small" (click)="isViewFul.set(!isViewFul())">{{
        isViewFul() ? 'Less' : 'See More'
      }}</ion-button>
    }
  `,
  styles: `
    /* Above the date. */
    :host {
      display: block;
      order: -1;
    }

    .box {
      margin-bottom: 2px;
      overflow: hidden;
      overflow-wrap: anywhere;
    }

    .removed {
      color: var(--ink-soft);
      text-decoration: line-through;
    }
  `,
})
export class NoteBody {
  readonly note = input.required<ClientNote>();

  private readonly text = viewChild.required<ElementRef<HTMLElement>>('text');
  /**
   * Templates reach only class members, so the module constant is exposed here.
   */
  protected readonly MAX_HEIGHT = MAX_HEIGHT;
  protected readonly isShowSeeMore = signal(false);
  protected readonly isViewFul = signal(false);

  constructor() {
    // The observed element lies inside the clipped box, so it reports the full text height even
    // while cut short: 320 gives no button, 321 does. The clipped box itself could never exceed
    // the limit.
    const size = new ResizeObserver(([entry]) => this.isShowSeeMore.set(entry!.contentRect.height > MAX_HEIGHT));
    // A required viewChild throws when read before the view exists, so observing waits for the
    // first render.
    afterNextRender(() => size.observe(this.text().nativeElement));
    inject(DestroyRef).onDestroy(() => size.disconnect());
  }
}
