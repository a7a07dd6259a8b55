import { LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import { OverlayKeeper } from '#core/feedback/overlay-keeper';

/** Lets an open dialog handle popstate before the router does. */
@Injectable()
export class DialogsFirst extends PathLocationStrategy {
  private readonly injector = inject(Injector);

  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((step) => {
      // Injected lazily, to avoid a circular dependency with the router.
      const isTaken = step.type === 'popstate' && this.injector.get(OverlayKeeper).takes(step.state);
      if (!isTaken) listener(step);
    });
  }
}
