import { inject } from '@angular/core';
import { NavigationError, NavigationStart, RedirectCommand, Router } from '@angular/router';
import { filter } from 'rxjs';
import { AppConstants } from '#core/feedback/app-constants';
import { ToastService } from '#core/feedback/toast.service';

/**
 * The router takes a step with the browser's buttons for one that replaces the address, and the toolkit would throw away
 * the page below: nothing would lead back to it.
 */
export function keepPagesBelow(router: Router): void {
  router.events
    .pipe(filter((event) => event instanceof NavigationStart && event.navigationTrigger === 'popstate'))
    .subscribe(() => (router.currentNavigation()!.extras.replaceUrl = false));
}

const NO_SUCH_PAGE = /NG04002/;

/** A page whose code does not come says why nothing happens. Who starts at an address that leads nowhere starts anew. */
export function onNavigationError({ error }: NavigationError): RedirectCommand | undefined {
  const router = inject(Router);
  if (!NO_SUCH_PAGE.test(String(error))) inject(ToastService).danger(AppConstants.NETWORK_ERROR_MESSAGE);
  else if (!router.navigated) return new RedirectCommand(router.parseUrl('/'));
  return undefined;
}
