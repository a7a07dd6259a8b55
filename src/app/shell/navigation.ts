import { inject } from '@angular/core';
import { NavigationError, NavigationStart, RedirectCommand, Router } from '@angular/router';
import { filter } from 'rxjs';
import { AppConstants } from '#core/feedback/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { FreshStart } from './fresh-start';

/**
 * The router treats a popstate navigation as `replaceUrl`, and Ionic would then destroy the page below in
 * its stack: nothing would lead back to it.
 */
export function keepPagesBelow(router: Router): void {
  router.events
    .pipe(filter((event) => event instanceof NavigationStart && event.navigationTrigger === 'popstate'))
    .subscribe(() => (router.currentNavigation()!.extras.replaceUrl = false));
}

const NO_SUCH_PAGE = /NG04002/;
/** How browsers word that a module failed to load, also because the server sent a page in its place. */
const NO_CODE = /\bmodule\b|MIME type/;

/** An unknown URL at start-up redirects to the root, and so does one that fails to load. */
export function onNavigationError({ error, url }: NavigationError): RedirectCommand | undefined {
  const router = inject(Router);
  const reason = String(error);
  if (NO_CODE.test(reason)) void inject(FreshStart).at(url);
  else if (!NO_SUCH_PAGE.test(reason)) inject(ToastService).danger(AppConstants.NETWORK_ERROR_MESSAGE);
  return router.navigated || url === '/' ? undefined : new RedirectCommand(router.parseUrl('/'));
}
