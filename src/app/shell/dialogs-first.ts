import { LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import { OverlayKeeper } from '#core/feedback/overlay-keeper';

/** Lets an open dialog have the steps of the browser's buttons before the router hears of them. */
@Injectable()
export class DialogsFirst extends PathLocationStrategy {
  private readonly injector = inject(Injector);

  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((step) => {
      // Asked for late: it stands on the router, which stands on this.
      const isTaken = step.type === 'popstate' && this.injector.get(OverlayKeeper).takes(step.state);
      if (!isTaken) listener(step);
    });
  }
}
