import { inject } from '@angular/core';
import { NavigationError, NavigationStart, RedirectCommand, Router } from '@angular/router';
import { filter } from 'rxjs';
import { AppConstants } from '#core/feedback/app-constants';
import { ToastService } from '#core/feedback/toast.service';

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

/** Shows a toast when a page's chunk fails to load. An unknown URL at start-up redirects to the root. */
export function onNavigationError({ error }: NavigationError): RedirectCommand | undefined {
  const router = inject(Router);
  if (!NO_SUCH_PAGE.test(String(error))) inject(ToastService).danger(AppConstants.NETWORK_ERROR_MESSAGE);
  else if (!router.navigated) return new RedirectCommand(router.parseUrl('/'));
  return undefined;
}
