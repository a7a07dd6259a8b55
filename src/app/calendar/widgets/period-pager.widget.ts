import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectorRef,
  Component,
  computed,
  contentChild,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  TemplateRef,
  viewChild,
  viewChildren,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PullDown } from '#core/ui/lists/pull-down';
import { openingOf } from '../page/day-layout';
import { Mode, move, numberOf, Weekday } from '../data/periods';
import { injectSwipe } from '#core/ui/layout/swipe';

/** Milliseconds after a change of page until its neighbours are rendered. */
const REST = 350;

/** What the template of a page is given. */
interface PeriodPage {
  readonly $implicit: Date;
  readonly isShown: boolean;
}

/**
 * Days, weeks or months side by side: `<app-period-pager [mode] [date] (turn)="…"><ng-template let-date>…`.
 * The periods before and after the shown one are rendered ahead, for a swipe to bring in.
 */
@Component({
  selector: 'app-period-pager',
  host: { '[hidden]': 'hidden()' },
  imports: [IonContent, NgTemplateOutlet, PullDown],
  template: `
    <div class="track" #track [style.translate]="rest()">
      @for (page of pages(); track page.number) {
        <ion-content
          role="group"
          [attr.inert]="page.context.isShown ? null : ''"
          [style.left]="page.left"
          [scrollEvents]="isScrolledAsOne()"
          (ionScrollEnd)="page.context.isShown && follow()"
        >
          <app-pull-down slot="fixed" [reload]="page.isAtRest ? reload() : undefined" />
          <div class="page"><ng-container *ngTemplateOutlet="content(); context: page.context" /></div>
        </ion-content>
      }
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      height: 100%;
      overflow: clip;
    }

    :host([hidden]) {
      display: none;
    }

    .track {
      height: 100%;
      transition: translate 0.3s cubic-bezier(0.2, 0.8, 0.3, 1);
    }

    .dragged {
      transition: none;
    }

    ion-content {
      position: absolute;
      top: 0;
    }

    .page {
      min-height: 100%;
      touch-action: pan-y;
    }

    @media (prefers-reduced-motion) {
      .track {
        transition: none;
      }
    }
  `,
})
export class PeriodPager {
  readonly mode = input.required<Mode>();
  readonly date = input.required<Date>();
  readonly weekStart = input<Weekday>(1);
  /** What pulling down does. */
  readonly reload = input<() => Promise<unknown>>();
  /** All pages share one scroll position, so that neighbouring days show the same hours. */
  readonly isScrolledAsOne = input(false);
  /** While it is hidden, change detection is off too. */
  readonly hidden = input(false);
  readonly turn = output<1 | -1>();

  protected readonly content = contentChild.required<TemplateRef<PeriodPage>>(TemplateRef);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  private readonly contents = viewChildren<IonContent, ElementRef<HTMLIonContentElement>>(IonContent, {
    read: ElementRef,
  });

  /** The shared scroll position; at first that of an empty day. */
  private readonly offset = signal(openingOf([], []));

  private readonly number = computed(() => numberOf(this.mode(), this.date(), this.weekStart()));
  /** The position of the shown page on the track: it moves by one to a neighbour, and stays the same for a jump. */
  private readonly place = linkedSignal<number, number>({
    source: this.number,
    computation: (number, before) => {
      const steps = before ? number - before.source : 0;
      return (before?.value ?? 0) + (Math.abs(steps) === 1 ? steps : 0);
    },
  });
  protected readonly rest = computed(() => `${-100 * this.place()}%`);
  /** The dates of the pages, by number, as they were drawn when the track last came to rest. */
  private readonly drawn = signal<ReadonlyMap<number, Date>>(new Map());

  protected readonly pages = computed(() => {
    const shown = this.number();
    const drawn = [...this.drawn()];
    // After a jump, drop the far pages now: later that would move the shown one in the DOM, which resets its scroll.
    const near = this.drawn().has(shown) ? drawn : drawn.filter(([number]) => Math.abs(number - shown) === 1);
    return [...new Map(near).set(shown, this.date())]
      .sort(([a], [b]) => a - b)
      .map(([number, date]) => ({
        number,
        left: `${100 * (this.place() + number - shown)}%`,
        isAtRest: this.drawn().has(number),
        context: { $implicit: date, isShown: number === shown } satisfies PeriodPage,
      }));
  });

  constructor() {
    const injector = inject(Injector);
    const view = inject(ChangeDetectorRef);
    effect(() => {
      if (!this.hidden()) view.reattach();
      // Rendered once before, even if it was never shown.
      else afterNextRender(() => this.hidden() && view.detach(), { injector });
    });
    let isResting = false;
    const drawNeighbours = () => {
      if (isResting) return;
      isResting = true;
      const shown = this.shownContent();
      const drawn = [-1, 0, 1].map((steps) => [this.number() + steps, move(this.mode(), this.date(), steps)] as const);
      this.drawn.set(new Map(drawn));
      // By then the user may have swiped to one of them, so the page to align with was read above.
      afterNextRender(() => this.align(shown), { injector });
    };
    effect((onCleanup) => {
      // Read here, so that this runs again when either changes.
      void [this.mode(), this.date(), this.weekStart()];
      if (this.hidden()) return;
      isResting = false;
      const timer = setTimeout(drawNeighbours, REST);
      onCleanup(() => clearTimeout(timer));
    });
    injectSwipe({
      track: () => this.track().nativeElement,
      rest: this.rest,
      touched: drawNeighbours,
      turn: (steps) => this.turn.emit(steps),
    });
  }

  /** The shown page was scrolled, and its neighbours follow. An empty one leaves them where the last one was. */
  protected async follow(): Promise<void> {
    const shown = this.shownContent();
    const scroller = await shown?.getScrollElement();
    if (scroller && scroller.scrollHeight > scroller.clientHeight) this.offset.set(scroller.scrollTop);
    this.align(shown);
  }

  /** Called by a neighbour that has just got its height. */
  alignOthers(): void {
    this.align(this.shownContent());
  }

  private align(shown: HTMLIonContentElement | undefined): void {
    if (!this.isScrolledAsOne()) return;
    for (const { nativeElement: content } of this.contents()) {
      if (content !== shown) void content.scrollToPoint(0, this.offset());
    }
  }

  private shownContent(): HTMLIonContentElement | undefined {
    return this.contents().find(({ nativeElement }) => !nativeElement.inert)?.nativeElement;
  }
}
