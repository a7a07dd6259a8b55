import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, take } from 'rxjs';

interface Overlay {
  present(): Promise<void>;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
  onDidDismiss(): Promise<{ data?: unknown; role?: string }>;
}

/** Shows dialogs and takes them away with the page they belong to: the browser's back button leaves none behind. */
@Service()
export class OverlayKeeper {
  private readonly router = inject(Router);

  async present(overlay: Overlay): Promise<{ data?: unknown; role?: string }> {
    const leaving = this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        take(1),
      )
      .subscribe(() => void overlay.dismiss(undefined, 'left'));
    await overlay.present();
    const outcome = await overlay.onDidDismiss();
    leaving.unsubscribe();
    return outcome;
  }
}
