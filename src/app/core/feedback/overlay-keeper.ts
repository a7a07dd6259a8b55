import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, take } from 'rxjs';

interface Overlay {
  present(): Promise<void>;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
  onDidDismiss(): Promise<Outcome>;
}

interface Outcome {
  readonly data?: unknown;
  readonly role?: string;
}

/** Shows dialogs and takes them away with the page they belong to: the browser's back button leaves none behind. */
@Service()
export class OverlayKeeper {
  private readonly router = inject(Router);
  private readonly coming = new Set<unknown>();

  /** While one of its `kind` is on its way to the screen, the second tap of a quick finger opens no other. */
  async open(kind: unknown, create: () => Promise<Overlay>): Promise<Outcome> {
    if (this.coming.has(kind)) return {};
    this.coming.add(kind);
    try {
      const overlay = await create();
      const leaving = this.router.events
        .pipe(
          filter((event) => event instanceof NavigationStart),
          take(1),
        )
        .subscribe(() => void overlay.dismiss(undefined, 'left'));
      await overlay.present();
      this.coming.delete(kind);
      const outcome = await overlay.onDidDismiss();
      leaving.unsubscribe();
      return outcome;
    } finally {
      this.coming.delete(kind);
    }
  }
}
