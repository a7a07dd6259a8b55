import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  contentChildren,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  signal,
  TemplateRef,
  untracked,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PullDown } from '../lists/pull-down';
import { Refreshable } from '../../page/refreshable';
import { Tab, TabStrip } from './tab-strip';

export type { Tab };

/** What one tab shows: `<ng-template appPane="past">…</ng-template>`. It is rendered when the tab is first opened. */
@Directive({ selector: '[appPane]' })
export class Pane {
  readonly appPane = input.required<string>();
  readonly template = inject<TemplateRef<void>>(TemplateRef);
}

@Component({
  selector: 'app-slide',
  imports: [IonContent, PullDown],
  providers: [{ provide: Refreshable, useExisting: Slide }],
  template: `
    <ion-content role="tabpanel">
      <app-pull-down slot="fixed" [reload]="refresh()" />
      <ng-content />
    </ion-content>
  `,
  styles: `
    :host {
      position: relative;
      flex: none;
      width: 100%;
      scroll-snap-align: start;
      scroll-snap-stop: always;
    }

    /* Below the floating button of the frame. */
    ion-content {
      --padding-bottom: var(--under-add, 0px);
    }
  `,
})
export class Slide extends Refreshable {
  readonly refresh = signal<(() => Promise<unknown>) | undefined>(undefined);
  private readonly content = viewChild.required(IonContent);

  constructor() {
    super();
    // A slide of plain rows has nothing else to take the focus, without which a keyboard cannot scroll it.
    afterNextRender(async () => ((await this.content().getScrollElement()).tabIndex = 0));
  }
}

/**
 * Tabs over slides. There is one active key, and the segment and the slide follow it; a swipe changes the key.
 * The frame around it does not scroll (`[isScrolled]="false"`), each slide does.
 */
@Component({
  selector: 'app-tabbed',
  imports: [NgTemplateOutlet, Slide, TabStrip],
  template: `
    @if (tabs().length > 1) {
      <app-tab-strip [tabs]="tabs()" [isSecondLevel]="isSecondLevel()" [(active)]="active" />
    }
    <div
      class="slides"
      #slides
      (scroll)="follow()"
      (pointerdown)="isSwiped.set(true)"
      (pointerup)="isSwiped.set(!isAt(index()))"
      (wheel)="isSwiped.set(true)"
    >
      @for (tab of tabs(); track tab.key) {
        <app-slide [attr.inert]="tab.key === active() ? null : ''">
          @if (opened().has(tab.key)) {
            <ng-container *ngTemplateOutlet="templateOf(tab.key); injector: 'outlet'" />
          }
        </app-slide>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }

    .slides {
      display: flex;
      flex: 1;
      overflow: auto hidden;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
  `,
})
export class Tabbed {
  readonly tabs = input.required<readonly Tab[]>();
  readonly active = model.required<string>();
  readonly isSecondLevel = input(false, { transform: booleanAttribute });

  private readonly panes = contentChildren(Pane);
  private readonly slides = viewChild.required<ElementRef<HTMLElement>>('slides');
  protected readonly index = computed(() => this.tabs().findIndex((tab) => tab.key === this.active()));
  protected readonly opened = linkedSignal<string, ReadonlySet<string>>({
    source: this.active,
    computation: (key, before) => new Set([...(before?.value ?? []), key]),
  });
  private readonly settling = signal<ReturnType<typeof setTimeout> | undefined>(undefined);

  /**
   * A finger or a wheel scrolls; the end of a tap is heard, that of a swipe is not, nor that of a tap while the slides still
   * move. Any other scroll, which may pause at another slide on a busy device, ends at the active tab.
   */
  protected readonly isSwiped = signal(false);

  constructor() {
    effect(() => this.place('smooth'));
    // A hidden page has no width, and rotating the phone changes it.
    const width = new ResizeObserver(() => this.place('instant'));
    afterNextRender(() => width.observe(this.slides().nativeElement));
    inject(DestroyRef).onDestroy(() => width.disconnect());
  }

  private place(behavior: ScrollBehavior): void {
    // Otherwise the end of an earlier scroll would select its tab again.
    clearTimeout(untracked(this.settling));
    const slides = this.slides().nativeElement;
    const index = this.index();
    // Read anew for each use: at first there is no width yet.
    const left = () => index * slides.clientWidth;
    this.isSwiped.set(false);
    if (behavior === 'instant') slides.scrollTo({ left: left(), behavior });
    // WebKit drops a smooth scroll if the add button beside the slides comes or goes in the same frame.
    else requestAnimationFrame(() => slides.scrollTo({ left: left(), behavior }));
  }

  protected templateOf(key: string): TemplateRef<void> | null {
    return this.panes().find((pane) => pane.appPane() === key)?.template ?? null;
  }

  protected isAt(index: number): boolean {
    const { scrollLeft, clientWidth } = this.slides().nativeElement;
    return Math.abs(scrollLeft / clientWidth - index) < 0.02;
  }

  /** A slide is rendered as soon as a drag reveals it; the key follows when scrolling has stopped. */
  protected follow(): void {
    const { scrollLeft, clientWidth } = this.slides().nativeElement;
    if (!clientWidth) return;
    const place = scrollLeft / clientWidth;
    const near = [Math.floor(place), Math.ceil(place)].flatMap((index) => this.tabs()[index]?.key ?? []);
    if (near.some((key) => !this.opened().has(key))) this.opened.update((opened) => new Set([...opened, ...near]));
    clearTimeout(this.settling());
    this.settling.set(
      setTimeout(() => {
        const index = Math.round(place);
        if (!this.isSwiped()) this.place('instant');
        else if (this.isAt(index)) this.active.set(this.tabs()[index]!.key);
      }, 100),
    );
  }
}
