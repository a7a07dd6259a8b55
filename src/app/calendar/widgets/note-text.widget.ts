import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { DeviceService } from '#core/native/device.service';
import { MarkupPipe } from '#core/ui/display/markup.pipe';
import { linkify } from '#core/format/links';

/** A note as a client reads it, with lines and links. A long one scrolls; on iOS it is cut until the rest is wanted. */
@Component({
  selector: 'app-note-text',
  imports: [MarkupPipe],
  template: `
    <p #note [class.cut]="isIOS() && !isWhole()" [class.scrolled]="!isIOS()" [innerHTML]="markup() | markup"></p>
    @if (isCut()) {
      <button (click)="isWhole.set(true)">See More</button>
    }
  `,
  styles: `
    p {
      min-height: 100px;
      margin: 0;
      overflow-wrap: anywhere;
      user-select: text;
    }

    /* Shows a shadow at the lower edge until the text is scrolled to its end. */
    .scrolled {
      max-height: 35vh;
      margin: 0 calc(-1 * var(--space-4));
      padding: 0 var(--space-4);
      overflow-y: auto;
      background:
        linear-gradient(transparent, var(--surface) 75%) bottom / 100% 40px no-repeat local,
        linear-gradient(transparent, var(--line)) bottom / 100% 12px no-repeat;
    }

    .cut {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 20;
    }

    button {
      min-height: var(--touch);
      padding: 0;
      color: var(--link-ink);
      font-weight: 600;
      background: none;
    }
  `,
})
export class NoteText {
  readonly text = input<string | null>();

  private readonly note = viewChild.required<ElementRef<HTMLElement>>('note');
  protected readonly markup = computed(() => linkify(this.text()));
  protected readonly isIOS = signal(false);
  protected readonly isWhole = signal(false);
  protected readonly isCut = signal(false);

  constructor() {
    void inject(DeviceService)
      .getInfo()
      .then(({ isIOS }) => this.isIOS.set(isIOS));
    // In a dialog it has no size before this is open.
    const observer = new ResizeObserver(() => {
      const { clientHeight, scrollHeight } = this.note().nativeElement;
      this.isCut.set(this.isIOS() && scrollHeight > clientHeight);
    });
    afterNextRender(() => observer.observe(this.note().nativeElement));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
