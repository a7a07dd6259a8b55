import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Event, GuardsCheckEnd, NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';

interface Overlay {
  present(): Promise<void>;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
  onDidDismiss(): Promise<Outcome>;
  remove(): void;
}

/** What the browser keeps with an entry of its history. */
interface Entry {
  readonly navigationId?: number;
  /** The router's name for the place among the pages of this visit: 0 for the first. */
  readonly ɵrouterPageId?: number;
  /** A second entry of the first page: without it, the browser's Back would leave the app, not the dialog. */
  readonly isDouble?: boolean;
}

interface Outcome {
  readonly data?: unknown;
  readonly role?: string;
}

/** Tracks overlays. The browser's back button closes the topmost; all close when their page is left. */
@Service()
export class OverlayKeeper {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly opening = new Set<unknown>();
  /** Each with a promise that resolves once it can be dismissed. */
  private readonly shown = new Map<Overlay, Promise<void>>();
  private pagesLeft = 0;
  /** A reload keeps the entry, and what it says. */
  private isOnDouble = !!(history.state as Entry | null)?.isDouble;

  get isOpen(): boolean {
    return !!this.shown.size;
  }

  constructor() {
    this.router.events.pipe(filter((event) => this.isLeaving(event))).subscribe(() => {
      this.pagesLeft++;
      for (const overlay of this.shown.keys()) this.close(overlay, 'left');
    });
  }

  /** While an overlay of this `kind` is opening, a double tap opens no second one. */
  async open(kind: unknown, create: () => Promise<Overlay>): Promise<Outcome> {
    if (this.opening.has(kind)) return {};
    this.opening.add(kind);
    const { pagesLeft } = this;
    try {
      const overlay = await create();
      // On a slow network the user may have navigated away before its chunk loaded.
      if (pagesLeft !== this.pagesLeft) {
        overlay.remove();
        return {};
      }
      const presented = overlay.present();
      this.shown.set(overlay, presented);
      this.holdFirstPage();
      await presented;
      this.opening.delete(kind);
      const outcome = await overlay.onDidDismiss();
      this.shown.delete(overlay);
      return outcome;
    } finally {
      this.opening.delete(kind);
    }
  }

  /**
   * Whether the router should ignore a back or forward navigation: it closes a dialog, or only returns the browser
   * to the current page.
   */
  takes(state: unknown): boolean {
    const { navigationId = 0, ɵrouterPageId: place, isDouble = false } = (state ?? {}) as Entry;
    const isBackFromDouble = this.isOnDouble && !isDouble && place === 0;
    this.isOnDouble = isDouble;
    if (this.router.currentNavigation()) return false;
    const upper = [...this.shown.keys()].at(-1);
    const isHere = isBackFromDouble || this.location.path(true) === this.router.url;
    if (isHere && !isBackFromDouble) return true;
    if (!upper) {
      if (isHere) this.location.back();
      return isHere;
    }
    this.close(upper, 'back');
    const isBack = isHere || navigationId < (this.router.lastSuccessfulNavigation()?.id ?? 0);
    if (isBack) this.location.forward();
    else this.location.back();
    return true;
  }

  private holdFirstPage(): void {
    const entry = history.state as Entry | null;
    if (this.isOnDouble || entry?.ɵrouterPageId !== 0) return;
    history.pushState({ ...entry, isDouble: true }, '');
    this.isOnDouble = true;
  }

  /**
   * The page stays usable while the code of the next one loads, so it is left a second time once the guards agree:
   * their questions are answered by then, and the next page, which may open a dialog, is not yet built.
   */
  private isLeaving(event: Event): boolean {
    if (event instanceof GuardsCheckEnd) return event.shouldActivate && this.router.navigated;
    return event instanceof NavigationStart;
  }

  private close(overlay: Overlay, role: string): void {
    void this.shown.get(overlay)?.then(() => overlay.dismiss(undefined, role));
  }
}
