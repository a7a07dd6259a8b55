import { Location } from '@angular/common';
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Path } from '../../page/pages';
import { injectSwipe } from './swipe';
import { Tab, TabStrip } from './tab-strip';

export interface RoutedTab extends Tab {
  /** Runs in place of opening `base/key`: for a tab that leads elsewhere, or must look something up first. */
  readonly open?: () => unknown;
}

/** A component of its own, so that a touch on the tab strip does not drag the page. */
@Component({
  selector: 'app-swipe-area',
  template: `<div #track><ng-content /></div>`,
  styles: `
    :host {
      flex: 1;
      overflow: hidden;
    }

    div {
      position: relative;
      height: 100%;
      transition: translate 0.2s ease-out;
    }

    .dragged {
      transition: none;
    }

    /* Each scroll container resets touch-action. */
    :host(.on),
    :host(.on) ::ng-deep ion-content::part(scroll) {
      touch-action: pan-y pinch-zoom;
    }
  `,
  host: { '[class.on]': 'isOn()' },
})
export class SwipeArea {
  readonly isOn = input.required<boolean>();
  readonly turn = output<1 | -1>();
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  constructor() {
    const track = () => this.track().nativeElement;
    injectSwipe({
      track,
      isOn: this.isOn,
      rest: () => '',
      turn: (steps) => {
        // The next page comes in from the other side.
        track().style.translate = '';
        if (!matchMedia('(prefers-reduced-motion)').matches) {
          for (const animation of track().getAnimations()) animation.cancel();
          track().animate(
            { translate: [`${steps * 40}%`, '0'], opacity: [0, 1] },
            { duration: 200, easing: 'ease-out' },
          );
        }
        this.turn.emit(steps);
      },
    });
  }
}

/**
 * Tabs whose pages are the child routes of a `host`. The URL says which one shows; without a tab in it, the first one
 * opens. It belongs in a frame with `[isScrolled]="false"`, and each page has a frame with `[hasHead]="false"`.
 */
@Component({
  selector: 'app-routed-tabs',
  imports: [IonRouterOutlet, SwipeArea, TabStrip],
  template: `
    @if (tabs().length > 1) {
      <app-tab-strip [tabs]="tabs()" [active]="marked()" (activeChange)="select($event)" />
    }
    <app-swipe-area [isOn]="isSwiped() && tabs().length > 1" (turn)="turn($event)">
      <ion-router-outlet tabs="true" [animated]="false" [swipeGesture]="false" />
    </app-swipe-area>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
  `,
})
export class RoutedTabs {
  readonly base = input.required<Path>();
  readonly tabs = input.required<readonly RoutedTab[]>();
  /** A swipe opens the neighbouring tab; after the last one comes the first. */
  readonly isSwiped = input(true);

  private readonly location = inject(Location);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);

  /** The segment after `base`: empty at `base` itself, nothing while another page shows. */
  private readonly segment = computed(() => {
    this.router.lastSuccessfulNavigation();
    const path = `${this.router.url.split(/[?#]/)[0]}/`;
    const start = `${this.base()}/`;
    return path.startsWith(start) ? path.slice(start.length).split('/')[0] : undefined;
  });
  /** The key of the tab whose page shows. */
  readonly active = linkedSignal<string | undefined, string>({
    source: this.segment,
    computation: (segment, previous) => segment || (previous?.value ?? ''),
  }).asReadonly();
  /** Ahead of `active` while a tab is being opened. */
  protected readonly marked = linkedSignal(this.active);

  constructor() {
    const firstKey = computed(() => this.tabs()[0]?.key);
    effect(() => {
      const key = this.segment() === '' && firstKey();
      if (key) untracked(() => void this.select(key));
    });
  }

  protected turn(steps: 1 | -1): void {
    const tabs = this.tabs();
    const index = tabs.findIndex(({ key }) => key === this.marked());
    void this.select(tabs.at((index + steps) % tabs.length)!.key);
  }

  protected async select(key: string): Promise<void> {
    const open = this.tabs().find((tab) => tab.key === key)?.open;
    this.marked.set(key);
    try {
      await (open ? open() : this.show(`${this.base()}/${key}`));
    } finally {
      if (this.marked() === key) this.marked.set(this.active());
    }
  }

  /**
   * Tabs share one entry of the history, so that Back leaves the host. It is replaced here: told to by `replaceUrl`, Ionic
   * would also throw away the page of the last tab, and with it one's place in it.
   */
  private async show(path: string): Promise<void> {
    if (await this.navigation.navigateRoot(path, { skipLocationChange: true }))
      this.location.replaceState(this.router.url, '', this.location.getState());
  }
}
