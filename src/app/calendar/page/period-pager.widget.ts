import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  contentChild,
  effect,
  ElementRef,
  input,
  linkedSignal,
  output,
  signal,
  TemplateRef,
  viewChild,
  viewChildren,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PullDown } from '../../core/ui/pull-down';
import { Mode, move, numberOf, Weekday } from './periods';
import { injectSwipe } from './swipe';

/** The neighbours are drawn when the shown page has come to rest. */
const SETTLING = 350;

/** What the template of a page is given. */
export interface PeriodPage {
  readonly $implicit: Date;
  readonly isShown: boolean;
}

/**
 * Days, weeks or months side by side: `<app-period-pager [mode] [date] (turn)="…"><ng-template let-date>…`.
 * The periods before and after the shown one stand ready, so that a swipe draws them in.
 */
@Component({
  selector: 'app-period-pager',
  imports: [IonContent, NgTemplateOutlet, PullDown],
  template: `
    <div class="track" #track [style.translate]="rest()">
      @for (page of pages(); track page.key) {
        <ion-content
          [attr.inert]="page.context.isShown ? null : ''"
          [style.left.%]="page.place * 100"
          [scrollEvents]="isScrolledAsOne()"
          (ionScrollEnd)="page.context.isShown && align()"
        >
          <app-pull-down slot="fixed" [reload]="reload()" />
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

    .track {
      height: 100%;
      transition: translate 0.3s cubic-bezier(0.2, 0.8, 0.3, 1);
    }

    .held {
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
  /** Pages beside one another show the same hours. */
  readonly isScrolledAsOne = input(false);
  readonly turn = output<1 | -1>();

  protected readonly content = contentChild.required<TemplateRef<PeriodPage>>(TemplateRef);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  private readonly shown = computed(
    () => ({ mode: this.mode(), number: numberOf(this.mode(), this.date(), this.weekStart()) }),
    { equal: (a, b) => a.mode === b.mode && a.number === b.number },
  );
  private readonly settled = signal<{ mode: Mode; number: number } | undefined>(undefined);

  /** Where the shown page stands on the track: one further when the neighbour is shown, where it was after a jump. */
  private readonly place = linkedSignal<{ mode: Mode; number: number }, number>({
    source: this.shown,
    computation: (shown, before) => {
      if (!before) return 0;
      const steps = shown.mode === before.source.mode ? shown.number - before.source.number : 0;
      return before.value + (Math.abs(steps) === 1 ? steps : 0);
    },
  });
  protected readonly rest = computed(() => `${-100 * this.place()}%`);

  protected readonly pages = computed(() => {
    const { mode, number } = this.shown();
    const settled = this.settled();
    const isNear = settled?.mode === mode && Math.abs(settled.number - number) <= 2;
    const drawn = new Set(isNear ? [settled.number - 1, settled.number, settled.number + 1, number] : [number]);
    return [...drawn]
      .sort((a, b) => a - b)
      .map((each) => {
        const steps = each - number;
        const context: PeriodPage = { $implicit: move(mode, this.date(), steps), isShown: !steps };
        return { key: `${mode} ${each}`, place: this.place() + steps, context };
      });
  });

  private readonly contents = viewChildren(IonContent);

  constructor() {
    afterRenderEffect(() => {
      this.pages();
      if (this.isScrolledAsOne()) void this.align();
    });
    injectSwipe({ track: () => this.track().nativeElement, rest: this.rest, turn: (steps) => this.turn.emit(steps) });
    effect((onCleanup) => {
      const shown = this.shown();
      const timer = setTimeout(() => this.settled.set(shown), SETTLING);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /** Scrolls the neighbours to where the shown page is. */
  protected async align(): Promise<void> {
    const shown = this.pages().findIndex(({ context }) => context.isShown);
    const scroller = await this.contents()[shown]?.getScrollElement();
    for (const [index, content] of this.contents().entries()) {
      if (scroller && index !== shown) void content.scrollToPoint(0, scroller.scrollTop);
    }
  }
}
