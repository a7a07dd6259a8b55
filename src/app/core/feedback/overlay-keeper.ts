import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';

interface Overlay {
  present(): Promise<void>;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
  onDidDismiss(): Promise<Outcome>;
  remove(): void;
}

interface Outcome {
  readonly data?: unknown;
  readonly role?: string;
}

/** Shows dialogs. The browser's back button closes the uppermost; all go with the page they belong to. */
@Service()
export class OverlayKeeper {
  private readonly router = inject(Router);
  private readonly coming = new Set<unknown>();
  private shown: readonly Overlay[] = [];
  private pagesLeft = 0;

  get isOpen(): boolean {
    return !!this.shown.length;
  }

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(({ navigationTrigger }) => this.makeWay(navigationTrigger));
  }

  /** While one of its `kind` is on its way to the screen, the second tap of a quick finger opens no other. */
  async open(kind: unknown, create: () => Promise<Overlay>): Promise<Outcome> {
    if (this.coming.has(kind)) return {};
    this.coming.add(kind);
    const { pagesLeft } = this;
    try {
      const overlay = await create();
      // On a slow network somebody may have gone on before its code came.
      if (pagesLeft !== this.pagesLeft) {
        overlay.remove();
        return {};
      }
      this.shown = [...this.shown, overlay];
      await overlay.present();
      this.coming.delete(kind);
      const outcome = await overlay.onDidDismiss();
      this.shown = this.shown.filter((other) => other !== overlay);
      return outcome;
    } finally {
      this.coming.delete(kind);
    }
  }

  private makeWay(trigger: NavigationStart['navigationTrigger']): void {
    if (trigger === 'popstate' && this.isOpen) {
      this.router.currentNavigation()?.abort();
      void this.shown.at(-1)?.dismiss(undefined, 'back');
    } else {
      this.pagesLeft++;
      for (const overlay of this.shown) void overlay.dismiss(undefined, 'left');
    }
  }
}
