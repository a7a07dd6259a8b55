import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

/**
 * Whether this page is the one on the screen, or holds it as the tab bar does. Pages stay alive under later ones. A dialog
 * belongs to no page, and shows as long as it lives.
 */
export function injectIsShown(): () => boolean {
  const router = inject(Router);
  const route = inject(ActivatedRoute);
  const holds = ({ component, children }: ActivatedRouteSnapshot): boolean =>
    component === route.component || children.some(holds);
  return () => route === router.routerState.root || holds(router.routerState.snapshot.root);
}

/** Runs after every navigation that ends with this page shown: the first display and each return. */
export function onEnter(enter: () => void): void {
  const isShown = injectIsShown();
  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationEnd && isShown()),
      takeUntilDestroyed(),
    )
    .subscribe(enter);
}
