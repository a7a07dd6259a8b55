import { inject } from '@angular/core';
import { CanDeactivateFn, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { wait } from '../base/wait';
import { isAuthenticateRoute } from '../format/route-kinds';

/** A page that may hold unsaved changes. */
export interface CanLeave {
  canLeave(): boolean | Promise<boolean>;
}

const confirmed = new WeakSet<CanLeave>();

/**
 * Lets such a page ask before it is left, by the browser's back button too: `canDeactivate: [canLeave]` on its route.
 * Where the session has ended there is nothing to save with, so nothing is asked.
 */
export const canLeave: CanDeactivateFn<CanLeave> = async (page, _route, _state, next) => {
  if (confirmed.has(page) || isAuthenticateRoute(next.url)) return true;
  const isPopstate = inject(Router).currentNavigation()?.trigger === 'popstate';
  const navigation = inject(NavController);
  const answer = Promise.resolve(page.canLeave());
  const early = isPopstate ? await Promise.race([answer, wait(0)]) : await answer;
  if (early !== undefined) return early;

  // While the confirmation is open the browser has already moved in its history, and another press would count from
  // there. So the history position is restored, and the navigation is repeated once the user confirms.
  void answer.then(async (mayLeave) => {
    if (!mayLeave) return;
    confirmed.add(page);
    await navigation.navigateBack(next.url).finally(() => confirmed.delete(page));
  });
  return false;
};
