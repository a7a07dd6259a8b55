import { inject } from '@angular/core';
import { CanDeactivateFn } from '@angular/router';
import { FuncService } from '../format/func.service';

/** A page that may hold unsaved changes. */
export interface CanLeave {
  canLeave(): boolean | Promise<boolean>;
}

/**
 * Lets such a page ask before it is left, by the browser's back button too: `canDeactivate: [canLeave]` on its route.
 * Where the session has ended there is nothing to save with, so nothing is asked.
 */
export const canLeave: CanDeactivateFn<CanLeave> = (page, _route, _state, next) =>
  inject(FuncService).isAuthenticateRoute(next.url) || page.canLeave();
