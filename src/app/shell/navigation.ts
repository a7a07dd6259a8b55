import { inject } from '@angular/core';
import { NavigationError, NavigationStart, RedirectCommand, Router } from '@angular/router';
import { filter } from 'rxjs';
import { AppConstants } from '#core/base/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { FreshStart, isLostCode } from './fresh-start';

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

/** An unknown URL at start-up redirects to the root, and so does one that fails to load. */
export function onNavigationError({ error, url }: NavigationError): RedirectCommand | undefined {
  const router = inject(Router);
  if (isLostCode(error)) void inject(FreshStart).at(url);
  else if (!NO_SUCH_PAGE.test(String(error))) inject(ToastService).danger(AppConstants.NETWORK_ERROR_MESSAGE);
  return router.navigated || url === '/' ? undefined : new RedirectCommand(router.parseUrl('/'));
}
