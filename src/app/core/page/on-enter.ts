import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

/**
 * Runs after every navigation that ends with this page shown: the first display and each return, since pages stay
 * alive under later ones. A page that holds others (the tab bar) counts as shown with them.
 */
export function onEnter(enter: () => void): void {
  const router = inject(Router);
  const { component } = inject(ActivatedRoute);
  const holds = (route: ActivatedRouteSnapshot): boolean => route.component === component || route.children.some(holds);
  router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      if (holds(router.routerState.snapshot.root)) enter();
    });
}
